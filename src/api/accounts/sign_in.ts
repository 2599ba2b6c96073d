import { type Infer, int, model, text } from '../fields'

/** Data of the member after a successful sign-in. */
export const login = model({ memberId: int, username: text, fullName: text, shortName: text, token: text })
export type Login = Infer<typeof login>

export const confirmedEmail = model({ token: text })
export type ConfirmedEmail = Infer<typeof confirmedEmail>
