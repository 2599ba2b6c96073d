import type { FeedData, NewsFeedNavigationButtonData } from '../../api/news/post'

/** A post without its comments, which the comments page loads separately. */
export type Feed = Omit<FeedData, 'comments' | 'id'> & { readonly id: number }

/** Converts the posts from the server. Leaves out posts without an ID, because they can't be opened. */
export function feedsFromData(posts: readonly FeedData[]): readonly Feed[] {
  return posts.flatMap(({ comments, id, ...post }) => (id === null ? [] : [{ ...post, id }]))
}

/**
 * Returns the Thai text if the app is in Thai, otherwise the English text. If this text is missing, returns the text in
 * the other language. In the English app, an empty text counts as missing.
 */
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
