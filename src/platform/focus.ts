/** For a button that moves to another place in a list. Phones keep the focus on it by themselves. */
export const keepFocus = (): void => {}
