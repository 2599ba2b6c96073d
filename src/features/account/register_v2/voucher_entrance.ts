import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalogue'
import { DioVelmorClient } from '../../../api/client'
import { accepted, type FailureReason } from '../../../api/load_and_send'
import { type SignedIn, startMemberSession } from '../../../authentication/member_session'
import type { CarePackage } from '../../../session/care_package'
import type { FormStatus } from '../../../ui/inputs/input'

/** What becomes of a form through which somebody with a voucher gets in. */
export interface Entrance {
  readonly status: FormStatus
  readonly errorMessage: FailureReason
  /** What the voucher pays for, as it is on offer; null when it is not. */
  readonly packageData: CarePackageData | null
}

export const closed: Entrance = { status: 'pure', errorMessage: '', packageData: null }

/**
 * Finds the package of the voucher, then signs the member in: whoever is told of a failure is not signed in. Null when
 * the package is not on offer.
 */
export async function enter(
  member: SignedIn,
  packageName: CarePackage | null,
  by: { readonly isClosed: boolean },
): Promise<CarePackageData | null> {
  const client = new DioVelmorClient()
  client.token = member.token
  const packages = accepted(await new CareRepository(client).getCarePackagesPublic())
  await startMemberSession(member, 'own', by)
  return packages.find(({ name }) => name !== null && name === packageName) ?? null
}
