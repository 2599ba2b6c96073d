import { type Infer, model, text } from '../fields'

/** What the server must know of a phone to send it push messages. */
export const pushDevice = model({ fcmToken: text, appVersion: text, deviceInfo: text })
export type PushDevice = Infer<typeof pushDevice>
