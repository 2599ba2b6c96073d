import { useTranslation } from 'react-i18next'
import { analyticsService } from '../../../platform/analytics_service'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { TextField } from '../../../ui/forms/text_field'
import { IconButton } from '../../../ui/icon_button'
import { errorToShow } from '../../../ui/inputs/input'
import { scanCode } from '../../../ui/pictures/barcode_scanner_widget'
import { colors } from '../../../ui/theme'
import { NO_RESPONSE, type RegisterKitBloc, RegisterKitIdChanged } from './register_kit_bloc'

const notes = {
  initial: null,
  inProgress: 'registerKitPage.checking',
  success: 'registerKitPage.kitFound',
  failure: null,
} as const

export function KitIdWidget({ bloc }: { readonly bloc: RegisterKitBloc }) {
  const { t } = useTranslation()
  const { kitId, status, checkStatus, checkError, checkMessage } = useBlocState(bloc, (state) => ({
    kitId: state.kitId,
    status: state.status,
    checkStatus: state.kitCheckStatus,
    checkError: state.kitCheckError,
    checkMessage: state.kitCheckMessage,
  }))
  const change = (text: string) => bloc.add(new RegisterKitIdChanged({ kitId: text }))

  async function scan(): Promise<void> {
    void analyticsService.logScreenView('barcode_scanner_page')
    const code = await scanCode({ formats: ['code128'] })
    void analyticsService.logScreenView('register_kit_page')
    if (code) change(code.trim())
  }
  const note = notes[checkStatus]
  return (
    <>
      <TextField
        label={t('label.kitId')}
        hint={t('hintText.kitId')}
        value={kitId.value}
        error={checkError ?? errorToShow(kitId, status)}
        errorText={checkMessage}
        note={note && t(note)}
        onChange={change}
        kind="digits"
        filter={leadingDigits}
        button={<IconButton icon="scan" label={t('registerKitPage.scan')} onPress={scan} color={colors.primary} />}
        testID="registerKitPage_kitCodeInput"
      />
      {checkError === NO_RESPONSE && (
        <Button kind="outlined" label={t('app.tryAgain')} onPress={() => change(kitId.value)} />
      )}
    </>
  )
}

const leadingDigits = (typed: string): string => /^\d*/.exec(typed.replace(/[\s-]/g, ''))?.[0] ?? ''
