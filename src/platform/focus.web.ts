/** Call this function before an element moves on the page, so that the element keeps the focus. */
export function keepFocus(): void {
  const focused = document.activeElement
  requestAnimationFrame(() => focused instanceof HTMLElement && focused.focus())
}
