import axios, { type AxiosResponse } from 'axios'
import i18next from 'i18next'
import { languageOf } from '../../core/language'
import { build } from '../../session/build_settings'
import { reportCrash } from '../../telemetry/error_log'
import { ApiError, messageInBody } from '../api_error'
import { SLOW_TIMEOUT_MS } from '../client'
import { Refusal } from '../load_and_send'
import { loggableFields } from '../loggable_fields'

/** Sends card data to the payment gateway. Never log or rethrow an Axios error here: it contains the card data. */
export async function postToCardVault(path: string, data: unknown, publicKey: string): Promise<unknown> {
  const url = build().CARD_VAULT_URL + path
  let reply: AxiosResponse<unknown>
  try {
    reply = await axios.post(url, data, {
      headers: { 'Content-Type': 'application/json; charset=UTF-8', Authorization: `Basic ${btoa(publicKey)}` },
      timeout: SLOW_TIMEOUT_MS,
      validateStatus: () => true,
    })
  } catch {
    throw new ApiError('connection', 'No response from the card vault')
  }
  const { status, data: body } = reply
  if (status < 200 || status > 299) {
    const error = new ApiError('status', `The card vault returned HTTP ${status}`, status, body)
    // The user sees this message, so remove the technical prefix.
    const message = messageInBody(error)?.replaceAll('Invalid request: invalid_card: ', '')
    const shownMessage = message && inUserLanguage(message)
    throw shownMessage ? new Refusal({ message: shownMessage }) : error
  }
  if (hasBadStatus(body)) {
    reportCrash(`The card vault returned ${loggableFields(body)}`)
  }
  return body
}

/** The payment gateway sends English messages such as "number is invalid". Returns null if there is no translation. */
function inUserLanguage(message: string): string | null {
  if (message.includes('number')) return i18next.t('validation.creditCard.cardInvalid')
  if (message.includes('expiration')) return i18next.t('validation.creditCard.expiredDateYearInvalid')
  return languageOf(i18next.language ?? 'en') === 'en' ? message : null
}

function hasBadStatus(body: unknown): boolean {
  return typeof body === 'object' && body !== null && 'status' in body && (body.status ?? 'success') !== 'success'
}
