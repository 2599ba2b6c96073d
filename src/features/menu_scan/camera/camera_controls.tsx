import Info from 'lucide-react-native/icons/info'
import ScanText from 'lucide-react-native/icons/scan-text'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { numberFormat } from '../../../core/number_format'
import { useBlocState } from '../../../ui/bloc_hooks'
import { IconButton } from '../../../ui/icon_button'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { BuyScansPill, Pill } from '../pill'
import { closeCamera } from '../scan_navigation'
import type { VelmorScanBloc } from '../velmor_scan_bloc'
import { scanWindow } from './scan_window'

interface CameraControlsProps {
  readonly bloc: VelmorScanBloc
  readonly onHint: () => void
  /** Undefined until the camera is ready. */
  readonly onShutter?: () => void
}

export function CameraControls({ bloc, onHint, onShutter }: CameraControlsProps) {
  const { t } = useTranslation()
  const { top, bottom } = useSafeAreaInsets()
  const { height } = useWindowDimensions()
  const belowWindow = height * (1 - scanWindow.top - scanWindow.height)
  const paddingBottom = Math.max(bottom, space.m) + space.m
  const hasLittleSpace = belowWindow < paddingBottom + SHUTTER + touchTarget + 2 * space.m
  return (
    <>
      <View style={[styles.bar, { top: Math.max(top, 32) + space.s }]}>
        <IconButton icon="close" label={t('velmorScan.closeCamera')} color={colors.onPrimary} onPress={closeCamera} />
        <BuyScansPill />
      </View>
      <View style={[styles.line, { top: Math.max(top, 32) + 68 }]}>
        <Pill
          icon={Info}
          label={t('velmorScan.takePhotosOfFoodMenus')}
          backgroundColor="#0F1F1D99"
          onPress={onHint}
          testID="scan_hint"
        />
      </View>
      <View style={[styles.line, styles.below, hasLittleSpace && styles.sideBySide, { paddingBottom }]}>
        <ScansLeft bloc={bloc} />
        <Tappable
          role="button"
          aria-label={t('velmorScan.takePhoto')}
          disabled={!onShutter}
          onPress={onShutter}
          testID="scan_shutter"
          style={[styles.shutter, !onShutter && styles.disabled]}
        >
          <View style={styles.disc} />
        </Tappable>
      </View>
    </>
  )
}

function ScansLeft({ bloc }: { readonly bloc: VelmorScanBloc }) {
  const { t } = useTranslation()
  const label = useBlocState(bloc, ({ currentPackage, creditBalance: count, status }) => {
    if (currentPackage?.status === 'EXPIRED') return t('velmorScan.packageExpired')
    if (count === 0 && status !== 'success') return t('velmorScan.myScans')
    return t('velmorScan.scansAvailable', { count, scans: numberFormat(count) })
  })
  return (
    <Pill
      icon={ScanText}
      label={label}
      backgroundColor={colors.accent}
      onPress={() => void push('/velmor-scan-history-page')}
      testID="scan_credits"
    />
  )
}

const SHUTTER = 80

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: space.s,
    right: space.m,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  line: { position: 'absolute', left: space.m, right: space.m, alignItems: 'center', pointerEvents: 'box-none' },
  below: { bottom: 0, gap: space.m },
  sideBySide: { flexDirection: 'row', justifyContent: 'center' },
  shutter: {
    width: SHUTTER,
    height: SHUTTER,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF4D',
  },
  disabled: { opacity: 0.4 },
  disc: { width: 66, height: 66, borderRadius: radius.round, backgroundColor: colors.onPrimary },
})
