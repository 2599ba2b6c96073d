import { LinearGradient } from 'expo-linear-gradient'
import Dna from 'lucide-react-native/icons/dna'
import TestTube from 'lucide-react-native/icons/test-tube'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { userRepository } from '../../../session/user_repository'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useSession } from '../../../ui/bloc_hooks'
import { useDashboard } from '../../../ui/dashboard_context'
import { leftToRight } from '../../../ui/gradient'
import { push } from '../../../ui/navigation/navigation'
import { getPackageColors } from '../../../ui/packages/package_styles'
import { KitPackageBadge } from '../../../ui/packages/package_views'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'

export function IntroRow({ packageName }: { readonly packageName: string | null }) {
  const isGuest = useSession((user) => user.isGuest)
  const hasKit = useSession((user) => user.kitId !== null)
  return (
    <View style={styles.row}>
      <IntroButtonWidget />
      {isGuest ? (
        <GetStartedCreateAccountButton />
      ) : hasKit ? (
        <KitPackageCard packageName={packageName} />
      ) : (
        <RegisterKitButton />
      )}
    </View>
  )
}

export function IntroButtonWidget() {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      onPress={() => void push('/intro-dna')}
      style={[styles.box, styles.intro]}
      testID="reportPage_introToDnaButton"
    >
      <Dna size={22} color={colors.primary} aria-hidden />
      <Text kind="subheadline">{t('reportPage.introToDna')}</Text>
    </Tappable>
  )
}

function GetStartedCreateAccountButton() {
  const { t } = useTranslation()
  return (
    <NextStepButton onPress={() => void push('/register', { signUpMethod: 'report_page' })}>
      <View style={styles.label}>
        <Text kind="caption" color="onPrimary" centered>
          {t('reportPage.getStartedHere')}
        </Text>
        <Text kind="button" color="onPrimary" centered>
          {t('button.createAccount')}
        </Text>
      </View>
    </NextStepButton>
  )
}

function RegisterKitButton() {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  async function register(): Promise<void> {
    const result = await push('/register-kit', { profileId: userRepository.profileId })
    if (result === 'startUsingWithoutKit') dashboard.add(new PageTapped({ tab: 'marketplace' }))
  }
  return (
    <NextStepButton onPress={() => void register()} testID="reportPage_registerKitButton">
      <TestTube size={22} color={colors.onPrimary} aria-hidden />
      <Text kind="button" color="onPrimary" style={styles.label}>
        {t('kitNotFoundPage.registerKitBtn')}
      </Text>
    </NextStepButton>
  )
}

interface NextStepButtonProps {
  readonly onPress: () => void
  readonly testID?: string
  readonly children: ReactNode
}

const NextStepButton = ({ children, ...button }: NextStepButtonProps) => (
  <Tappable role="button" {...button} style={[styles.box, styles.wide, styles.nextStep]}>
    {children}
  </Tappable>
)

function KitPackageCard({ packageName }: { readonly packageName: string | null }) {
  const isPremium = useSession((user) => user.isPremium)
  const kitCode = useSession((user) => user.kitCode)
  return (
    <LinearGradient
      colors={getPackageColors(isPremium ? 'gold' : 'standard')}
      {...leftToRight}
      style={[styles.wide, styles.frame]}
    >
      <View style={styles.kit} testID="reportPage_kitPackageCard">
        <KitPackageBadge isPremium={isPremium} label={packageName ?? (isPremium ? 'Premium' : 'Standard')} />
        <Text kind="footnote" color="textSoft" lines={1}>{`ID: ${kitCode ?? ''}`}</Text>
      </View>
    </LinearGradient>
  )
}

const HEIGHT = 60

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  label: { flexShrink: 1 },
  box: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.m,
  },
  intro: { ...AppBoxDecoration.elevatedButton, backgroundColor: colors.surface },
  wide: { flex: 1 },
  nextStep: { backgroundColor: colors.primary },
  frame: { padding: 1.5, borderRadius: radius.m },
  kit: {
    flex: 1,
    minHeight: HEIGHT - 3,
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 12,
    borderRadius: radius.m - 1.5,
    backgroundColor: colors.surface,
  },
})
