import { phone } from './phone'

export function onBackPressed(handler: () => boolean): () => void {
  phone.backHandlers = [...phone.backHandlers, handler]
  return () => {
    phone.backHandlers = phone.backHandlers.filter((other) => other !== handler)
  }
}
