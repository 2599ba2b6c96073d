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

/** What lies on the cover of a report: that it is premium, new, or can be tried out. */
export function CoverOverlay({ report }: { readonly report: ReportModel }) {
  const { t } = useTranslation()
  const custom = report.product.customObjects?.customLabel
  const label = custom?.text ? (
    <Label text={custom.text} ground={hexColour(custom.bgColor)} letters={hexColour(custom.txtColor)} />
  ) : (
    report.product.isNew && <Label text={t('reportPage.newReport')} />
  )
  return (
    <View style={[StyleSheet.absoluteFill, styles.overlay]}>
      {report.badge && <ReportBadge badge={report.badge} isLocked={isLocked(report)} />}
      {report.hasSample && !isReady(report) && (
        <View style={styles.sample}>
          {/* With a label, too, they would hide half of the picture. */}
          {!label && (
            <View style={styles.invitation}>
              <Eye size={12} color={colors.primary} aria-hidden />
              <Text kind="badge" color="primary">
                {t('reportPage.sampleDetail')}
              </Text>
            </View>
          )}
          <View style={styles.band}>
            <Text kind="caption_bold" color="onPrimary" centred>
              {t('reportPage.sample')}
            </Text>
          </View>
        </View>
      )}
      {label}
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
  readonly ground?: string | null
  readonly letters?: string | null
}

/** The operator chooses the colours, but people must be able to read it. */
function Label({ text, ground, letters }: LabelProps) {
  const backgroundColor = ground ?? colors.primary
  const wanted = letters ?? colors.onPrimary
  const [readable = wanted] = [wanted, colors.onPrimary, colors.text].filter(
    (one) => contrast(one, backgroundColor) > 4.5,
  )
  return (
    <View style={[styles.label, { backgroundColor }]}>
      <Text kind="caption_bold" centred lines={1} style={{ color: readable }}>
        {text}
      </Text>
    </View>
  )
}

/** The server sends "0B6E69". */
const hexColour = (digits: string | null): string | null => (/^[\da-f]{6}$/i.test(digits ?? '') ? `#${digits}` : null)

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
    paddingRight: 12,
  },
  plain: { width: '100%', height: '100%', backgroundColor: colors.primary },
  sample: { gap: space.xs },
  invitation: {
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
