import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { CloseButtonWidget } from '../../../ui/close_button'
import { BulletList } from '../../../ui/lists'
import { SystemBackHandler } from '../../../ui/navigation/back_press'
import { goBack, openFeed } from '../../../ui/navigation/go_home'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { QrCode } from '../../../ui/pictures/qr_code'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space, textStyles } from '../../../ui/theme'
import { VelmorDividerWidget } from '../../../ui/velmor_divider'
import { CafeBanner, CafeLogo } from './cafe_pictures'
import { KitCodeRow } from './kit_code_row'
import { FetchEvent, MyQRKORVABloc, type MyQRKORVAState } from './my_qr_korva_bloc'

/** Members show this QR code in Korva cafes. */
export function MyQRKORVA({ fromDeepLink = false }: { readonly fromDeepLink?: boolean }) {
  const bloc = useBloc(() => new MyQRKORVABloc())
  useEffect(() => bloc.add(new FetchEvent()), [bloc])
  const { status, errorMessage, code, cafe } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new FetchEvent())
  return (
    <Page onBack={null}>
      {fromDeepLink && <SystemBackHandler to={openFeed} />}
      <View style={styles.content}>
        <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={code}>
          {(loadedCode) => <CodeAndCafe code={loadedCode} cafe={cafe} />}
        </LoadedContent>
      </View>
      <View style={styles.close}>
        <CloseButtonWidget size={58} iconSize={28} onPress={fromDeepLink ? openFeed : goBack} />
      </View>
    </Page>
  )
}

interface CodeAndCafeProps extends Pick<MyQRKORVAState, 'cafe'> {
  readonly code: NonNullable<MyQRKORVAState['code']>
}

function CodeAndCafe({ code, cafe }: CodeAndCafeProps) {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const isCafeLoaded = cafe !== undefined
  const { bannerUrl = null, logoUrl = null, description, branches = [] } = cafe ?? {}
  return (
    <>
      <CafeBanner url={isCafeLoaded ? bannerUrl : undefined} />
      <ScrollContent style={styles.middle}>
        <CafeLogo url={isCafeLoaded ? logoUrl : undefined} />
        <View style={styles.code}>
          <QrCode
            text={code.personalizedToken}
            width={Math.round(height * 0.18)}
            label={t('korvaQRcodeDialog.yourCode')}
          />
        </View>
        <View style={styles.kit}>
          <Text kind="headline">{`Kit ${code.isPremium ? 'Premium' : 'Standard'}`}</Text>
          <KitCodeRow kitCode={code.kitCode} />
        </View>
        <VelmorDividerWidget />
        {description && (
          <>
            <Text kind="callout" centered>
              {description}
            </Text>
            <VelmorDividerWidget />
          </>
        )}
        <View style={styles.branches}>
          <Text kind="headline" centered isHeader>
            {t('korvaQRcodeDialog.scanAtCafe')}
          </Text>
          <BulletList items={branches} hasDots textStyle={styles.branch} spacing={space.xs} />
        </View>
      </ScrollContent>
    </>
  )
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  middle: { alignItems: 'center' },
  code: { ...AppBoxDecoration.card, padding: space.s },
  kit: { alignItems: 'center' },
  branches: { width: 280, gap: space.s },
  branch: { ...textStyles.callout, color: colors.textSoft },
  close: { alignItems: 'center', paddingVertical: 12 },
})
