import { LinearGradient } from 'expo-linear-gradient'
import Zap from 'lucide-react-native/icons/zap'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ProductData } from '../../../api/shop/product'
import { type Gradient, leftToRight } from '../../../ui/gradient'
import { Text } from '../../../ui/text'
import { colors, radius } from '../../../ui/theme'

export const flashSaleColors: Gradient = ['#FBAA19', '#F26922']
/** Darker than `flashSaleColors`, so that text is readable. */
export const flashSaleTextColors: Gradient = ['#B4540A', '#C2410C']

/** Only true during a flash sale, because the server does not send the stock at other times. */
export const isSoldOut = ({ flashSale }: Pick<ProductData, 'flashSale'>): boolean =>
  (flashSale?.progressValue ?? 0) >= 100

interface ProductBadgeProps {
  readonly label?: string
  readonly height: number
  readonly iconSize: number
  readonly fontSize: number
  readonly children: ReactNode
}

export function ProductBadgeWidget({ label, height, iconSize, fontSize, children }: ProductBadgeProps) {
  const lineHeight = height - 4
  return (
    <View>
      {children}
      {label && (
        <LinearGradient colors={flashSaleTextColors} {...leftToRight} style={[styles.badge, { minHeight: height }]}>
          <View style={[styles.sign, { width: iconSize, height: iconSize }]}>
            <Zap size={iconSize - 4} color={flashSaleColors[1]} fill={flashSaleColors[1]} aria-hidden />
          </View>
          <Text color="onPrimary" lines={1} style={{ fontSize, lineHeight }}>
            {label}
          </Text>
        </LinearGradient>
      )}
    </View>
  )
}

interface SoldOutProps {
  readonly isSoldOut: boolean
  readonly size: number
  readonly children: ReactNode
}

export function ProductSoldOut({ isSoldOut, size, children }: SoldOutProps) {
  const { t } = useTranslation()
  return (
    <View>
      {children}
      {isSoldOut && (
        <View style={styles.soldOut}>
          <View style={[styles.ring, { width: size, height: size }]}>
            <View style={styles.disc}>
              <Text kind="button" color="onPrimary" centered>
                {t('marketplacePage.soldOut')}
              </Text>
            </View>
          </View>
        </View>
      )}
    </View>
  )
}

interface FlashSalesBarProps {
  readonly isShown: boolean
  /** Percentage of the stock that is sold. */
  readonly percentage: number
  readonly height: number
}

export function FlashSalesBar({ isShown, percentage, height }: FlashSalesBarProps) {
  const { t } = useTranslation()
  if (!isShown) return <View style={{ height }} />
  const isFull = percentage >= 100
  return (
    <View style={[styles.track, { height }]}>
      {isFull ? (
        <View style={[StyleSheet.absoluteFill, styles.full]} />
      ) : (
        <LinearGradient colors={flashSaleColors} {...leftToRight} style={[styles.sold, { width: `${percentage}%` }]} />
      )}
      <Text
        kind={isFull ? 'badge' : 'caption_2'}
        color={isFull ? 'onPrimary' : 'text'}
        lines={1}
        style={{ lineHeight: height }}
      >
        {isFull ? t('marketplacePage.soldOut') : t('marketplacePage.soldPercent', { percent: Math.round(percentage) })}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: 0,
    left: 0,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingLeft: 4,
    paddingRight: 8,
    borderRadius: 20,
  },
  sign: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: colors.surface,
  },
  soldOut: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  ring: { padding: 4, borderRadius: radius.round, borderWidth: 4, borderColor: '#3C3C43CC' },
  disc: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: '#3C3C43CC',
  },
  track: {
    justifyContent: 'center',
    alignItems: 'center',
    borderRadius: 24,
    overflow: 'hidden',
    backgroundColor: '#FDE8CF',
  },
  sold: { position: 'absolute', left: 0, top: 0, bottom: 0, borderRadius: 24 },
  full: { backgroundColor: colors.textSoft },
})
