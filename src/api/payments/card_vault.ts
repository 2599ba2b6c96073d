import axios, { type AxiosResponse } from 'axios'
import { build } from '../../session/build_settings'
import { reportCrash } from '../../telemetry/error_log'
import { ApiError, messageInBody } from '../api_error'
import { harmlessFields } from '../harmless_fields'
import { Refusal } from '../load_and_send'

const TIME_LIMIT = 120_000

/**
 * Calls the payment gateway, which learns nothing of the app and its user. Where it says why it refuses a card, that is
 * a `Refusal`. The request is never logged, and the errors of the HTTP engine, which hold it, don't leave this function.
 */
export async function postToCardVault(path: string, data: unknown, publicKey: string): Promise<unknown> {
  const url = build().CARD_VAULT_URL + path
  let reply: AxiosResponse<unknown>
  try {
    reply = await axios.post(url, data, {
      headers: { 'Content-Type': 'application/json; charset=UTF-8', Authorization: `Basic ${btoa(publicKey)}` },
      timeout: TIME_LIMIT,
      validateStatus: () => true,
    })
  } catch {
    throw new ApiError('connection', 'The card vault does not answer')
  }
  const { status, data: body } = reply
  if (status < 200 || status > 299) {
    const error = new ApiError('status', `The card vault answered with HTTP ${status}`, status, body)
    // The user reads the rest of it.
    const message = messageInBody(error)?.replaceAll('Invalid request: invalid_card: ', '')
    throw message ? new Refusal({ message }) : error
  }
  // A token has no status; whatever has one is news to us.
  if (hasBadStatus(body)) {
    reportCrash(`The card vault answered ${harmlessFields(body)}`)
  }
  return body
}

function hasBadStatus(body: unknown): boolean {
  return typeof body === 'object' && body !== null && 'status' in body && (body.status ?? 'success') !== 'success'
}
