import type { LucideIcon } from 'lucide-react-native'
import ArrowLeft from 'lucide-react-native/icons/arrow-left'
import ArrowRight from 'lucide-react-native/icons/arrow-right'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { useFadeIn } from '../motion'
import { Tappable } from '../tappable'
import { colors, radius, space } from '../theme'
import { PageIndicatorWidget } from './page_indicator_widget'

interface PagerBarProps {
  readonly index: number
  readonly count: number
  readonly onPrevious: () => void
  readonly onNext: () => void
  /** Label of the "next" button on the last page. */
  readonly lastLabel?: string
}

export function PagerBar({ index, count, onPrevious, onNext, lastLabel }: PagerBarProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.bar}>
      {index > 0 ? (
        <FadeIn>
          <ArrowButton icon={ArrowLeft} label={t('pager.previous')} onPress={onPrevious} />
        </FadeIn>
      ) : (
        <View style={styles.arrow} />
      )}
      <PageIndicatorWidget index={index} count={count} label={t('pager.pageOf', { page: index + 1, count })} />
      {lastLabel && index === count - 1 ? (
        <Button label={lastLabel} onPress={onNext} style={styles.last} />
      ) : (
        <ArrowButton icon={ArrowRight} label={t('pager.next')} onPress={onNext} isMain />
      )}
    </View>
  )
}

interface ArrowButtonProps {
  readonly icon: LucideIcon
  readonly label: string
  readonly onPress: () => void
  readonly isMain?: boolean
}

function ArrowButton({ icon: Arrow, label, onPress, isMain = false }: ArrowButtonProps) {
  return (
    <Tappable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={[styles.arrow, isMain ? styles.next : styles.previous]}
    >
      <Arrow size={24} color={isMain ? colors.onPrimary : colors.primary} aria-hidden />
    </Tappable>
  )
}

function FadeIn({ children }: { readonly children: ReactNode }) {
  return <Animated.View style={{ opacity: useFadeIn(300) }}>{children}</Animated.View>
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    paddingBottom: space.xl,
  },
  arrow: { width: 56, height: 47, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center' },
  previous: { backgroundColor: colors.primarySoft },
  next: { backgroundColor: colors.primary },
  last: { paddingHorizontal: space.m },
})
