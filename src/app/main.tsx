import '../platform/browser_phone'
import { registerRootComponent } from 'expo'
import { App } from './app'
import { prepare } from './start_up'

prepare()
registerRootComponent(App)
