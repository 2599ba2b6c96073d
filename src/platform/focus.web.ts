/**
 * Call this before the focused element moves to another place in the page, such as a button in a sorted list. The
 * browser then removes the focus, and this function restores it.
 */
export function keepFocus(): void {
  const focused = document.activeElement
  requestAnimationFrame(() => focused instanceof HTMLElement && focused.focus())
}
