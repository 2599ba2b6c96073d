import { routeTable } from '../../ui/navigation/routes'
import type { FeedCommentBloc } from './comments/feed_comment_bloc'
import type { Feed } from './feed'
import type { FeedItemBloc } from './feed_item/feed_item_bloc'
import type { PicturePosition } from './picture_transition'
import { feedTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/feed': {
      readonly id?: string | null
      /** Shown while the page loads. */
      readonly feed?: Feed
      /** The opening animation starts at this position. */
      readonly picturePosition?: PicturePosition | null
      readonly notificationId?: number | null
      /** For privacy reasons, links can't set `viewOnly` and `viewAsKitId`. */
      readonly viewOnly?: boolean
      readonly viewAsKitId?: string | null
    }
    '/feed-comment': { readonly id?: string | null }
    '/feed-comment-replies': { readonly bloc: FeedCommentBloc; readonly commentId: number }
    '/feed-survey': { readonly bloc: FeedItemBloc }
  }
  interface RouteResults {
    /** The post with the changes that the user made, such as a like. */
    '/feed': Feed
    /** Number of comments and replies. */
    '/feed-comment': number
    /** True if the user has canceled the reply. */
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
    screenName: null,
    screen: () => import('./comments/feed_comment_reply_page').then((file) => file.FeedCommentReplyPage),
    fromOutside: 'never',
  },
  '/feed-survey': {
    screenName: null,
    screen: () => import('./survey/feed_survey_page').then((file) => file.FeedSurveyPage),
    fromOutside: 'never',
  },
})
