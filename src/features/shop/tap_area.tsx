import type { ComponentProps } from 'react'
import { Tappable } from '../../ui/tappable'

/** A large area around a button with the same action. Screen readers and keyboards ignore the area. */
export function TapArea(props: ComponentProps<typeof Tappable>) {
  return <Tappable accessible={false} tabIndex={-1} {...props} />
}
