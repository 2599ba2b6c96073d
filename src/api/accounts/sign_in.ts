import { type Infer, int, model, text } from '../fields'

/** A member whose username and password are correct. The server returns a list that only contains this member. */
export const login = model({ memberId: int, username: text, fullName: text, shortName: text, token: text })
export type Login = Infer<typeof login>

/** Reply after the user has confirmed an email address. `token` is the access token of the user's account. */
export const confirmedEmail = model({ token: text })
export type ConfirmedEmail = Infer<typeof confirmedEmail>
