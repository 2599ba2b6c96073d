import { View, type ViewProps } from 'react-native'

/** Browsers make room for the keyboard by themselves. */
export const KeyboardSpace = (props: ViewProps) => <View {...props} />
