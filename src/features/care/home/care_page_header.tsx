import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { leftToRight } from '../../../ui/gradient'
import { Icon } from '../../../ui/icon'
import { push } from '../../../ui/navigation/navigation'
import { getPackageTextColors } from '../../../ui/packages/package_styles'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, column, space, touchTarget } from '../../../ui/theme'
import { SubscriptionPageHeader } from '../subscription_page_header'
import { showTutorialDialog } from '../tutorial/tutorial_dialog'
import { canUpgrade } from './membership'

export function CarePageHeader({ careMember }: { readonly careMember: CareSubscriptionMember | null }) {
  return (
    <View style={styles.header}>
      <SubscriptionPageHeader />
      <FindOutBar canUpgrade={canUpgrade(careMember)} />
    </View>
  )
}

function FindOutBar({ canUpgrade }: { readonly canUpgrade: boolean }) {
  const { t } = useTranslation()
  const label = t(`carePage.header.${canUpgrade ? 'upgradeButton' : 'discoverButton'}`)
  return (
    <LinearGradient colors={getPackageTextColors('standard')} {...leftToRight}>
      <View style={styles.bar}>
        <Text kind="subheadline" color="onPrimary" lines={1} style={styles.name}>
          {t('carePage.header.findOut')}
        </Text>
        <Tappable
          role="button"
          aria-label={label}
          onPress={() => void (canUpgrade ? push('/care-select-package') : showTutorialDialog())}
          style={styles.action}
          testID="find_out"
        >
          <Text kind="button" color="onPrimary" style={canUpgrade && styles.link}>
            {label}
          </Text>
          {!canUpgrade && <Icon name="forward" size={18} color={colors.onPrimary} />}
        </Tappable>
      </View>
    </LinearGradient>
  )
}

const styles = StyleSheet.create({
  // The negative margins remove the padding of the page.
  header: { marginTop: -space.m, marginHorizontal: -space.m },
  name: { flex: 1 },
  bar: { ...column, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  action: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  link: { textDecorationLine: 'underline' },
})
