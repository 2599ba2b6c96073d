import type { FeedData, NewsFeedNavigationButtonData } from '../../api/news/post'

/** A post of the feed, without its comments. */
export type Feed = Omit<FeedData, 'comments' | 'id'> & { readonly id: number }

/** Converts posts from the server. Leaves out posts without an ID, because users can't open them. */
export function feedsFromData(posts: readonly FeedData[]): readonly Feed[] {
  return posts.flatMap(({ comments, id, ...post }) => (id === null ? [] : [{ ...post, id }]))
}

/** Returns `thai` if `language` is Thai, and `english` otherwise. If this text is missing, returns the other text. */
function inLanguage(language: string, thai: string | null, english: string | null): string {
  if (language === 'en') return english || (thai ?? '')
  return (language.startsWith('zh') ? (english ?? thai) : (thai ?? english)) ?? ''
}

export const getName = ({ name, nameEN }: Feed, language: string) => inLanguage(language, name, nameEN)
export const getCaption = ({ caption, captionEN }: Feed, language: string) => inLanguage(language, caption, captionEN)
export const getShortDescription = ({ shortDescription, shortDescriptionEN }: Feed, language: string) =>
  inLanguage(language, shortDescription, shortDescriptionEN)
export const getContent = ({ body, contentEN }: Feed, language: string) => inLanguage(language, body, contentEN)
export const getImageUrl = ({ imageUrl, imageUrlEN }: Feed, language: string) =>
  inLanguage(language, imageUrl, imageUrlEN)
export const getButtonText = ({ buttonText, buttonTextEN }: NewsFeedNavigationButtonData, language: string) =>
  inLanguage(language, buttonText, buttonTextEN)
