import { dayText } from '../../core/server_date'
import { accepted } from '../load_and_send'
import type { Reply } from '../reply'
import { type Settled, SingleRequest, successfulRecord } from '../single_request'
import type { Account } from './account'
import type { AccountRepository, ProfileDetails } from './account_repository'

type Person = Pick<ProfileDetails, 'firstName' | 'lastName' | 'birthDate'>

/**
 * If an earlier attempt has added a person, the result is this person, even if the customer has changed the form since
 * then. Use `isSamePerson` to check this.
 */
export const personRequest = (accounts: AccountRepository): SingleRequest<Account> =>
  new SingleRequest('person', async () =>
    accepted(await accounts.getProfiles()).map((record) => successfulRecord(record, record.profileId)),
  )

export const kitRequest = (accounts: AccountRepository, kitCode: string): SingleRequest<Account> =>
  new SingleRequest(
    `kit ${kitCode.trim()}`,
    async () =>
      accepted(await accounts.getProfiles())
        .filter((record) => record.kitCode === kitCode.trim())
        .map((record) => successfulRecord(record, record.kitCode)),
    { isRepeatable: true },
  )

/** Resolves to the new or changed profile. */
export const runForProfile = (
  request: SingleRequest<Account>,
  send: () => Promise<Reply<Account | null>>,
): Promise<Settled<Account>> =>
  request.run(async () => {
    const record = accepted(await send())
    if (record?.profileId == null) throw new Error('The response contains no profile')
    return successfulRecord(record)
  })

export const isSamePerson = (record: Account, { firstName, lastName, birthDate }: Person): boolean =>
  record.firstName === firstName?.trim() &&
  record.lastName === lastName?.trim() &&
  (record.birthDate && dayText(record.birthDate)) === (birthDate && dayText(birthDate))
