import '../platform/browser_phone'
import { registerRootComponent } from 'expo'
import { Root } from './root'
import { prepare } from './start_up'

prepare()
registerRootComponent(Root)
