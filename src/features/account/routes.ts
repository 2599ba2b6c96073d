import { notBuilt } from '../../ui/not_built_page'
import { routeTable } from '../../ui/routes'
import { accountTexts } from './texts'

declare module '../../ui/navigation' {
  interface Routes {
    '/login': {
      email?: string
      from?: string
      signInWithVelmorDNA?: boolean
      onLoginSuccess?: () => void
    }
    '/forgot-password': object
    '/reset-password': { token: string }
  }
}

export const accountRoutes = routeTable(accountTexts, {
  '/login': {
    screenName: 'login_page',
    screen: notBuilt,
    fromOutside: { email: 'text', from: 'text', signInWithVelmorDNA: 'bool' },
  },
  '/forgot-password': { screenName: 'forgot_password_page', screen: notBuilt },
  '/reset-password': { screenName: 'reset_password_page', screen: notBuilt, fromOutside: { token: 'required text' } },
})
