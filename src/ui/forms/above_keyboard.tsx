import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { KeyboardSpace } from '../../platform/keyboard_space'

/** Keeps the bottom bar of a page visible above the keyboard. */
export function AboveKeyboard({ children }: { readonly children: ReactNode }) {
  const { bottom } = useSafeAreaInsets()
  return (
    <KeyboardSpace emptyBottom={bottom} style={styles.page}>
      {children}
    </KeyboardSpace>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
