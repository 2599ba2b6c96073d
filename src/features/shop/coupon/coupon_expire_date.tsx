import type { LucideIcon } from 'lucide-react-native'
import CircleCheck from 'lucide-react-native/icons/circle-check'
import Clock from 'lucide-react-native/icons/clock'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { isPast } from '../../../api/shop/discount'
import type { Moment } from '../../../core/server_date'
import { useCountDown } from '../../../ui/count_down'
import { gregorianDate } from '../../../ui/formats'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE

interface ExpireDateProps {
  readonly date: Moment
  readonly color: string
}

/** During the last 24 hours, shows the remaining time. */
export function CouponExpireDate({ date, color }: ExpireDateProps) {
  const { t } = useTranslation()
  const day = dayOf(date)
  if (isPast(date)) {
    return (
      <CouponLine icon={Clock} color={colors.danger} text={t('marketplaceMyCouponsPage.expiredOn', { date: day })} />
    )
  }
  const remaining = date.moment - Date.now()
  const hours = Math.floor(remaining / HOUR)
  if (hours >= 24) {
    const text = t('marketplaceMyCouponsPage.validUntil', { date: day })
    return <CouponLine icon={Clock} color={color} text={text} shrinks />
  }
  const text =
    hours === 0
      ? t('marketplaceMyCouponsPage.expiredInMinute', { count: Math.floor(remaining / MINUTE) + 1 })
      : t('marketplaceMyCouponsPage.expiredInHour', { count: hours + 1 })
  return <CouponLine color={colors.danger} text={text} />
}

export function CouponAppliedOn({ date }: { readonly date: Moment }) {
  const { t } = useTranslation()
  const text = t('marketplaceMyCouponsPage.applyOn', { date: dayOf(date) })
  return <CouponLine icon={CircleCheck} color={colors.primary} text={text} />
}

const dayOf = (date: Moment): string => gregorianDate(date, 'dd MMM yyyy')

interface CountdownProps {
  readonly end: Moment
  readonly onEnd?: () => void
}

export function CouponCountdownTimer({ end, onEnd }: CountdownProps) {
  const { t } = useTranslation()
  const seconds = Math.floor(useCountDown(end.moment, onEnd))
  const time = [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')
  return <CouponLine color={colors.accent} text={t('marketplaceMyCouponsPage.remainingInMinute', { time })} />
}

interface LineProps {
  readonly icon?: LucideIcon
  readonly color: string
  readonly text: string
  /** Use this only for short texts. By default, the text wraps. */
  readonly shrinks?: boolean
}

function CouponLine({ icon: Icon, color, text, shrinks }: LineProps) {
  return (
    <View style={styles.line}>
      {Icon && <Icon size={12} color={color} style={styles.icon} aria-hidden />}
      <Text kind="caption_2" lines={shrinks ? 1 : 2} shrinks={shrinks} style={[styles.text, { color }]}>
        {text}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  icon: { flexShrink: 0 },
  text: { flexShrink: 1 },
})
