import type { LucideIcon } from 'lucide-react-native'
import ArrowLeft from 'lucide-react-native/icons/arrow-left'
import ArrowRight from 'lucide-react-native/icons/arrow-right'
import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useFadeIn } from '../../../ui/motion'
import { usePageBack } from '../../../ui/navigation/back_press'
import { push, replace } from '../../../ui/navigation/navigation'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Logo } from '../../../ui/pictures/logo'
import { Tappable } from '../../../ui/tappable'
import { colors, radius, space } from '../../../ui/theme'
import { ChangeLanguageSwitch } from '../change_language_switch'
import { DnaPreOnboardingBloc, DnaPreOnboardingLoaded } from './dna_pre_onboarding_bloc'
import { OnboardingContent } from './onboarding_content'
import { PageIndicatorWidget } from './page_indicator_widget'
import { Pager } from './pager'

const welcomePage = '/dna-on-boarding-page'

/** What somebody new sees first: some pages about the app, which the server sends. */
export function DNAPreOnboardingPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new DnaPreOnboardingBloc())
  const { isEnabled, pages } = useBlocState(bloc, (state) => state)
  const [index, setIndex] = useState(0)
  useEffect(() => bloc.add(new DnaPreOnboardingLoaded()), [bloc])
  useBlocListener(bloc, (before, now) => {
    if (before.isEnabled !== now.isEnabled && now.isEnabled === false) replace(welcomePage)
  })
  usePageBack(() => {
    if (index === 0) return false
    showPrevious()
    return true
  })

  function show(page: number) {
    setIndex(page)
    void analyticsRepository.logOnboardingPageLoaded(page + 1)
  }

  function showPrevious() {
    void analyticsRepository.logOnboardingPreviousButtonPressed()
    show(index - 1)
  }

  function showNext() {
    if (index === pages.length - 1) {
      void analyticsRepository.logOnboardingCompleted()
      void push(welcomePage)
    } else {
      void analyticsRepository.logOnboardingNextButtonPressed()
      show(index + 1)
    }
  }

  function skip() {
    void analyticsRepository.logOnboardingSkipButtonPressed()
    void push(welcomePage)
  }

  if (!isEnabled) {
    return (
      <View style={styles.page}>
        <DNALoading />
      </View>
    )
  }
  return (
    <SafeAreaView style={styles.page}>
      <View style={styles.header}>
        <View style={styles.logo}>
          <Logo app="dna" height={36} />
        </View>
        <ChangeLanguageSwitch />
      </View>
      <Pager index={index} onSwipe={show}>
        {pages.map((page, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the server's pages have no ids
          <OnboardingContent key={place} page={page} onSkip={skip} />
        ))}
      </Pager>
      <View style={styles.bar}>
        {index > 0 ? (
          <Appearing>
            <ArrowButton icon={ArrowLeft} label={t('dnaOnBoardingPage.previousButton')} onPress={showPrevious} />
          </Appearing>
        ) : (
          <View style={styles.arrow} />
        )}
        <PageIndicatorWidget
          index={index}
          count={pages.length}
          label={t('dnaOnBoardingPage.pageOf', { page: index + 1, count: pages.length })}
        />
        <ArrowButton icon={ArrowRight} label={t('dnaOnBoardingPage.nextButton')} onPress={showNext} isMain />
      </View>
    </SafeAreaView>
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

function Appearing({ children }: { readonly children: ReactNode }) {
  return <Animated.View style={{ opacity: useFadeIn(300) }}>{children}</Animated.View>
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.background },
  header: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    marginHorizontal: space.m,
    marginTop: space.m,
  },
  logo: { marginBottom: space.xs },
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
})
