import {
  type ComponentProps,
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useState,
} from 'react'
import { Keyboard, Platform, ScrollView, StyleSheet, type TextInput, View } from 'react-native'
import { Form } from '../../platform/form'
import { KeyboardSpace } from '../../platform/keyboard_space'
import { Page } from '../pages/page'
import { pageContent } from '../pages/scroll_content'

/** A page with fields: it scrolls, and the field in use is never under the keyboard. */
export function FormPage({ children, ...page }: ComponentProps<typeof Page>) {
  // On iOS the ScrollView makes room for the keyboard by itself.
  const Space = Platform.OS === 'ios' ? View : KeyboardSpace
  return (
    <Page {...page}>
      <Space style={styles.fill}>
        <ScrollView
          automaticallyAdjustKeyboardInsets
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={pageContent}
        >
          <FormFields>{children}</FormFields>
        </ScrollView>
      </Space>
    </Page>
  )
}

type Field = RefObject<TextInput | null>

class FieldOrder {
  readonly #fields = new Set<Field>()

  add(field: Field): () => void {
    this.#fields.add(field)
    return () => this.#fields.delete(field)
  }

  /** Goes on to the field below, or puts the keyboard away after the last. */
  focusAfter(field: Field): void {
    const following = [...this.#fields]
      .filter((other) => isBefore(field, other))
      .sort((a, b) => (isBefore(a, b) ? -1 : 1))
    if (following[0]) following[0].current?.focus()
    else Keyboard.dismiss()
  }
}

const noForm = new FieldOrder()
const Fields = createContext(noForm)

/** The next key of the keyboard walks through the fields within. A form inside another one is a part of it. */
export function FormFields({ children }: { readonly children: ReactNode }) {
  const isPart = useContext(Fields) !== noForm
  const [fields] = useState(() => new FieldOrder())
  if (isPart) return children
  return (
    <Fields.Provider value={fields}>
      <Form>{children}</Form>
    </Fields.Provider>
  )
}

/** Enters a field into its form, unless nothing can be typed there; answers what the next key does. */
export function useNextField(field: Field, isOpen: boolean): () => void {
  const fields = useContext(Fields)
  useEffect(() => (isOpen ? fields.add(field) : undefined), [fields, field, isOpen])
  return () => fields.focusAfter(field)
}

const FOLLOWING = 4

/** Views on the phone know their place in the tree as those of a browser do; their types don't say so yet. */
function isBefore(field: Field, other: Field): boolean {
  const view = field.current as unknown as Node | null
  const otherView = other.current as unknown as Node | null
  return Boolean(view && otherView && view.compareDocumentPosition(otherView) & FOLLOWING)
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
})
