import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalog'
import type { CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'

export class CareSelectPackageLoaded extends EventOf<CareSelectPackageBloc> {}

export type CareSelectPackageState = LoadState & {
  readonly packages: readonly CarePackageData[]
  /** Offer for a pre-consultation. Null if the user can't buy one. */
  readonly consultPackage: CarePreConsultPackageData | null
}

export class CareSelectPackageBloc extends Bloc<CareSelectPackageState> {
  constructor(private readonly care = new CareRepository()) {
    super({ ...initialLoadState, packages: [], consultPackage: null })
    this.on(CareSelectPackageLoaded, this.onPageLoaded, 'restartable')
  }

  private onPageLoaded(_: CareSelectPackageLoaded, emit: Emit<CareSelectPackageState>) {
    // Guests cannot load the offers.
    if (userRepository.token === null) return emit({ status: 'failure' })
    return load(emit, async () => {
      const [reply, consultPackage] = await Promise.all([
        this.care.getCarePackages(userRepository.profileId),
        this.findConsultation().catch((error) => {
          void logError(error)
          return null
        }),
      ])
      // Hide the package for health problems, because the app would show it as a second "Silver" package.
      const packages = accepted(reply).filter(({ name }) => name !== 'healthProblems')
      return { packages, consultPackage }
    })
  }

  private async findConsultation(): Promise<CarePreConsultPackageData | null> {
    const { profileId, carePackage, kitId } = userRepository
    if (profileId === null || carePackage !== null) return null
    const { data } = await this.care.getPreConsultPaymentStatus(profileId)
    if (data.status) return null
    const offers = accepted(await this.care.getPreConsultPackages())
    const offer = offers.find(({ isVelmorDNAMember }) => isVelmorDNAMember === (kitId !== null))
    if (offer?.packageKey === null) throw new Error('The consultation has no key')
    return offer ?? null
  }
}
