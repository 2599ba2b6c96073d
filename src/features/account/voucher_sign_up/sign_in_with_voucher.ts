import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalog'
import { DioVelmorClient } from '../../../api/client'
import { accepted, type FailureReason } from '../../../api/load_and_send'
import { type SignedIn, startMemberSession } from '../../../authentication/member_session'
import type { CarePackage } from '../../../session/care_package'
import type { FormStatus } from '../../../ui/inputs/input'

export interface VoucherFormState {
  readonly status: FormStatus
  readonly errorMessage: FailureReason
  readonly packageData: CarePackageData | null
}

export const emptyVoucherForm: VoucherFormState = { status: 'pure', errorMessage: '', packageData: null }

/** Signs the member in. Resolves to the package of the voucher, or to null if the package is no longer sold. */
export async function signInWithVoucher(
  member: SignedIn,
  packageName: CarePackage | null,
  page: { readonly isClosed: boolean },
): Promise<CarePackageData | null> {
  const client = new DioVelmorClient()
  client.token = member.token
  const packages = accepted(await new CareRepository(client).getCarePackagesPublic())
  await startMemberSession(member, 'own', page)
  return packages.find(({ name }) => name !== null && name === packageName) ?? null
}
