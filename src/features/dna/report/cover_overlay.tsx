import Eye from 'lucide-react-native/icons/eye'
import Lock from 'lucide-react-native/icons/lock'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { isLocked, isReady, type Report } from '../../../api/dna/report'
import { contrast } from '../../../ui/contrast'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import type { ReportModel } from './report_bloc'

export function CoverOverlay({ report }: { readonly report: ReportModel }) {
  const { t } = useTranslation()
  const custom = report.product.customObjects?.customLabel
  return (
    <View style={[StyleSheet.absoluteFill, styles.overlay]}>
      {report.badge && <ReportBadge badge={report.badge} isLocked={isLocked(report)} />}
      {report.hasSample && !isReady(report) && (
        <View style={styles.sample}>
          <View style={styles.sampleHint}>
            <Eye size={12} color={colors.primary} aria-hidden />
            <Text kind="badge" color="primary">
              {t('reportPage.sampleDetail')}
            </Text>
          </View>
          <View style={styles.band}>
            <Text kind="caption_bold" color="onPrimary" centered>
              {t('reportPage.sample')}
            </Text>
          </View>
        </View>
      )}
      {custom?.text ? (
        <Label text={custom.text} backgroundColor={hexColor(custom.bgColor)} textColor={hexColor(custom.txtColor)} />
      ) : (
        report.product.isNew && <Label text={t('reportPage.newReport')} />
      )}
    </View>
  )
}

interface ReportBadgeProps {
  readonly badge: NonNullable<Report['badge']>
  readonly isLocked: boolean
}

function ReportBadge({ badge: { text, background }, isLocked }: ReportBadgeProps) {
  return (
    <View style={styles.badge}>
      <View style={StyleSheet.absoluteFill}>
        <NetworkImage
          url={background}
          width="100%"
          height="100%"
          fit="fill"
          placeholder={null}
          whenFailed={<View style={styles.plain} />}
        />
      </View>
      {isLocked && (
        <View>
          <Lock size={11} color={colors.onPrimary} aria-hidden />
        </View>
      )}
      <Text kind="badge" color="onPrimary" lines={1}>
        {text ?? ''}
      </Text>
    </View>
  )
}

interface LabelProps {
  readonly text: string
  readonly backgroundColor?: string | null
  readonly textColor?: string | null
}

/** Colored label. Replaces the text color from the server if the contrast with the background is too low. */
function Label({ text, ...custom }: LabelProps) {
  const backgroundColor = custom.backgroundColor ?? colors.primary
  const color = custom.textColor ?? colors.onPrimary
  const [readableColor = color] = [color, colors.onPrimary, colors.text].filter(
    (candidate) => contrast(candidate, backgroundColor) > 4.5,
  )
  return (
    <View style={[styles.label, { backgroundColor }]}>
      <Text kind="caption_bold" centered lines={1} style={{ color: readableColor }}>
        {text}
      </Text>
    </View>
  )
}

/** Converts a color from the server, such as "0B6E69", to "#0B6E69". Returns null if the color is invalid. */
const hexColor = (digits: string | null): string | null => (/^[\da-f]{6}$/i.test(digits ?? '') ? `#${digits}` : null)

const styles = StyleSheet.create({
  overlay: { pointerEvents: 'none', justifyContent: 'flex-end' },
  badge: {
    position: 'absolute',
    top: space.s,
    left: 0,
    height: 20,
    minWidth: 75,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.s,
    paddingRight: space.m,
  },
  plain: { width: '100%', height: '100%', backgroundColor: colors.primary },
  sample: { ...StyleSheet.absoluteFill, justifyContent: 'center', gap: space.xs },
  sampleHint: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 1,
    borderRadius: radius.round,
    backgroundColor: colors.surface,
  },
  band: { paddingVertical: 2, backgroundColor: '#0F1F1DB3' },
  label: { paddingVertical: 2 },
})
