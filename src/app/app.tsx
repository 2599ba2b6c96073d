import { StatusBar } from 'expo-status-bar'
import { useEffect } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { AppLoaded, authenticationBloc } from '../authentication/authentication_bloc'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { DialogHost } from '../ui/dialogs/dialog_host'
import { Navigator } from '../ui/navigation/navigator'
import { currentLanguage } from '../ui/texts'
import { listenToAuthentication } from './first_screen_listener'
import { readLaunch } from './launch'
import { listenToLinksAndMessages } from './links_and_messages'
import { listenToSessionEnd } from './session_end_listener'
import { configurePlatform, loadStoredData } from './start_up'

export function App() {
  useEffect(() => {
    const started = start()
    // Android can close and reopen `App` without restarting the JavaScript code. So remove the listeners.
    return () => void started.then((stop) => stop())
  }, [])

  return (
    <SafeAreaProvider>
      <StatusBar style="dark" />
      <DialogHost>
        <Navigator firstRoute="/" onPageShown={reportPage} />
      </DialogHost>
    </SafeAreaProvider>
  )
}

async function start(): Promise<() => void> {
  const launch = readLaunch()
  await loadStoredData()
  const bloc = authenticationBloc()
  const screens = listenToAuthentication(bloc, launch)
  const stopLinksAndMessages = listenToLinksAndMessages(bloc, screens.open)
  const stopSessionEnd = listenToSessionEnd(bloc)
  bloc.add(new AppLoaded({ language: currentLanguage() }))
  void configurePlatform()
  return () => {
    screens.stop()
    stopLinksAndMessages()
    stopSessionEnd()
  }
}

function reportPage(screenName: string | null): void {
  if (screenName !== null) void analyticsRepository.logScreenView(screenName)
}
