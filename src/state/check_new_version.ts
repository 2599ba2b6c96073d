import { initLogger } from '../core/console_log'
import { wait } from '../core/wait'
import { storeUpdate } from '../platform/store_update'
import { AppConfig } from '../session/build_settings'

const log = initLogger('CheckVersion')

/** Updates the app from the store while the user continues to use it. */
export class CheckNewVersion {
  private isUpdating = false

  async showDialogIfNewVersion(): Promise<void> {
    if (this.isUpdating || !AppConfig.isProduction) return
    await wait(5000)
    try {
      const isAvailable = await storeUpdate.isAvailable()
      // Another call may have started the update in the meantime.
      if (!isAvailable || this.isUpdating) return
      this.isUpdating = true
      log.info('Update available on in-app update')
      await storeUpdate.start()
    } catch (error) {
      log.warning(`No update: ${error}`)
    }
  }
}

export const checkNewVersion = new CheckNewVersion()
