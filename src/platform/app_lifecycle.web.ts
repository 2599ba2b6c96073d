import { phone } from './phone'

export const onAppResumed = (listener: () => void): (() => void) => phone.on('resumed', listener)
