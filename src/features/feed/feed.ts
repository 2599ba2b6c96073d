import { fromThaiOrEnglish } from '../../api/localized_text'
import type { FeedData, NewsFeedNavigationButtonData } from '../../api/news/post'
import type { Language } from '../../core/language'

/** A post of the feed, without its comments. */
export type Feed = Omit<FeedData, 'comments' | 'id'> & { readonly id: number }

/** Converts posts from the server. Leaves out posts without an ID, because users can't open them. */
export function feedsFromData(posts: readonly FeedData[]): readonly Feed[] {
  return posts.flatMap(({ comments, id, ...post }) => (id === null ? [] : [{ ...post, id }]))
}

export const getName = ({ name, nameEN }: Feed, language: Language) => fromThaiOrEnglish(language, name, nameEN)
export const getCaption = ({ caption, captionEN }: Feed, language: Language) =>
  fromThaiOrEnglish(language, caption, captionEN)
export const getShortDescription = ({ shortDescription, shortDescriptionEN }: Feed, language: Language) =>
  fromThaiOrEnglish(language, shortDescription, shortDescriptionEN)
export const getContent = ({ body, contentEN }: Feed, language: Language) =>
  fromThaiOrEnglish(language, body, contentEN)
export const getImageUrl = ({ imageUrl, imageUrlEN }: Feed, language: Language) =>
  fromThaiOrEnglish(language, imageUrl, imageUrlEN)
export const getButtonText = ({ buttonText, buttonTextEN }: NewsFeedNavigationButtonData, language: Language) =>
  fromThaiOrEnglish(language, buttonText, buttonTextEN)
