/** Browsers take the focus away from what moves to another place in the page. */
export function keepFocus(): void {
  const focused = document.activeElement
  requestAnimationFrame(() => focused instanceof HTMLElement && focused.focus())
}
