import { routeTable } from '../../ui/navigation/routes'
import type { FeedCommentBloc } from './comments/feed_comment_bloc'
import type { Feed } from './feed'
import type { FeedItemBloc } from './feed_item/feed_item_bloc'
import type { Place } from './moving_picture'
import { feedTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/feed': {
      readonly id?: string | null
      /** What is known of the post already: it is there at once then. */
      readonly feed?: Feed
      /** Where its picture is now: it comes along. */
      readonly pictureFrom?: Place | null
      readonly notificationId?: number | null
      /** The reader only looks on, as somebody of this kit or member id. Nobody outside the app may ask for that. */
      readonly viewOnly?: boolean
      readonly viewAsKitId?: string | null
    }
    '/feed-comment': { readonly id?: string | null }
    /** Belongs to the page with all comments. */
    '/feed-comment-replies': { readonly bloc: FeedCommentBloc; readonly commentId: number }
    /** The answers go to the post from which the survey was opened. */
    '/feed-survey': { readonly bloc: FeedItemBloc }
  }
  interface RouteResults {
    /** The post as its reader has left it. */
    '/feed': Feed
    /** How many comments there are now. */
    '/feed-comment': number
    /** Whether somebody would rather write a comment of their own than reply. */
    '/feed-comment-replies': boolean
  }
}

export const feedRoutes = routeTable(feedTexts, {
  '/feed': {
    screenName: ({ id }) => `feed_page/${id ?? null}`,
    screen: () => import('./feed_item/feed_item_page').then((file) => file.FeedItemPage),
    transition: 'fade',
    fromOutside: { id: 'text', notificationId: 'int' },
  },
  '/feed-comment': {
    screenName: ({ id }) => `feed_page/${id ?? null}/comment`,
    screen: () => import('./comments/feed_comment_page').then((file) => file.FeedCommentPage),
    transition: 'slideUp',
    fromOutside: { id: 'text' },
  },
  '/feed-comment-replies': {
    screenName: 'feed_comment_reply_page',
    screen: () => import('./comments/feed_comment_reply_page').then((file) => file.FeedCommentReplyPage),
    fromOutside: 'never',
  },
  '/feed-survey': {
    screenName: 'feed_survey_page',
    screen: () => import('./survey/feed_survey_page').then((file) => file.FeedSurveyPage),
    fromOutside: 'never',
  },
})
