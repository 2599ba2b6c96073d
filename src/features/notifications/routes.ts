import { notBuilt } from '../../ui/not_built'
import { routeTable } from '../../ui/routes'
import { notificationsTexts } from './texts'

declare module '../../ui/navigation' {
  interface Routes {
    '/notification': object
  }
}

export const notificationsRoutes = routeTable(notificationsTexts, {
  '/notification': { screenName: 'notification_page', screen: notBuilt },
})
