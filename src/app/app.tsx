import { StatusBar } from 'expo-status-bar'
import { useEffect } from 'react'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { AppLoaded, authenticationBloc } from '../authentication/authentication_bloc'
import { analyticsService } from '../platform/analytics_service'
import { DialogHost } from '../ui/dialogs/dialog_host'
import { Navigator } from '../ui/navigation/navigator'
import { currentLanguage } from '../ui/texts'
import { followArrivals } from './arrivals'
import { followAuthentication } from './first_screen_listener'
import { readLaunch } from './launch'
import { followSessionEnd } from './session_end_listener'
import { openStores, settlePlatform } from './start_up'

/** The root of all views: the splash first, then the screen that fits who uses the app. */
export function App() {
  useEffect(() => {
    const following = start()
    // Android can close the view and open it anew while the program lives on.
    return () => void following.then((stop) => stop())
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

/** Returns a function that ends what was started. */
async function start(): Promise<() => void> {
  const launch = readLaunch()
  await openStores()
  const bloc = authenticationBloc()
  const screens = followAuthentication(bloc, launch)
  const stopArrivals = followArrivals(bloc, screens.follow)
  const stopTelling = followSessionEnd(bloc)
  bloc.add(new AppLoaded({ language: currentLanguage() }))
  void settlePlatform()
  return () => {
    screens.stop()
    stopArrivals()
    stopTelling()
  }
}

/** Addresses lose what stands behind the "?": it can hold codes. */
function reportPage(screenName: string | null): void {
  if (screenName !== null) void analyticsService.logScreenView(screenName.replace(/[?#].*/, ''))
}
