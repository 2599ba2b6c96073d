import { dayText } from '../../core/server_date'
import { accepted, Refusal } from '../load_and_send'
import type { Reply } from '../reply'
import type { Account } from './account'
import type { AccountRepository, ProfileDetails } from './account_repository'

type Wanted = Pick<ProfileDetails, 'firstName' | 'lastName' | 'birthDate'> & { readonly kitCode?: string }

/**
 * Adds one person to the family, or one kit to a person. A try that has ended without an answer may have succeeded all
 * the same, so the next one first looks whether the servers have it.
 */
export class OnePerson {
  #mayBeThere = false

  constructor(private readonly accounts: AccountRepository) {}

  async add(wanted: Wanted, send: () => Promise<Reply<Account | null>>): Promise<Account> {
    const profiles = this.#mayBeThere ? accepted(await this.accounts.getProfiles()) : []
    const added = profiles.find((record) => isThis(record, wanted))
    if (added) return added
    try {
      const reply = await send()
      const record = accepted(reply)
      if (!record) throw new Refusal(reply)
      if (record.profileId === null) throw new Error('The answer does not say who was added')
      return record
    } catch (error) {
      this.#mayBeThere ||= !(error instanceof Refusal)
      throw error
    }
  }
}

function isThis(record: Account, { firstName, lastName, birthDate, kitCode }: Wanted): boolean {
  return (
    record.firstName === firstName?.trim() &&
    record.lastName === lastName?.trim() &&
    (record.birthDate && dayText(record.birthDate)) === (birthDate && dayText(birthDate)) &&
    (kitCode === undefined || record.kitCode === kitCode.trim())
  )
}
