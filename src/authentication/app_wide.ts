import { AuthenticationBloc } from './authentication_bloc'

let bloc: AuthenticationBloc | undefined

/** The one controller that knows who uses the app; every screen shares it. */
export function authenticationBloc(): AuthenticationBloc {
  bloc ??= new AuthenticationBloc()
  return bloc
}
