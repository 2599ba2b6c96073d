import type { FeedData, NewsFeedNavigationButtonData } from '../../api/news/post'

/** A post as the feed shows it; its comments have a page of their own. */
export type Feed = Omit<FeedData, 'comments' | 'id'> & { readonly id: number }

/** Nobody could open a post without a number. */
export function feedsFromData(posts: readonly FeedData[]): readonly Feed[] {
  return posts.flatMap(({ comments, id, ...post }) => (id === null ? [] : [{ ...post, id }]))
}

/** A text in the language of the reader, or else in the other one. Chinese readers get the English one, also an empty one. */
function inLanguage(language: string, own: string | null, english: string | null): string {
  if (language === 'en') return english || (own ?? '')
  return (language.startsWith('zh') ? (english ?? own) : (own ?? english)) ?? ''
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
