import { initLogger } from '../core/console_log'
import { wait } from '../core/wait'
import { isInternetReachable } from '../platform/network'
import { showNoInternetConnectionDialog } from './dialogs/confirmations'

const log = initLogger('checkConnection')

export async function checkConnection(): Promise<void> {
  await wait(1000)
  if (await isInternetReachable()) return
  log.info('No Internet Connection!!!')
  await showNoInternetConnectionDialog()
}
