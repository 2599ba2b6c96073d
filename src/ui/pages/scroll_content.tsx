import { type ReactElement, type ReactNode, useState } from 'react'
import { type RefreshControlProps, ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { wait } from '../../core/wait'
import { RefreshControl } from '../../platform/refresh_control'
import { colors, column, space } from '../theme'

interface RefreshOptions {
  /** If true, `onRefresh` is called as soon as the user lets go, not 500 ms later. */
  readonly refreshesAtOnce?: boolean
}

interface ScrollContentProps extends RefreshOptions {
  readonly onRefresh?: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
  readonly children: ReactNode
}

export function ScrollContent({ onRefresh, refreshesAtOnce, style, testID, children }: ScrollContentProps) {
  const refreshControl = useRefreshControl(onRefresh, { refreshesAtOnce })
  return (
    <ScrollView refreshControl={refreshControl} contentContainerStyle={[pageContent, style]} testID={testID}>
      {children}
    </ScrollView>
  )
}

export function useRefreshControl(
  onRefresh: (() => void) | undefined,
  { refreshesAtOnce = false }: RefreshOptions = {},
): ReactElement<RefreshControlProps> | undefined {
  const [isRefreshing, setIsRefreshing] = useState(false)
  if (!onRefresh) return undefined

  async function refresh(): Promise<void> {
    if (refreshesAtOnce) return onRefresh?.()
    setIsRefreshing(true)
    await wait(500)
    setIsRefreshing(false) // the page shows its own spinner during the reload
    onRefresh?.()
  }
  return <RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh()} tintColor={colors.primary} />
}

export const { pageContent } = StyleSheet.create({
  pageContent: { ...column, flexGrow: 1, padding: space.m, paddingBottom: space.xl, gap: space.m },
})
