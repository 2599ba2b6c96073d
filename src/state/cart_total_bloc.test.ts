import { untilIdle, useSandbox } from '../../sandbox/test_helpers'
import { signInAs } from '../../sandbox/test_users'
import { MarketplaceRepository } from '../api/shop/marketplace_repository'
import {
  AuthenticationLogoutRequested,
  AuthenticationStatusChanged,
  authenticationBloc,
} from '../authentication/authentication_bloc'
import { userRepository } from '../session/user_repository'
import { CartTotalBloc } from './cart_total_bloc'

const sandbox = useSandbox()

test('resets the number when the user signs out, even without a connection', async () => {
  await signInAs('member@velmor.example')
  sandbox.addFaults({ path: '/', drop: true })
  const bloc = new CartTotalBloc()
  bloc.updateCartTotal(3)
  await untilIdle()
  expect(bloc.state.items).toBe(3)
  authenticationBloc().add(new AuthenticationLogoutRequested())
  await untilIdle()
  expect(bloc.state.items).toBe(0)
})

test('shows the number for the current profile', async () => {
  await signInAs('member@velmor.example')
  await new MarketplaceRepository().deepLinkUpdateCart([{ productId: 3, quantity: 1 }])
  const bloc = new CartTotalBloc()
  const itemsOf = async (profileId: number) => {
    await userRepository.update({ profileId })
    authenticationBloc().add(new AuthenticationStatusChanged({ status: 'authenticated' }))
    await untilIdle()
    return bloc.state.items
  }
  expect([await itemsOf(2001), await itemsOf(2002), await itemsOf(2001)]).toEqual([1, 0, 1])
})

test('ignores a response to a request from before an update', async () => {
  await signInAs('member@velmor.example')
  const release = sandbox.hold('/api/marketplace/cart/getCartTotalItems')
  const bloc = new CartTotalBloc()
  await untilIdle()
  bloc.updateCartTotal(3)
  release()
  await untilIdle()
  expect(bloc.state.items).toBe(3)
})
