import { useState } from 'react'
import { View } from 'react-native'
import { build } from '../../src/session/build_settings'
import { Button } from '../../src/ui/button'
import { IsTabOpenContext } from '../../src/ui/navigation/in_front'
import { push } from '../../src/ui/navigation/navigation'
import { KitNotFoundWidget } from '../../src/ui/pages/kit_not_found_widget'
import { VideoPlayer, type VideoState } from '../../src/ui/pictures/video_player'
import { Text } from '../../src/ui/text'
import { radius, space } from '../../src/ui/theme'
import { WebPageView } from '../../src/ui/web_page/web_page_view'
import { Opened } from '../opened'

export const WebView = () => (
  <Opened by={() => push('/webview', { url: `${build().BASE_URL}/try`, title: 'Web view' })} />
)

const action = { label: 'Order now', route: '/marketplace/product' }
export const Campaign = () => (
  <Opened
    by={() => push('/webview', { url: `${build().BASE_URL}/intro-mobile`, title: 'DNA', bottomAction: action })}
  />
)

export const ManageConsent = () => <Opened by={() => push('/manage-consent')} />
export const DeleteAccount = () => <Opened by={() => push('/delete-account')} />
export const Support = () => <Opened by={() => push('/contact-us')} />
export const Missing = () => <Opened by={() => push('/webview', { url: `${build().BASE_URL}/try/gone` })} />
export const Post = () => {
  const [height, setHeight] = useState(100)
  return (
    <View style={{ height }}>
      <WebPageView html={post} onHeight={setHeight} hasProgressBar={false} />
    </View>
  )
}
const post = `<html><meta name="viewport" content="width=device-width"><body><h1>Sleep well</h1>${'<p>Go to bed at the same time every day.</p>'.repeat(12)}
<p id="version"></p><script>velmorApp.callHandler('GetAppVersion').then((it) => { version.textContent = it })</script></body></html>`

export const PaymentTerms = () => <Opened by={() => push('/terms_and_conditions')} />
export const KitNotFound = () => (
  <View style={{ padding: space.m }}>
    <KitNotFoundWidget />
  </View>
)

export const Video = () => {
  const [isShown, setIsShown] = useState(true)
  const [states, setStates] = useState<readonly VideoState[]>([])
  return (
    <View style={{ padding: space.m, gap: space.m }}>
      <IsTabOpenContext value={isShown}>
        <VideoPlayer
          videoId="sleep-well"
          onState={(state) => setStates((before) => [...before, state])}
          borderRadius={radius.m}
        />
      </IsTabOpenContext>
      <Button label={isShown ? 'Open another tab' : 'Come back'} onPress={() => setIsShown(!isShown)} />
      <Text testID="states">{states.join(', ')}</Text>
    </View>
  )
}
