import type { RefObject } from 'react'
import type { View } from 'react-native'

/** Only needed in browsers. See `announced_as_disabled.web.ts`. */
export const useAnnouncedAsDisabled = (_view: RefObject<View | null>, _hint: string | undefined): void => {}
