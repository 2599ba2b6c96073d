import { DefaultTheme, NavigationContainer } from '@react-navigation/native'
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
  type NativeStackScreenProps,
} from '@react-navigation/native-stack'
import { useCallback, useEffect, useRef, useState } from 'react'
import { onBackPressed } from '../../platform/back_button'
import { LoadingView } from '../pages/load_states'
import { colors } from '../theme'
import {
  canPop,
  forgetClosedPages,
  navigator,
  openEarlyPage,
  type PageParameters,
  pageOf,
  pop,
  type RouteName,
  registerFirstPage,
  type Transition,
  topPage,
} from './navigation'
import { ScreenOnDemand } from './screen_on_demand'

const Stack = createNativeStackNavigator<PageParameters>()

const transitions: Record<Transition, NativeStackNavigationOptions> = {
  standard: {},
  fade: { animation: 'fade' },
  fullScreenDialog: { presentation: 'fullScreenModal', animation: 'slide_from_bottom' },
  slideUp: { animation: 'slide_from_bottom' },
}

const theme = {
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: colors.background, primary: colors.primary },
}

interface NavigatorProps {
  readonly firstRoute: RouteName
  /** Called when a page opens or becomes visible again. */
  readonly onPageShown: (screenName: string | null) => void
}

export function Navigator({ firstRoute, onPageShown }: NavigatorProps) {
  const [firstPage] = useState(() => ({ id: registerFirstPage(firstRoute) }))
  const lastShownPage = useRef<unknown>(undefined)
  const onChange = useCallback(() => {
    const page = topPage()
    if (page && page !== lastShownPage.current) onPageShown(page.screenName)
    lastShownPage.current = page
    forgetClosedPages()
  }, [onPageShown])

  useEffect(
    () =>
      onBackPressed(() => {
        if (!canPop()) return false
        pop()
        return true
      }),
    [],
  )

  return (
    <NavigationContainer
      ref={navigator}
      theme={theme}
      documentTitle={{ enabled: false }}
      onReady={() => {
        onChange()
        openEarlyPage()
      }}
      onStateChange={onChange}
    >
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen
          name="page"
          component={PageView}
          initialParams={firstPage}
          options={({ route }) => transitions[pageOf(route.params.id)?.transition ?? 'standard']}
        />
      </Stack.Navigator>
    </NavigationContainer>
  )
}

function PageView({ route }: NativeStackScreenProps<PageParameters, 'page'>) {
  const [page] = useState(() => pageOf(route.params.id))
  return page ? <ScreenOnDemand load={page.load} values={page.values} /> : <LoadingView />
}
