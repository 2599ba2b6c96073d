import type { ComponentProps } from 'react'
import { Tappable } from '../../ui/tappable'

/** Area that users can tap instead of the button inside. Screen readers and keyboards only use the button. */
export function TapArea(props: ComponentProps<typeof Tappable>) {
  return <Tappable accessible={false} tabIndex={-1} {...props} />
}
