/*
 * Exchanges card details for a random token and answers questions about payment settings and saved
 * cards. A token request passes the key check, the format check, the checksum and the expiry date
 * in this order, and the first failure ends it. The token is then stored in `cards.tokensById`
 * with a short description of the card, which leaves out the full number.
 */
import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { VaultCard } from '../data/cards'
import { bodyOf, httpError, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { cards } from '../world/card_tokens'
import { mainProfileOf } from '../world/profiles'

/** Card numbers for tests. Enter any name, any three-digit security code, and any expiry date in the future. */
export const testCards = {
  visa: '4242424242424242',
  mastercard: '5555555555554444',
  jcb: '3530111333300000',
  /** The payment gateway rejects this card. */
  invalidChecksum: '4242424242424241',
  /** The payment gateway accepts this card, but the bank declines the payment. */
  declined: '4000000000000002',
}

/** The app must send one of these keys to the payment gateway. */
const publicKeys = { menuScans: 'pkey_of_menu_scans', otherPayments: 'pkey_of_the_sandbox' }

/**
 * The pattern needs ^ and $, because a regular expression otherwise also accepts text that merely
 * contains a match. The values stay strings, so leading zeros survive.
 */
const digits = (pattern: RegExp) => v.pipe(v.string(), v.regex(pattern))
/**
 * Strict objects refuse unknown fields, so a misspelt or additional field fails instead of being
 * ignored.
 */
const tokenRequest = v.strictObject({
  card: v.strictObject({
    name: v.pipe(v.string(), v.trim(), v.nonEmpty()),
    number: digits(/^\d{13,16}$/),
    expiration_month: digits(/^\d{1,2}$/),
    expiration_year: digits(/^(\d{2}|\d{4})$/),
    security_code: digits(/^\d{3}$/),
  }),
})
const packageRequest = v.object({ packageKey: v.string() })

/** Simulates two servers: the payment gateway (all paths that start with "/vault") and the company's server. */
export const calls = new Hono()
  .post('/vault/tokens', async (c) => {
    checkKey(c)
    const { card } = await bodyOf(c, tokenRequest)
    const expirationMonth = Number(card.expiration_month)
    // Accepts both forms of the year: "35" and "2035" give 2035.
    const expirationYear = 2000 + (Number(card.expiration_year) % 100)
    if (!hasValidChecksum(card.number)) throw invalidCard('number is invalid')
    // Months in `Date` count from zero, so month 12 of 2035 gives 1 January 2036. A card therefore
    // stays valid until the end of its printed month.
    if (new Date(expirationYear, expirationMonth) <= new Date()) {
      throw invalidCard('expiration date cannot be in the past')
    }
    const stored = { name: card.name, brand: brandOf(card.number), lastDigits: card.number.slice(-4) }
    const id = `tokn_${randomUUID().replaceAll('-', '')}`
    // The declined test card gets a token like any other card. The flag records that the refusal
    // belongs to the later charge.
    cards.tokensById.set(id, {
      card: { ...stored, expirationMonth, expirationYear },
      isRefusedAtCharge: card.number === testCards.declined,
      isUsed: false,
    })
    // The gateway's reply is plain JSON, without the `success` wrapper that the company's calls
    // use.
    return c.json({
      object: 'token',
      id,
      livemode: false,
      location: `/tokens/${id}`,
      charge_status: 'unknown',
      created_at: new Date().toISOString(),
      used: false,
      card: cardRecord(card, stored, expirationMonth, expirationYear),
    })
  })
  .post('/api/velmor-subscription/payment/public-config', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ ...packageRequest.entries, paymentMethod: v.literal('CREDIT_CARD') }))
    return success(c, {
      paymentAccountKey: 'menu-scan',
      companyName: 'Velmor Scan Co., Ltd.',
      omisePublicKey: publicKeys.menuScans,
    })
  })
  .post('/api/velmor-subscription/payment/omise/get-default-card', async (c) => {
    const member = memberOf(c)
    await bodyOf(c, packageRequest)
    const saved = cards.defaultCardByMember.get(member.memberId)
    // Having no saved card is a normal result, not an error.
    if (!saved) return success(c, null)
    const { firstName, lastName } = mainProfileOf(member)
    const owner = { email: member.email, fullName: `${firstName} ${lastName}`, country: 'TH' }
    const dates = { createdAt: '2024-06-01T03:00:00.000Z', updatedAt: '2024-06-01T03:00:00.000Z' }
    // All saved cards get this fixed expiry date. It is spread after `saved`, so it would win over
    // fields of the same name.
    const expiry = { expirationMonth: 12, expirationYear: 2035 }
    return success(c, { id: member.memberId, ...saved, ...expiry, ...owner, ...dates })
  })

/**
 * Builds the card part of the token reply. Brand and last digits come from the stored description,
 * so both agree, and the full number is used just for its first six digits.
 */
function cardRecord(
  { number, name }: v.InferOutput<typeof tokenRequest>['card'],
  { brand, lastDigits }: Pick<VaultCard, 'brand' | 'lastDigits'>,
  expirationMonth: number,
  expirationYear: number,
) {
  const id = `card_${randomUUID().replaceAll('-', '')}`
  return {
    object: 'card',
    id,
    livemode: false,
    location: `/cards/${id}`,
    deleted: false,
    created_at: new Date().toISOString(),
    street1: null,
    street2: null,
    city: null,
    state: null,
    postal_code: null,
    country: 'th',
    phone_number: null,
    financing: 'credit',
    bank: 'Bank of the Sandbox',
    first_digits: number.slice(0, 6),
    last_digits: lastDigits,
    brand,
    expiration_month: expirationMonth,
    expiration_year: expirationYear,
    fingerprint: randomUUID(),
    name,
    security_code_check: true,
  }
}

function checkKey(c: Context): void {
  // The header must contain the key alone in Base64, with no colon or password after it. Either
  // key is accepted, and a missing header matches neither.
  const keys = Object.values(publicKeys).map((key) => `Basic ${Buffer.from(key).toString('base64')}`)
  if (keys.includes(c.req.header('authorization') ?? '')) return
  throw httpError(401, { object: 'error', code: 'authentication_failure', message: 'authentication failed' })
}

function invalidCard(message: string) {
  return httpError(400, { object: 'error', code: 'invalid_card', message })
}

/** Checks the card number with the Luhn algorithm. */
function hasValidChecksum(number: string): boolean {
  // Counts from the right and doubles each second digit. For 4242424242424242 the fours become 8,
  // so eight pairs of 2 + 8 give 80, which is valid. With 1 as the last digit the sum is 79, which
  // is not.
  const sum = [...number].reverse().reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 === 1 ? 2 : 1)
    // Subtracting 9 equals adding the two digits of the product: 5 doubled is 10, which counts as
    // 1.
    return total + (value > 9 ? value - 9 : value)
  }, 0)
  return sum % 10 === 0
}

function brandOf(number: string): string {
  if (number.startsWith('4')) return 'Visa'
  // Numbers that start with 5 or with 22 to 27 count as MasterCard. Whatever is left counts as
  // JCB, so a test card of another brand needs a new case here.
  return /^(5|2[2-7])/.test(number) ? 'MasterCard' : 'JCB'
}
