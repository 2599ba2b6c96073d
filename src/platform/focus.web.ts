/**
 * Keeps the focus on an element that is about to move within the page, such as a button in a list that is being sorted.
 * Call this function before the element moves. Otherwise, the browser removes the focus.
 */
export function keepFocus(): void {
  const focused = document.activeElement
  requestAnimationFrame(() => focused instanceof HTMLElement && focused.focus())
}
