import { routeTable } from '../../ui/navigation/routes'
import { onboardingTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/dna-pre-onboarding-page': object
    '/dna-on-boarding-page': object
    '/dna_quiz_get_start_page': object
  }
}

export const onboardingRoutes = routeTable(onboardingTexts, {
  '/dna-pre-onboarding-page': {
    screenName: 'dna_pre_on_boarding_page',
    screen: () => import('./pre_onboarding/dna_pre_onboarding_page').then((file) => file.DNAPreOnboardingPage),
    transition: 'fade',
  },
  '/dna-on-boarding-page': {
    screenName: 'dna_on_boarding_page',
    screen: () => import('./welcome/dna_on_boarding_page').then((file) => file.DNAOnBoardingPage),
    transition: 'fade',
  },
  '/dna_quiz_get_start_page': {
    screenName: 'dna_quiz_get_start_page',
    screen: () => import('./care_quiz_teaser/care_quiz_on_dna_onboarding').then((file) => file.CAREQuizOnDNAOnboarding),
  },
})
