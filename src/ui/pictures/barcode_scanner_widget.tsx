import ScanBarcode from 'lucide-react-native/icons/scan-barcode'
import ScanQrCode from 'lucide-react-native/icons/scan-qr-code'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { initLogger } from '../../core/console_log'
import { type CodeFormat, CodeScanner } from '../../platform/code_scanner'
import { Button } from '../button'
import { type Close, showFullScreen } from '../dialogs/dialog_stack'
import { useLoopingAnimation } from '../motion'
import { BackButtonWidget } from '../pages/back_button_widget'
import { Text } from '../text'
import { colors, space } from '../theme'

interface ScannerProps {
  readonly formats: readonly CodeFormat[]
  readonly hint?: string
}

const log = initLogger('BarcodeScanner')

export function scanCode(scanner: ScannerProps): Promise<string | undefined> {
  return showFullScreen<string>((close) => <BarcodeScannerWidget {...scanner} close={close} />, { testID: 'scanner' })
}

function BarcodeScannerWidget({ formats, hint, close }: ScannerProps & { readonly close: Close<string> }) {
  const { t } = useTranslation()
  const { top } = useSafeAreaInsets()
  const [isRefused, setIsRefused] = useState(false)

  function onFound(code: string): void {
    log.info('Barcode found!')
    close(code)
  }
  return (
    <View style={styles.page}>
      <CodeScanner
        formats={formats}
        onFound={onFound}
        whenRefused={(allow) => <NoCamera onAllow={allow} onShown={setIsRefused} />}
      />
      <View style={[styles.frame, isRefused && styles.hidden]}>
        <View style={[styles.shade, styles.above]}>
          <View style={styles.hint}>
            <Text kind="callout" color="onPrimary" centered>
              {hint ?? t('barcodeScannerPage.warning')}
            </Text>
          </View>
        </View>
        <View style={styles.middle}>
          <View style={styles.shade} />
          <ScanFrame isBarcode={formats.includes('code128')} />
          <View style={styles.shade} />
        </View>
        <View style={styles.shade} />
      </View>
      <View style={[styles.back, { top: top + 12 }]}>
        <BackButtonWidget color={colors.onPrimary} onPress={close} />
      </View>
    </View>
  )
}

function ScanFrame({ isBarcode }: { readonly isBarcode: boolean }) {
  const position = useLoopingAnimation('sway', 1400)
  const Drawing = isBarcode ? ScanBarcode : ScanQrCode
  const translateY = position.interpolate({ inputRange: [0, 1], outputRange: [30, WINDOW - 32] })
  return (
    <View style={styles.window} aria-hidden>
      <Drawing size={WINDOW} strokeWidth={0.5} color="#FFFFFFB3" />
      <Animated.View style={[styles.line, { transform: [{ translateY }] }]} />
    </View>
  )
}

interface NoCameraProps {
  readonly onAllow: () => void
  readonly onShown: (isShown: boolean) => void
}

function NoCamera({ onAllow, onShown }: NoCameraProps) {
  const { t } = useTranslation()
  useEffect(() => {
    onShown(true)
    return () => onShown(false)
  }, [onShown])
  return (
    <View style={styles.refused}>
      <Text color="onPrimary" centered>
        {t('barcodeScannerPage.noCamera')}
      </Text>
      <Button label={t('barcodeScannerPage.allow')} onPress={onAllow} />
    </View>
  )
}

const WINDOW = 250

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  frame: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  hidden: { display: 'none' },
  shade: { flex: 1, backgroundColor: '#00000033' },
  above: { justifyContent: 'flex-end', alignItems: 'center' },
  hint: {
    margin: space.m,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: 32,
    backgroundColor: '#00000080',
  },
  middle: { height: WINDOW, flexDirection: 'row' },
  window: { width: WINDOW, height: WINDOW },
  line: {
    position: 'absolute',
    left: 30,
    right: 30,
    height: 2,
    borderRadius: 1,
    backgroundColor: colors.primarySoft,
  },
  back: { position: 'absolute', left: 12 },
  refused: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    padding: space.xl,
    gap: space.m,
  },
})
