import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { WebPageView } from '../../../ui/web_page/web_page_view'

export function FeedContentWidget({ body }: { readonly body: string }) {
  const [height, setHeight] = useState(300)
  if (body === '-') return null
  if (!/<html[\s>]/i.test(body)) {
    return (
      <Text color="textSoft" style={styles.text} testID="newsfeedItemPage_text">
        {body}
      </Text>
    )
  }
  return (
    <View style={{ height }} testID="newsfeedItemPage_body">
      <WebPageView html={body} onHeight={setHeight} hasProgressBar={false} canZoom={false} />
    </View>
  )
}

const styles = StyleSheet.create({ text: { paddingHorizontal: space.m } })
