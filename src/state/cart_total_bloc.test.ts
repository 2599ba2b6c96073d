import { aWhile, useSandbox } from '../../sandbox/for_tests'
import { signInAs } from '../../sandbox/visitors'
import { AuthenticationLogoutRequested, authenticationBloc } from '../authentication/authentication_bloc'
import { CartTotalBloc } from './cart_total_bloc'

const sandbox = useSandbox()

test('the number on the cart goes with its owner, also without a network', async () => {
  await signInAs('member@velmor.example')
  sandbox.faults({ path: '/', drop: true })
  const bloc = new CartTotalBloc()
  bloc.updateCartTotal(3)
  await aWhile()
  expect(bloc.state.items).toBe(3)
  authenticationBloc().add(new AuthenticationLogoutRequested())
  await aWhile()
  expect(bloc.state.items).toBe(0)
})
