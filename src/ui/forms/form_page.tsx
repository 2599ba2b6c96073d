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
import { Keyboard, Platform, ScrollView, StyleSheet, type TextInput, View } from 'react-native'
import { Form } from '../../platform/form'
import { KeyboardSpace } from '../../platform/keyboard_space'
import { Page } from '../pages/page'
import { pageContent } from '../pages/scroll_content'
import { space } from '../theme'

/** A page with fields: it scrolls, and the field in use is never under the keyboard. */
export function FormPage({ fields, children, ...page }: ComponentProps<typeof Page> & Pick<FormFieldsProps, 'fields'>) {
  return (
    <Page {...page}>
      <FormContent fields={fields}>{children}</FormContent>
    </Page>
  )
}

interface FormContentProps extends FormFieldsProps {
  /** Off while something in it is dragged. */
  readonly scrolls?: boolean
}

/** What such a page has below its bar. */
export function FormContent({ scrolls = true, fields, children }: FormContentProps) {
  // On iOS the ScrollView makes room for the keyboard by itself.
  const Space = Platform.OS === 'ios' ? View : KeyboardSpace
  const ownFields = useFields()
  const order = fields ?? ownFields
  return (
    <Space style={styles.fill}>
      <ScrollView
        ref={order.scroll}
        automaticallyAdjustKeyboardInsets
        keyboardShouldPersistTaps="handled"
        scrollEnabled={scrolls}
        contentContainerStyle={pageContent}
      >
        <FormFields fields={order}>{children}</FormFields>
      </ScrollView>
    </Space>
  )
}

type Place = RefObject<View | null>
type Field = RefObject<TextInput | null>

class FieldOrder {
  private readonly registeredFields = new Set<Field>()
  /** The places of those with which something is wrong. */
  private readonly faults = new Set<Place>()

  /** What scrolls them. */
  readonly scroll = createRef<ScrollView>()

  add(field: Field): () => void {
    this.registeredFields.add(field)
    return () => this.registeredFields.delete(field)
  }

  addFault(place: Place): () => void {
    this.faults.add(place)
    return () => this.faults.delete(place)
  }

  /** Goes on to the field below, or puts the keyboard away after the last. */
  focusAfter(field: Field): void {
    const next = firstOf([...this.registeredFields].filter((other) => isBefore(field, other)))
    if (next) next.current?.focus()
    else Keyboard.dismiss()
  }

  /** Once a form was checked: brings the first field into view with which something is wrong. */
  showFault(): void {
    requestAnimationFrame(() => {
      const page = this.scroll.current
      // Its types leave this out.
      const content = (page as { getInnerViewRef?: () => View | null } | null)?.getInnerViewRef?.()
      const place = firstOf([...this.faults])
      if (content) place?.current?.measureLayout(content, (_, y) => page?.scrollTo({ y: y - space.m }))
    })
  }
}

const noForm = new FieldOrder()
const Fields = createContext(noForm)

/** For a long form, whose faults may be out of sight: give them to its page, and call `showFault` when it was sent. */
export const useFields = (): FieldOrder => useState(() => new FieldOrder())[0]

interface FormFieldsProps {
  readonly fields?: FieldOrder
  readonly children: ReactNode
}

/** The next key of the keyboard walks through the fields within. A form inside another one is a part of it. */
export function FormFields({ fields, children }: FormFieldsProps) {
  const isPart = useContext(Fields) !== noForm
  const ownFields = useFields()
  if (isPart) return children
  return (
    <Fields.Provider value={fields ?? ownFields}>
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

/** Enters the place of a field as long as something is wrong with it. */
export function useFault(place: Place, isWrong: boolean): void {
  const fields = useContext(Fields)
  useEffect(() => (isWrong ? fields.addFault(place) : undefined), [fields, place, isWrong])
}

function firstOf<Somewhere extends Place | Field>(places: Somewhere[]): Somewhere | undefined {
  return places.sort((a, b) => (isBefore(a, b) ? -1 : 1))[0]
}

const FOLLOWING = 4

/** Views on the phone know their place in the tree as those of a browser do; their types don't say so yet. */
function isBefore(field: Place | Field, other: Place | Field): boolean {
  const view = field.current as unknown as Node | null
  const otherView = other.current as unknown as Node | null
  return Boolean(view && otherView && view.compareDocumentPosition(otherView) & FOLLOWING)
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
})
