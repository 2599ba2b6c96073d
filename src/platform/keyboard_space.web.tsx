import { View, type ViewProps } from 'react-native'

/** Browsers make room for the keyboard by themselves. */
export const KeyboardSpace = ({ emptyBottom, ...view }: ViewProps & { readonly emptyBottom?: number }) => (
  <View {...view} />
)

/** They also close it by themselves, and the field gets the focus back afterwards. */
export const putKeyboardAway = (): void => {}
