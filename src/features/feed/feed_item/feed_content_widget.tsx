import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { WebPageView } from '../../../ui/web_page/web_page_view'

interface FeedContentProps {
  readonly body: string
  /** Called when the user opens a link. This view then shows the linked page instead of the post. */
  readonly onLinkOpened: () => void
}

export function FeedContentWidget({ body, onLinkOpened }: FeedContentProps) {
  const [height, setHeight] = useState(300)
  if (body === '-') return null
  if (!/<html[\s>]/i.test(body)) {
    return (
      <Text color="textSoft" style={styles.text} testID="newsfeedItemPage_text">
        {body}
      </Text>
    )
  }
  function reportLink(url: string): boolean {
    if (/^https?:/i.test(url)) onLinkOpened()
    return false
  }
  return (
    <View style={{ height }} testID="newsfeedItemPage_body">
      <WebPageView
        html={body}
        interceptNavigation={reportLink}
        onHeight={setHeight}
        hasProgressBar={false}
        canZoom={false}
      />
    </View>
  )
}

const styles = StyleSheet.create({ text: { paddingHorizontal: space.m } })
