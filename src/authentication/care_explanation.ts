import { CareExplanationRepository } from '../api/care/explanation_repository'
import { initLogger } from '../core/console_log'
import { AppConfig } from '../session/build_settings'
import { sharedPrefs } from '../session/shared_prefs'

const log = initLogger('care_explanation')

/** Loads the length of a Care cycle and the texts about Care, and stores them on the device. */
export async function getCareExplanation(care = new CareExplanationRepository()): Promise<void> {
  if (!AppConfig.isCare) return
  try {
    const { isSuccess, data } = await care.getCareExplanation()
    if (!isSuccess || !data) throw new Error('getCareExplanation fail')
    const { title, description } = data.explanation?.cycle ?? {}
    const { en, th, hk } = data.explanation?.payment ?? {}
    await sharedPrefs.update({
      cycle: data.cycle,
      titleEN: title?.en ?? null,
      titleTH: title?.th ?? null,
      titleHK: title?.hk ?? null,
      descriptionEN: description?.en ?? null,
      descriptionTH: description?.th ?? null,
      descriptionHK: description?.hk ?? null,
      paymentDetailENFirst: en?.first ?? null,
      paymentDetailENSecond: en?.second ?? null,
      paymentDetailTHFirst: th?.first ?? null,
      paymentDetailTHSecond: th?.second ?? null,
      paymentDetailHKFirst: hk?.first ?? null,
      paymentDetailHKSecond: hk?.second ?? null,
    })
  } catch (error) {
    log.error(`The texts about Care could not be loaded: ${error}`)
  }
}
