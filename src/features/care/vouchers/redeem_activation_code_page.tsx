import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { TextField } from '../../../ui/forms/text_field'
import { push } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { codeFilter } from '../code_filter'
import {
  RedeemActivationCodeApplied,
  RedeemActivationCodeBloc,
  RedeemActivationCodeChanged,
  type RedeemActivationCodeState,
} from './redeem_activation_code_bloc'
import { showRedeemConfirmationModal } from './redeem_confirmation_modal'

/** Lets customers enter the code of a voucher that they have bought on a marketplace. */
export function RedeemActivationCodePage() {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const bloc = useBloc(() => new RedeemActivationCodeBloc())
  const { status, activationCode, errorKey, errorMessage } = useBlocState(bloc, (state) => state)
  const serverMessage = errorKey === 'error.other' && errorMessage
  const errorText = serverMessage || (errorKey && t(`redeemActivationCodePage.activationForm.${errorKey}`))
  const apply = () => bloc.add(new RedeemActivationCodeApplied())
  useSubmission(bloc, {
    onSuccess: askToRedeem,
    // Show no error alert, because the text field shows the error.
    onFailure: () => {},
  })
  const cover = useLanguage() === 'th' ? 'care-cover-th' : 'care-cover-en'
  return (
    <FormPage title={t('redeemActivationCodePage.title')}>
      <View style={styles.cover}>
        <NetworkImage url={`${build().CDN_URL}/care/dist/packages/${cover}.webp`} width="100%" height={height / 2} />
      </View>
      <View>
        <Text kind="title_2" isHeader centered>
          {t('redeemActivationCodePage.activationForm.title')}
        </Text>
        <Text kind="subheadline" color="textSoft" centered>
          {t('redeemActivationCodePage.activationForm.label')}
        </Text>
      </View>
      <TextField
        label={t('redeemActivationCodePage.activationForm.enterCodeHere')}
        kind="voucher"
        value={activationCode}
        errorText={status === 'failure' ? errorText : null}
        filter={codeFilter}
        onChange={(text) => bloc.add(new RedeemActivationCodeChanged({ activationCode: text }))}
        onSubmit={apply}
        testID="redeemActivationCodePage.code"
      />
      <Button
        label={t('redeemActivationCodePage.activationForm.applyButton')}
        isDisabled={status === 'inProgress'}
        missing={!activationCode && 'code'}
        onPress={apply}
        testID="redeemActivationCodePage.apply"
      />
      <Button
        label={t('redeemActivationCodePage.howToGetCodeButton')}
        kind="secondary"
        onPress={() => void push('/visit-store')}
      />
    </FormPage>
  )
}

function askToRedeem({ activationCode, voucher }: RedeemActivationCodeState): void {
  if (!voucher) return
  const { packageDetail, packageData: selectedPackage, cycle: selectedCycle } = voucher
  void showRedeemConfirmationModal({
    activationCode,
    voucher,
    // The sheet stays open, so that the user can return to it.
    onRedeem: () => {
      if (!selectedPackage) return void push('/register-v2', { packageDetail, activationCode })
      const selectedProfileId = userRepository.profileId
      void push('/care-subscription', { selectedPackage, selectedCycle, activationCode, selectedProfileId })
    },
  })
}

const styles = StyleSheet.create({
  cover: { marginHorizontal: -space.m, marginTop: -space.m },
})
