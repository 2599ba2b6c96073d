import type { LucideIcon } from 'lucide-react-native'
import Languages from 'lucide-react-native/icons/languages'
import ScanQrCode from 'lucide-react-native/icons/scan-qr-code'
import ShoppingBag from 'lucide-react-native/icons/shopping-bag'
import ShoppingCart from 'lucide-react-native/icons/shopping-cart'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { languageCodeOf } from '../../core/language'
import { cartTotalBloc } from '../../state/cart_total_bloc'
import type { NotificationSummaryBloc } from '../../state/notification_summary_bloc'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { useBlocState } from '../bloc_hooks'
import { showChangeLanguageDialog } from '../dialogs/language_dialog'
import { IconButton } from '../icon_button'
import { push } from '../navigation/navigation'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { AppBoxDecoration, colors, radius, space, touchTarget } from '../theme'

interface NotificationActionProps {
  readonly iconColor?: string
  readonly summaryBloc: NotificationSummaryBloc
}

export function NotificationActionWidget({ iconColor = '#000000', summaryBloc }: NotificationActionProps) {
  const { t } = useTranslation()
  const count = useBlocState(summaryBloc, (state) => state.profile)

  async function open(): Promise<void> {
    await push('/notification')
    summaryBloc.getNotificationSummary()
  }

  return (
    <View style={styles.bell}>
      <IconButton
        icon="bell"
        label={count > 0 ? t('appBar.unreadNotifications', { count }) : t('appBar.notifications')}
        color={iconColor}
        onPress={() => void open()}
        testID="notification_action"
      >
        {count > 0 && <Badge text={String(count)} />}
      </IconButton>
    </View>
  )
}

interface SwitchProfileBarProps {
  readonly summaryBloc: NotificationSummaryBloc
  readonly onPress?: () => void
}

export function SwitchProfileBarWidget({
  summaryBloc,
  onPress = () => void push('/switch-profile'),
}: SwitchProfileBarProps) {
  const { t } = useTranslation()
  const hasUnread = useBlocState(summaryBloc, (state) => state.account > 0)
  const label = t('switchProfileWidget.switchProfile')
  return (
    <Action
      label={hasUnread ? `${label}, ${t('switchProfileWidget.news')}` : label}
      onPress={onPress}
      testID="switch_profile_action"
    >
      <Text kind="subheadline" color="primary">
        {label}
      </Text>
      {hasUnread && <View style={styles.dot} testID="switch_profile_badge" />}
    </Action>
  )
}

function Badge({ text }: { readonly text: string }) {
  const fontSize = Math.min(11, 26 / text.length)
  return (
    <View style={styles.badge}>
      <Text kind="badge" color="onPrimary" lines={1} style={{ fontSize }} testID="notification_badge">
        {text}
      </Text>
    </View>
  )
}

export function ChangeLanguageActionWidget() {
  const { t } = useTranslation()
  const code = languageCodeOf(useLanguage()).toUpperCase()
  return (
    <Action
      label={`${t('changeLanguagePage.title')}: ${code}`}
      onPress={() => void showChangeLanguageDialog()}
      style={styles.language}
      testID="change_language_action"
    >
      <Languages size={20} color={colors.text} aria-hidden />
      <Text kind="button">{code}</Text>
    </Action>
  )
}

export function SignInButton() {
  const { t } = useTranslation()
  return (
    <Action label={t('button.login')} onPress={() => void push('/login')} testID="sign_in_action">
      <Text kind="button" color="primary">
        {t('button.login')}
      </Text>
    </Action>
  )
}

export function CartFloatingButton({ onPressed }: { readonly onPressed: () => void }) {
  const { t } = useTranslation()
  const count = useBlocState(cartTotalBloc(), (state) => state.items)
  return (
    <Action
      label={count > 0 ? t('appBar.cartWithItems', { count }) : t('appBar.cart')}
      onPress={onPressed}
      style={styles.cart}
      testID="cart_action"
    >
      <View style={styles.cartCircle}>
        <ShoppingCart size={20} color={colors.onPrimary} aria-hidden />
      </View>
      {count > 0 && <Badge text={String(count)} />}
    </Action>
  )
}

export function BuyNowButton({ onTap }: { readonly onTap: () => void }) {
  const { t } = useTranslation()
  return <ActionWithIcon label={t('button.buyNow')} icon={ShoppingBag} onPress={onTap} style={styles.buyNow} />
}

export function MyQRCodeButton({ onPressed }: { readonly onPressed: () => void }) {
  const { t } = useTranslation()
  return <ActionWithIcon label={t('profilePage.myQR')} icon={ScanQrCode} onPress={onPressed} style={styles.myQR} />
}

interface UnlockYourDNAButtonProps {
  /** Name of the page that contains the button, for analytics. */
  readonly source: string
  readonly onPressed: () => void
}

export function UnlockYourDNAButtonWidget({ source, onPressed }: UnlockYourDNAButtonProps) {
  const { t } = useTranslation()
  function press(): void {
    void analyticsRepository.logGoPremiumEvent(source)
    onPressed()
  }
  return (
    <Action label={`${t('button.unlockYourDNA')}, ${t('button.goPremium')}`} onPress={press} style={styles.unlock}>
      <Text kind="button" color="onPrimary" centered>
        {t('button.unlockYourDNA')}
      </Text>
      <Text kind="footnote" color="onPrimary" centered>
        {t('button.goPremium')}
      </Text>
    </Action>
  )
}

interface ActionProps {
  readonly label: string
  readonly onPress: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
  readonly children: ReactNode
}

function Action({ label, onPress, style, testID, children }: ActionProps) {
  return (
    <Tappable role="button" aria-label={label} onPress={onPress} testID={testID} style={[styles.action, style]}>
      {children}
    </Tappable>
  )
}

function ActionWithIcon({ icon: Icon, ...action }: Omit<ActionProps, 'children'> & { readonly icon: LucideIcon }) {
  return (
    <Action {...action}>
      <Icon size={20} color={colors.onPrimary} aria-hidden />
      <Text kind="button" color="onPrimary">
        {action.label}
      </Text>
    </Action>
  )
}

const styles = StyleSheet.create({
  bell: { marginRight: space.xs, borderRadius: radius.round, backgroundColor: colors.surface },
  badge: {
    position: 'absolute',
    top: 2,
    right: 0,
    width: 20,
    height: 20,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  dot: {
    position: 'absolute',
    top: 8,
    right: 0,
    width: 8,
    height: 8,
    borderRadius: radius.round,
    backgroundColor: colors.accent,
  },
  action: {
    minWidth: touchTarget,
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.s,
  },
  language: { gap: space.xs, borderRadius: radius.s, backgroundColor: colors.surface },
  cart: { width: touchTarget, marginRight: space.s, paddingHorizontal: 0 },
  cartCircle: {
    width: 36,
    height: 36,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primary,
  },
  buyNow: {
    marginRight: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
    backgroundColor: colors.accent,
  },
  myQR: {
    paddingHorizontal: 12,
    borderRadius: radius.m,
    backgroundColor: colors.text,
    ...AppBoxDecoration.elevatedButton,
  },
  unlock: {
    width: '100%',
    flexDirection: 'column',
    gap: 0,
    paddingVertical: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.accent,
    ...AppBoxDecoration.elevatedButton,
  },
})
