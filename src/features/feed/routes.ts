import { notBuilt } from '../../ui/navigation/not_built'
import { routeTable } from '../../ui/navigation/routes'
import { feedTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/feed': {
      readonly id?: string | null
      readonly viewAsKitId?: string | null
      readonly viewOnly?: boolean
      readonly notificationId?: number | null
    }
    '/feed-comment': { readonly id?: string | null }
  }
  interface RouteResults {
    /** How many comments there are now. */
    '/feed-comment': number
  }
}

export const feedRoutes = routeTable(feedTexts, {
  '/feed': {
    screenName: ({ id }) => `feed_page/${id ?? null}`,
    screen: notBuilt,
    fromOutside: { id: 'text', viewAsKitId: 'text', viewOnly: 'bool', notificationId: 'int' },
  },
  '/feed-comment': {
    screenName: ({ id }) => `feed_page/${id ?? null}/comment`,
    screen: notBuilt,
    transition: 'slideUp',
    fromOutside: { id: 'text' },
  },
})
