import { type Infer, int, model, text } from '../fields'

/** Who a name and a password belong to. The server sends a list of them. */
export const login = model({ memberId: int, username: text, fullName: text, shortName: text, token: text })
export type Login = Infer<typeof login>

/** The data of the answer to a confirmed e-mail address. */
export const confirmedEmail = model({ token: text })
export type ConfirmedEmail = Infer<typeof confirmedEmail>
