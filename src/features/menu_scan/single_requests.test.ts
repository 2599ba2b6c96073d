import { outcomeOf, testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { velmorScanPackage } from '../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../api/menu_scan/velmor_scan_repository'
import { readBody } from '../../api/reply'
import { BoughtAgain, ScanPaymentBloc, VelmorScanBuyPackageSubmitEvent } from './payment/scan_payment_bloc'

const sandbox = useSandbox()

testSingleRequest('buying a scan package', sandbox, {
  call: '/api/velmor-subscription/package/subscribe',
  lookup: '/api/ai/food-suggest/payment/history',
  isPayment: true,
  start: () => signInAs('member@velmor.example'),
  count: async () => (await new VelmorScanRepository().getVelmorScanHistory()).data.length,
  delayPayment: () => sandbox.changeState({ scanPaymentStatus: 'PENDING' }),
  send: async (taps, isAgreed) => {
    const bloc = new ScanPaymentBloc(readBody(velmorScanPackage)({ id: 61, key: 'scan-10', price: 99 }))
    const event = isAgreed ? new BoughtAgain({ isAgreed }) : new VelmorScanBuyPackageSubmitEvent()
    for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
    const state = await stateAfter(bloc, event, (now) => now.paymentStatus !== 'inProgress')
    bloc.close()
    if (state.unconfirmed) return outcomeOf(state.unconfirmed)
    return state.paymentStatus === 'success' ? 'done' : 'refused'
  },
})
