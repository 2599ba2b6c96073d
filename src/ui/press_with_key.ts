export const pressWithKey = (key: 'Enter' | ' ', press: () => void) => ({
  onKeyDown: (event: { readonly key: string; preventDefault(): void }) => {
    if (event.key !== key) return
    event.preventDefault()
    press()
  },
})
