import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Orders = () => <Opened by={openOrders} />
const openOrders = () => push('/marketplace/payment_history')
