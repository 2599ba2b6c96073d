import { dayText } from '../../core/server_date'
import { accepted } from '../load_and_send'
import type { Reply } from '../reply'
import { SingleRequest, successfulRecord } from '../single_request'
import type { Account } from './account'
import type { AccountRepository, ProfileDetails } from './account_repository'

type Person = Pick<ProfileDetails, 'firstName' | 'lastName' | 'birthDate'>

export const personRequest = (accounts: AccountRepository, person: Person): SingleRequest<Account> =>
  new SingleRequest(
    'person',
    async () => accepted(await accounts.getProfiles()).map((record) => successfulRecord(record, record.profileId)),
    {
      hasSameContent: (record) => isSamePerson(record, person),
    },
  )

export const kitRequest = (accounts: AccountRepository, kitCode: string): SingleRequest<Account> =>
  new SingleRequest(`kit ${kitCode.trim()}`, async () =>
    accepted(await accounts.getProfiles())
      .filter((record) => record.kitCode === kitCode.trim())
      .map((record) => successfulRecord(record, record.kitCode)),
  )

/** Resolves to the new or changed profile. */
export async function runForProfile(
  request: SingleRequest<Account>,
  send: () => Promise<Reply<Account | null>>,
): Promise<Account> {
  const { result } = await request.run(async () => {
    const record = accepted(await send())
    if (record?.profileId == null) throw new Error('The response contains no profile')
    return successfulRecord(record)
  })
  return result
}

const isSamePerson = (record: Account, { firstName, lastName, birthDate }: Person): boolean =>
  record.firstName === firstName?.trim() &&
  record.lastName === lastName?.trim() &&
  (record.birthDate && dayText(record.birthDate)) === (birthDate && dayText(birthDate))
