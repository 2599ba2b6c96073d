import { testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { velmorScanPackage } from '../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../api/menu_scan/velmor_scan_repository'
import { readBody } from '../../api/reply'
import { ScanPaymentBloc, VelmorScanBuyPackageSubmitEvent } from './payment/scan_payment_bloc'

const sandbox = useSandbox()

testSingleRequest('buying a scan package', sandbox, {
  call: '/api/velmor-subscription/package/subscribe',
  lookup: '/api/ai/food-suggest/payment/history',
  start: () => signInAs('member@velmor.example'),
  count: async () => (await new VelmorScanRepository().getVelmorScanHistory()).data.length,
  delayPayment: () => sandbox.changeState({ scanPaymentStatus: 'PENDING' }),
  send: async (taps) => {
    const bloc = new ScanPaymentBloc(readBody(velmorScanPackage)({ id: 61, key: 'scan-10', price: 99 }))
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new VelmorScanBuyPackageSubmitEvent())
    const { paymentStatus, earlierPayment } = await stateAfter(
      bloc,
      new VelmorScanBuyPackageSubmitEvent(),
      (now) => now.paymentStatus !== 'inProgress',
    )
    bloc.close()
    if (earlierPayment) return earlierPayment.outcome
    return paymentStatus === 'success' ? 'done' : paymentStatus === 'unclear' ? 'unclear' : 'refused'
  },
})
