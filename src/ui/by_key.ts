/** Browsers press their own buttons and links at these keys; whatever else can be pressed must listen for itself. */
export const byKey = (key: 'Enter' | ' ', press: () => void) => ({
  onKeyDown: (event: { readonly key: string; preventDefault(): void }) => {
    if (event.key !== key) return
    event.preventDefault()
    press()
  },
})
