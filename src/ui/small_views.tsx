import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, Platform, Pressable, StyleSheet, type TextStyle, View } from 'react-native'
import { numberFormat } from '../core/number_format'
import { AppConfig, build } from '../session/build_settings'
import { launchUrl } from '../state/launch_url'
import { logError } from '../telemetry/error_log'
import { byKey } from './by_key'
import { dialogInFront } from './dialog_stack'
import { Icon } from './icon'
import { pop } from './navigation'
import { Text } from './text'
import { AppBoxDecoration, colors, space, touchTarget } from './theme'

interface RoundCheckboxProps {
  readonly isChecked: boolean
  /** Without it a tap does nothing. */
  readonly onChange?: (isChecked: boolean) => void
  /** What a screen reader says. */
  readonly label: string
  readonly color?: string
  readonly size?: number
  readonly testID?: string
}

export function RoundCheckbox({
  isChecked,
  onChange,
  label,
  color = colors.primary,
  size = 24,
  testID,
}: RoundCheckboxProps) {
  const toggle = onChange && (() => onChange(!isChecked))
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={isChecked}
      disabled={!toggle}
      onPress={toggle}
      {...(toggle && byKey(' ', toggle))}
      testID={testID}
      style={styles.checkbox}
    >
      <View
        style={[styles.box, { width: size, height: size, borderColor: color }, isChecked && { backgroundColor: color }]}
      >
        <Icon name="check" size={14} color={colors.onPrimary} />
      </View>
    </Pressable>
  )
}

/** The name of the app that this is. */
export function AppLogoWidget() {
  return (
    <Image
      source={
        AppConfig.isCare
          ? require('../../assets/images/care-logo.png')
          : require('../../assets/images/full-logo-colour.png')
      }
      accessibilityLabel={AppConfig.isCare ? 'Velmor Care' : 'Velmor'}
      resizeMode="contain"
      style={[styles.logo, { width: LOGO_HEIGHT * (AppConfig.isCare ? 5 : 3) }]}
    />
  )
}

export function CardWithImageWidget({ image, children }: { readonly image: ReactNode; readonly children: ReactNode }) {
  return (
    <View style={styles.card}>
      <View style={styles.cardImage}>{image}</View>
      <View style={styles.cardContent}>{children}</View>
    </View>
  )
}

interface CloseButtonProps {
  /** Without it the dialog in front is closed, or the page. */
  readonly onPress?: () => void
  readonly iconSize?: number
  readonly size?: number
}

export function CloseButtonWidget({ onPress = closeWhatIsInFront, iconSize = 20, size = 26 }: CloseButtonProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('dialog.closeButton')}
      onPress={onPress}
      hitSlop={Math.max(0, (touchTarget - size) / 2)}
      testID="close_button"
      style={[styles.close, { width: size, height: size }]}
    >
      <Icon name="close" size={iconSize} color={colors.onPrimary} />
    </Pressable>
  )
}

function closeWhatIsInFront(): void {
  const dialog = dialogInFront()
  if (dialog) dialog.close()
  else pop()
}

/** Leads to the chat with the people who help. */
export function ContactLineWidget() {
  const { t } = useTranslation()
  const label = t('components.contactLine.text')
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={label}
      onPress={() => launchUrl(build().LINE_URL).catch(logError)}
      testID="contact_line"
      style={styles.line}
    >
      <Image source={require('../../assets/images/line-icon.png')} style={styles.lineIcon} />
      <Text kind="callout" lines={1} style={styles.lineText}>
        {label}
      </Text>
    </Pressable>
  )
}

/** An amount in baht. */
export function CurrencyWidget({ amount, textStyle }: { readonly amount: number; readonly textStyle?: TextStyle }) {
  return <Text style={[styles.currency, textStyle]}>{`฿ ${numberFormat(Math.round(amount))}`}</Text>
}

interface StepperProgressBarProps {
  readonly height: number
  readonly allCycle: number
  readonly currentCycle: number
  readonly trackColor?: string
}

export function StepperProgressBarWidget({
  height,
  allCycle,
  currentCycle,
  trackColor = colors.field,
}: StepperProgressBarProps) {
  const part = Math.min(1, Math.max(0, currentCycle / Math.max(1, allCycle)))
  return (
    <View
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={allCycle}
      aria-valuenow={currentCycle}
      style={[styles.track, { height, backgroundColor: trackColor }]}
    >
      <View style={[styles.progress, { height, width: `${part * 100}%` }]} />
    </View>
  )
}

/** Shows what it holds, without colour when `isGrey`. */
export function ColorFilterGrey({ isGrey, children }: { readonly isGrey: boolean; readonly children: ReactNode }) {
  if (!isGrey) return children
  if (Platform.OS !== 'ios') return <View style={{ filter: 'grayscale(1)' }}>{children}</View>
  // iOS knows no such filter for views, but it can blend.
  return (
    <View style={{ isolation: 'isolate' }}>
      {children}
      <View style={[StyleSheet.absoluteFill, styles.grey]} />
    </View>
  )
}

const LOGO_HEIGHT = 32

const styles = StyleSheet.create({
  checkbox: { minWidth: touchTarget, minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  box: {
    borderRadius: 12,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  logo: { height: LOGO_HEIGHT, marginLeft: space.m, alignSelf: 'flex-start' },
  card: { ...AppBoxDecoration.card, flexDirection: 'row', alignItems: 'flex-start', gap: space.m, padding: space.m },
  cardImage: { width: 120, height: 120 },
  cardContent: { flex: 1 },
  close: { borderRadius: 26, alignItems: 'center', justifyContent: 'center', backgroundColor: '#5B6766B3' },
  line: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.s,
  },
  lineIcon: { width: 16, height: 16 },
  lineText: { color: '#007A22' },
  currency: { fontSize: 20, lineHeight: 26, fontWeight: '600', color: colors.accent },
  track: { width: '100%', borderRadius: 8, overflow: 'hidden' },
  progress: { borderRadius: 8, backgroundColor: '#F6851F' },
  grey: { backgroundColor: '#808080', mixBlendMode: 'saturation' },
})
