import { View } from 'react-native'
import { build } from '../../src/session/build_settings'
import { KitNotFoundWidget } from '../../src/ui/kit_not_found_widget'
import { push } from '../../src/ui/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

/** The page for trying out what web pages can do inside the app. */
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
export const PaymentTerms = () => <Opened by={() => push('/terms_and_conditions')} />
export const KitNotFound = () => (
  <View style={{ padding: space.m }}>
    <KitNotFoundWidget />
  </View>
)
