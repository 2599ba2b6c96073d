import { type Infer, int, model, text } from '../fields'

/** A signed-in member. The server sends a list that contains only this member. */
export const login = model({ memberId: int, username: text, fullName: text, shortName: text, token: text })
export type Login = Infer<typeof login>

/** Reply after the user has confirmed an email address. */
export const confirmedEmail = model({ token: text })
export type ConfirmedEmail = Infer<typeof confirmedEmail>
