import { fromThaiOrEnglish } from '../../api/localized_text'
import type { FeedData, NewsFeedNavigationButtonData } from '../../api/news/post'
import type { Language } from '../../core/language'

/** A post of the feed, without its comments. */
export type Feed = Omit<FeedData, 'comments' | 'id'> & { readonly id: number }

/** Converts posts from the server. Leaves out posts without an ID, because users can't open them. */
export function feedsFromData(posts: readonly FeedData[]): readonly Feed[] {
  return posts.flatMap(({ comments, id, ...post }) => (id === null ? [] : [{ ...post, id }]))
}

/** An empty text counts as a text, except in the English app. */
const textOf = (language: Language, text: string | null, textEN: string | null): string =>
  (language === 'th' ? (text ?? textEN) : language === 'en' ? textEN || text : (textEN ?? text)) ?? ''

export const getName = ({ name, nameEN }: Feed, language: Language) => textOf(language, name, nameEN)
export const getCaption = ({ caption, captionEN }: Feed, language: Language) => textOf(language, caption, captionEN)
export const getShortDescription = ({ shortDescription, shortDescriptionEN }: Feed, language: Language) =>
  textOf(language, shortDescription, shortDescriptionEN)
export const getContent = ({ body, contentEN }: Feed, language: Language) => textOf(language, body, contentEN)
export const getImageUrl = ({ imageUrl, imageUrlEN }: Feed, language: Language) =>
  textOf(language, imageUrl, imageUrlEN)
export const getButtonText = ({ buttonText, buttonTextEN }: NewsFeedNavigationButtonData, language: Language) =>
  fromThaiOrEnglish(language, buttonText, buttonTextEN)
