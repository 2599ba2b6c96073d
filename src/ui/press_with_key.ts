/** Lets the user press a view with a key. Browsers support this only for native buttons and links. */
export const pressWithKey = (key: 'Enter' | ' ', press: () => void) => ({
  onKeyDown: (event: { readonly key: string; preventDefault(): void }) => {
    if (event.key !== key) return
    event.preventDefault()
    press()
  },
})
