import {
  type ComponentProps,
  createContext,
  createRef,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useState,
} from 'react'
import { AccessibilityInfo, Keyboard, Platform, ScrollView, StyleSheet, type TextInput, View } from 'react-native'
import { Form } from '../../platform/form'
import { KeyboardSpace } from '../../platform/keyboard_space'
import { Page } from '../pages/page'
import { pageContent } from '../pages/scroll_content'
import { space } from '../theme'

/** The focused field stays visible above the keyboard. */
export function FormPage({ fields, children, ...page }: ComponentProps<typeof Page> & Pick<FormFieldsProps, 'fields'>) {
  return (
    <Page {...page}>
      <FormContent fields={fields}>{children}</FormContent>
    </Page>
  )
}

interface FormContentProps extends FormFieldsProps {
  /** Pass false while the user drags an item, so that the form doesn't scroll. */
  readonly scrolls?: boolean
}

/** Use this instead of `FormPage` if the page needs a different layout. */
export function FormContent({ scrolls = true, fields, children }: FormContentProps) {
  // On iOS, the `ScrollView` itself makes room for the keyboard.
  const Container = Platform.OS === 'ios' ? View : KeyboardSpace
  const ownFields = useFields()
  const fieldOrder = fields ?? ownFields
  return (
    <Container style={styles.fill}>
      <ScrollView
        ref={fieldOrder.scroll}
        automaticallyAdjustKeyboardInsets
        keyboardShouldPersistTaps="handled"
        scrollEnabled={scrolls}
        contentContainerStyle={pageContent}
      >
        <FormFields fields={fieldOrder}>{children}</FormFields>
      </ScrollView>
    </Container>
  )
}

type FieldContainer = RefObject<View | null>
type Field = RefObject<TextInput | null>

class FieldOrder {
  private readonly registeredFields = new Set<Field>()
  /** The texts contain the label and the error message. */
  private readonly errors = new Map<FieldContainer, string>()
  private readonly losses = new Set<object>()

  readonly scroll = createRef<ScrollView>()

  add(field: Field): () => void {
    this.registeredFields.add(field)
    return () => this.registeredFields.delete(field)
  }

  addError(container: FieldContainer, text: string): () => void {
    this.errors.set(container, text)
    return () => this.errors.delete(container)
  }

  /** Call this if a field has lost letters. The user must then confirm the text by submitting the form twice. */
  addLoss(loss: object): () => void {
    this.losses.add(loss)
    return () => this.losses.delete(loss)
  }

  focusAfter(field: Field): void {
    const next = firstOf([...this.registeredFields].filter((other) => isBefore(field, other)))
    if (next) next.current?.focus()
    else Keyboard.dismiss()
  }

  /** Calls `send`, which must mark missing fields, and scrolls to them. */
  submit(send: () => void): void {
    if (this.losses.size === 0) send()
    else Keyboard.dismiss()
    this.losses.clear()
    this.scrollToFirstError()
  }

  /** Screen readers also read the error. Waits for the next frame, because the errors must be rendered first. */
  scrollToFirstError(): void {
    requestAnimationFrame(() => {
      const page = this.scroll.current
      const content = (page as { getInnerViewRef?: () => View | null } | null)?.getInnerViewRef?.()
      const container = firstOf([...this.errors.keys()])
      if (!container) return
      AccessibilityInfo.announceForAccessibility(this.errors.get(container) ?? '')
      if (content) container.current?.measureLayout(content, (_, y) => page?.scrollTo({ y: y - space.m }))
    })
  }
}

const noForm = new FieldOrder()
const Fields = createContext(noForm)

/** Creates the `fields` prop of a `FormPage`. Use it to call `fields.submit`. */
export const useFields = (): FieldOrder => useState(() => new FieldOrder())[0]

/** Returns the fields of the form that contains the component. */
export const useFieldsOfForm = (): FieldOrder => useContext(Fields)

interface FormFieldsProps {
  readonly fields?: FieldOrder
  readonly children: ReactNode
}

/** The "next" key of the keyboard moves to the next field of the form. Nested forms act as one form. */
export function FormFields({ fields, children }: FormFieldsProps) {
  const isNested = useContext(Fields) !== noForm
  const ownFields = useFields()
  if (isNested) return children
  return (
    <Fields.Provider value={fields ?? ownFields}>
      <Form>{children}</Form>
    </Fields.Provider>
  )
}

/** Returns a function that focuses the next field of the form. */
export function useNextField(field: Field, isEditable: boolean): () => void {
  const fields = useContext(Fields)
  useEffect(() => (isEditable ? fields.add(field) : undefined), [fields, field, isEditable])
  return () => fields.focusAfter(field)
}

/** `error` is the text for screen readers. */
export function useFieldError(container: FieldContainer, error: string | null): void {
  const fields = useContext(Fields)
  useEffect(() => (error === null ? undefined : fields.addError(container, error)), [fields, container, error])
}

function firstOf<Item extends FieldContainer | Field>(items: Item[]): Item | undefined {
  return items.sort((a, b) => (isBefore(a, b) ? -1 : 1))[0]
}

const DOCUMENT_POSITION_FOLLOWING = 4

/** React Native views support `compareDocumentPosition`, but their types don't include this method. */
function isBefore(field: FieldContainer | Field, other: FieldContainer | Field): boolean {
  const view = field.current as unknown as Node | null
  const otherView = other.current as unknown as Node | null
  return Boolean(view && otherView && view.compareDocumentPosition(otherView) & DOCUMENT_POSITION_FOLLOWING)
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
})
