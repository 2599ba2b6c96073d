/**
 * Call this function before the focused element moves within the page, such as a button in a list that is being sorted.
 * The browser then removes the focus, and this function restores it.
 */
export function keepFocus(): void {
  const focused = document.activeElement
  requestAnimationFrame(() => focused instanceof HTMLElement && focused.focus())
}
