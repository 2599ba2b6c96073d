import Dna from 'lucide-react-native/icons/dna'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { path } from '../../../api/path'
import { build } from '../../../session/build_settings'
import { push } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { currentLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { CoverOverlay } from './cover_overlay'
import type { ReportModel } from './report_bloc'
import { actionOf, type CardAction, isFaded, type UserStatus } from './report_rules'

interface ReportItemProps extends UserStatus {
  readonly report: ReportModel
  readonly isMarketplaceEnabled: boolean
  readonly isJustUpgraded: boolean
}

export const ReportItemWidget = memo(function ReportItemWidget({
  report,
  isMarketplaceEnabled,
  isJustUpgraded,
  ...user
}: ReportItemProps) {
  useTranslation() // updates the card when the language changes
  const action = actionOf(report, user)
  const { name, key } = report.product
  const noCover = (
    <View style={styles.noCover}>
      <Dna size={40} color={colors.border} aria-hidden />
    </View>
  )
  return (
    <Tappable
      role="button"
      disabled={action === null || (action === 'upgrade' && isJustUpgraded)}
      onPress={() => open(report, action, isMarketplaceEnabled)}
      style={styles.card}
      testID={`reportPage_report_${key}`}
    >
      <View style={styles.cover}>
        <NetworkImage url={report.coverImage} width="100%" height="100%" placeholder={noCover} whenFailed={noCover} />
        {isFaded(report, user) && <View style={[StyleSheet.absoluteFill, styles.fade]} />}
        <CoverOverlay report={report} />
      </View>
      <View style={styles.title}>
        <Text kind="subheadline" centered lines={2} style={styles.name}>
          {name ?? ''}
        </Text>
      </View>
    </Tappable>
  )
})

function open({ product, kitCode }: ReportModel, action: CardAction, isMarketplaceEnabled: boolean): void {
  const { name: title, key } = product
  const productKey = String(key)
  switch (action) {
    case 'openReport': {
      const url = build().BASE_API_URL + path`report/${productKey}/${String(kitCode)}/${currentLanguage()}`
      return void push('/view-report', { url, title, productKey })
    }
    case 'openSample':
      return void push('/sample-report', { productKey, title, isMarketplaceEnabled })
    case 'upgrade':
      return void push('/upgrade-package')
  }
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, aspectRatio: 1, borderRadius: radius.m },
  cover: {
    flex: 1,
    overflow: 'hidden',
    borderTopLeftRadius: radius.m,
    borderTopRightRadius: radius.m,
    backgroundColor: colors.field,
  },
  noCover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  fade: { backgroundColor: '#FFFFFF99' },
  title: { minHeight: 48, justifyContent: 'center', paddingHorizontal: space.s },
  name: { fontSize: 14, lineHeight: 20, fontWeight: '600' },
})
