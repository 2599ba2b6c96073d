import { useEffect, useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import { AppConfig } from '../../../session/build_settings'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { usePageBack } from '../../../ui/navigation/back_press'
import { push, replace } from '../../../ui/navigation/navigation'
import { Pager } from '../../../ui/pager/pager'
import { PagerBar } from '../../../ui/pager/pager_bar'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Logo } from '../../../ui/pictures/logo'
import { colors, space } from '../../../ui/theme'
import { ChangeLanguageSwitch } from '../change_language_switch'
import { DnaPreOnboardingBloc, DnaPreOnboardingLoaded } from './dna_pre_onboarding_bloc'
import { OnboardingContent } from './onboarding_content'

const welcomePage = '/dna-on-boarding-page'

export function DNAPreOnboardingPage() {
  const bloc = useBloc(() => new DnaPreOnboardingBloc())
  const { isEnabled, pages } = useBlocState(bloc, (state) => state)
  const [index, setIndex] = useState(0)
  const { width } = useWindowDimensions()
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
          <Logo app={AppConfig.appName} height={(width < 360 ? 26 : 36) * (AppConfig.isCare ? 0.75 : 1)} />
        </View>
        <ChangeLanguageSwitch />
      </View>
      <Pager index={index} onSwipe={show}>
        {pages.map((page, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the pages have no ids
          <OnboardingContent key={position} page={page} onSkip={skip} />
        ))}
      </Pager>
      <PagerBar index={index} count={pages.length} onPrevious={showPrevious} onNext={showNext} />
    </SafeAreaView>
  )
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
})
