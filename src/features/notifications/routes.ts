import { routeTable } from '../../ui/navigation/routes'
import { notificationsTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/notification': object
  }
}

export const notificationsRoutes = routeTable(notificationsTexts, {
  '/notification': {
    screenName: 'notification_page',
    screen: () => import('./notification_page').then((file) => file.NotificationPage),
  },
})
