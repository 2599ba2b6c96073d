import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalogue'
import { DioVelmorClient } from '../../../api/client'
import { type SignedIn, startMemberSession } from '../../../authentication/member_session'
import type { CarePackage } from '../../../session/care_package'
import type { FormStatus } from '../../../ui/inputs/input'

/** What becomes of a form through which somebody with a voucher gets in. */
export interface Entrance {
  readonly status: FormStatus
  /** Why the server has refused; empty when there was no answer. */
  readonly errorMessage: string
  /** What the voucher pays for, as it is on offer; null when it is not. */
  readonly packageData: CarePackageData | null
}

export const closed: Entrance = { status: 'pure', errorMessage: '', packageData: null }

export const refused = (message: string | null): Entrance => ({
  ...closed,
  status: 'submissionFailure',
  errorMessage: message ?? '',
})

/** Finds the package of the voucher, then signs the member in: whoever is told of a failure is not signed in. */
export async function enter(
  member: SignedIn,
  packageName: CarePackage | null,
  by: { readonly isClosed: boolean },
): Promise<Entrance> {
  const client = new DioVelmorClient()
  client.token = member.token
  const packages = await new CareRepository(client).getCarePackagesPublic()
  if (!packages.isSuccess) return refused(packages.message)
  const session = await startMemberSession(member, 'own', by)
  if (!session.isSuccess) return refused(session.message)
  const packageData = packages.data.find(({ name }) => name !== null && name === packageName) ?? null
  return { status: 'submissionSuccess', errorMessage: '', packageData }
}
