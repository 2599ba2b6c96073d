/** Does nothing, because phones have a built-in code reader. */
export const prepareCodeReader = (): void => {}
