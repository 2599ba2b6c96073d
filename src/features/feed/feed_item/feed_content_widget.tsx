import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { WebPageView } from '../../../ui/web_page/web_page_view'

interface FeedContentProps {
  readonly body: string
  /** A link has led from it to another page, which now stands in its place. */
  readonly onLeft: () => void
}

/** The body of a post: a text, or a whole web page, which is then as high as what it holds. */
export function FeedContentWidget({ body, onLeft }: FeedContentProps) {
  const [height, setHeight] = useState(300)
  if (body === '-') return null
  if (!/<html[\s>]/i.test(body)) {
    return (
      <Text color="textSoft" style={styles.text} testID="newsfeedItemPage_text">
        {body}
      </Text>
    )
  }
  function follow(url: string): boolean {
    if (/^https?:/i.test(url)) onLeft()
    return false
  }
  return (
    <View style={{ height }} testID="newsfeedItemPage_body">
      <WebPageView html={body} onNavigation={follow} onHeight={setHeight} hasProgressBar={false} canZoom={false} />
    </View>
  )
}

const styles = StyleSheet.create({ text: { paddingHorizontal: space.m } })
