import { ApiError } from '../../api/api_error'
import { accepted, type FailureReason, load, named, Refusal, reasonOf } from '../../api/load_and_send'
import type { ScanDish } from '../../api/menu_scan/scan_dish'
import type { VelmorScanCurrentPackage, VelmorScanHistory, VelmorScanPackage } from '../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../api/menu_scan/velmor_scan_repository'
import type { ApiStatus } from '../../api/reply'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { countDown, wait, withinTime } from '../../core/wait'
import type { LocalFile } from '../../platform/file_upload'
import { userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'

/** How many scans are left? */
export class FetchEvent extends EventOf<VelmorScanBloc> {}
export class SetImageEvent extends EventOf<
  VelmorScanBloc,
  { croppedImage: LocalFile; selectedLanguage?: ScanLanguage }
> {}
export class UploadImageEvent extends EventOf<VelmorScanBloc> {}
/** The member does not want to wait until the photo is sent. */
export class UploadGivenUp extends EventOf<VelmorScanBloc> {}
/** Waits for the dishes of the job with this ID, by default the current one. Also resumes after a lost connection. */
export class GetScanResultEvent extends EventOf<VelmorScanBloc, { id?: number | null }> {}
/** The same photo is to be read for somebody else, who uses the app by now. */
export class SwitchProfileEvent extends EventOf<VelmorScanBloc> {}
/** Nobody waits for the dishes any more. */
export class SetProcessInitial extends EventOf<VelmorScanBloc> {}
export class GetVelmorScanPackages extends EventOf<VelmorScanBloc> {}
export class SelectedScanPlanEvent extends EventOf<VelmorScanBloc, { package: VelmorScanPackage }> {}
export class GetVelmorScanHistory extends EventOf<VelmorScanBloc> {}

/**
 * `limitExceeded`: the servers have too much to do. Where no answer came, the scans that are left tell what became of
 * the photo: `notSent`, it never arrived; `spent`, it did, and has cost a scan; `unclear`, they can't be asked either.
 * `givenUp`: the member has stopped waiting, and it may have arrived all the same.
 */
export type UploadImageStatus = ApiStatus | 'limitExceeded' | 'notSent' | 'spent' | 'unclear' | 'givenUp'

/** `unfinished`: it can go on where it is; `limitReached`: whoever uses the app by now has no scans. */
export type ProcessStatus = ApiStatus | 'EmptyMenu' | 'unfinished' | 'limitReached'

/** The languages into which a menu can be translated. */
export type ScanLanguage = 'en' | 'th'

export type VelmorScanState = {
  /** Of the scans that are left. */
  readonly status: ApiStatus
  readonly creditBalance: number
  readonly currentPackage: VelmorScanCurrentPackage | null
  /** The app's language if menus can be translated into it, otherwise English. */
  readonly selectedLanguage: ScanLanguage
  /** What lay in the window of the camera. */
  readonly croppedImage: LocalFile | null
  readonly uploadStatus: UploadImageStatus
  /** Of the job that reads the photo. */
  readonly id: number | null
  readonly processStatus: ProcessStatus
  /** Nobody knows how far a job is: this only shows that it goes on. */
  readonly percent: number
  readonly menus: readonly ScanDish[]
  readonly packagesStatus: ApiStatus
  readonly packages: readonly VelmorScanPackage[]
  readonly selectedPackage: VelmorScanPackage | null
  readonly historyStatus: ApiStatus
  readonly history: readonly VelmorScanHistory[]
  /** Why the servers refuse. */
  readonly errorMessage: string | null
}

/** A job is asked for once a second. It is given up after so many answers, or so many failures in a row. */
const MOST_ASKS = 180
const MOST_FAILURES = 5
/** In milliseconds. Where the signal is weak, the next question may get through. */
const PATIENCE = 10_000

/** From the photo of a menu to its dishes, and the packages that pay for it. All pages of the scan share one. */
export class VelmorScanBloc extends Bloc<VelmorScanState> {
  /** Counts the waits for dishes: only the newest is heard. */
  private latestRun = 0
  private stopProgress = () => {}
  private sending: AbortController | null = null

  constructor(private readonly scans = new VelmorScanRepository()) {
    super({
      status: 'initial',
      creditBalance: 0,
      currentPackage: null,
      selectedLanguage: 'th',
      croppedImage: null,
      uploadStatus: 'initial',
      id: null,
      processStatus: 'initial',
      percent: 0,
      menus: [],
      packagesStatus: 'initial',
      packages: [],
      selectedPackage: null,
      historyStatus: 'initial',
      history: [],
      errorMessage: '',
    })
    this.onClose(() => this.stopProgress())
    this.on(FetchEvent, (_, emit) => load(emit, () => this.loadScansLeft()), 'restartable')
    this.on(SetImageEvent, ({ croppedImage, selectedLanguage = this.state.selectedLanguage }, emit) =>
      emit({ croppedImage, selectedLanguage, uploadStatus: 'initial', id: null }),
    )
    this.on(UploadImageEvent, this.onUploadImage, 'droppable')
    this.on(UploadGivenUp, this.onUploadGivenUp)
    this.on(GetScanResultEvent, ({ id }, emit) => this.analyse(emit, { id: id ?? this.state.id }))
    this.on(SwitchProfileEvent, (_, emit) => this.analyse(emit, { uploadStatus: 'initial', id: null }))
    this.on(SetProcessInitial, this.onSetProcessInitial)
    this.on(GetVelmorScanPackages, this.onGetVelmorScanPackages, 'restartable')
    this.on(SelectedScanPlanEvent, (event, emit) => emit({ selectedPackage: event.package }))
    this.on(GetVelmorScanHistory, this.onGetVelmorScanHistory, 'restartable')
  }

  private async onUploadImage(_: UploadImageEvent, emit: Emit<VelmorScanState>) {
    const sending = new AbortController()
    this.sending = sending
    const { signal } = sending
    const givenUp = new Promise((resolve) => signal.addEventListener('abort', resolve))
    await Promise.race([this.upload((changes) => signal.aborted || emit(changes), signal), givenUp])
  }

  private onUploadGivenUp(_: UploadGivenUp, emit: Emit<VelmorScanState>) {
    this.sending?.abort()
    if (this.state.uploadStatus === 'inProgress') emit({ uploadStatus: 'givenUp' })
  }

  private onSetProcessInitial(_: SetProcessInitial, emit: Emit<VelmorScanState>) {
    this.latestRun += 1
    this.stopProgress()
    emit({ processStatus: 'initial' })
  }

  private onGetVelmorScanPackages(_: GetVelmorScanPackages, emit: Emit<VelmorScanState>) {
    return load(named('packagesStatus', emit), async () => {
      emit({ selectedPackage: null })
      const packages = accepted(await this.scans.getPackages())
      // The member can choose from the old list while the new one loads.
      const chosen = packages.find(({ id }) => id === this.state.selectedPackage?.id)
      const recommended = packages.find((one) => one.packageDetail?.isRecommend)
      return { packages, selectedPackage: chosen ?? recommended ?? null }
    })
  }

  private onGetVelmorScanHistory(_: GetVelmorScanHistory, emit: Emit<VelmorScanState>) {
    return load(named('historyStatus', emit), async () => ({
      history: accepted(await this.scans.getVelmorScanHistory()),
    }))
  }

  private async loadScansLeft(): Promise<
    Pick<VelmorScanState, 'creditBalance' | 'currentPackage' | 'selectedLanguage'>
  > {
    const [credit, current] = await Promise.all([this.scans.getCreditBalance(), this.scans.getCurrentPackage()])
    const creditBalance = accepted(credit)?.balance
    if (creditBalance == null) throw new Error('nobody knows how many scans are left')
    return {
      creditBalance,
      currentPackage: current.code === 'NO_PACKAGE' ? null : accepted(current),
      selectedLanguage: userRepository.locale === 'th' ? 'th' : 'en',
    }
  }

  /** Sends the photo. Answers the job that reads it; null where there is none, and `uploadStatus` says why. */
  private async upload(emit: Emit<VelmorScanState>, signal?: AbortSignal): Promise<number | null> {
    const { croppedImage, uploadStatus } = this.state
    emit({ uploadStatus: 'inProgress', errorMessage: '' })
    if (uploadStatus === 'unclear' || uploadStatus === 'givenUp') {
      const truth = await this.findLostPhoto(emit)
      if (truth !== 'notSent') return failedWith(truth)
    }
    try {
      if (!croppedImage) throw new Error('there is no photo')
      const id = accepted(await this.scans.velmorScanProcess(croppedImage, signal))?.id ?? 0
      emit({ uploadStatus: 'success', id })
      return id
    } catch (error) {
      void logError(error)
      if (error instanceof ApiError) return failedWith(await this.findLostPhoto(emit))
      const isTooMuch = error instanceof Refusal && error.code === 'RATE_LIMIT_EXCEEDED'
      return failedWith(isTooMuch ? 'limitExceeded' : 'failure', reasonOf(error))
    }

    function failedWith(status: UploadImageStatus, errorMessage: FailureReason = ''): null {
      emit({ uploadStatus: status, errorMessage })
      return null
    }
  }

  /** The answer to a photo is lost: has it cost a scan? */
  private async findLostPhoto(emit: Emit<VelmorScanState>): Promise<'notSent' | 'spent' | 'unclear'> {
    const { creditBalance } = this.state
    await wait(1000)
    try {
      const now = await withinTime(PATIENCE, this.loadScansLeft())
      emit(now)
      return now.creditBalance < creditBalance ? 'spent' : 'notSent'
    } catch (error) {
      void logError(error)
      return 'unclear'
    }
  }

  private async analyse(emitAlways: Emit<VelmorScanState>, fresh: Partial<VelmorScanState> = {}): Promise<void> {
    this.latestRun += 1
    const run = this.latestRun
    const isWanted = () => run === this.latestRun && !this.isClosed
    const emit: Emit<VelmorScanState> = (changes) => isWanted() && emitAlways(changes)
    emit({ ...fresh, processStatus: 'inProgress', percent: 0, errorMessage: '' })
    this.showProgress(emit)
    try {
      const outcome = await this.findDishes(emit, isWanted)
      if (isWanted()) this.stopProgress()
      emit(outcome)
    } catch (error) {
      void logError(error)
      if (isWanted()) this.stopProgress()
      emit({ processStatus: 'unfinished' })
    }
  }

  private async findDishes(emit: Emit<VelmorScanState>, isWanted: () => boolean): Promise<Partial<VelmorScanState>> {
    const id = this.state.id ?? (await this.uploadForSomebodyElse(emit))
    if (typeof id !== 'number') return { processStatus: id }
    const menus = await this.followJob(id, isWanted)
    if (!menus) return { processStatus: 'failure' }
    if (!menus.some(({ isFood }) => isFood)) return { processStatus: 'EmptyMenu' }
    return { processStatus: 'success', percent: 100, menus }
  }

  private async uploadForSomebodyElse(emit: Emit<VelmorScanState>): Promise<number | ProcessStatus> {
    if (this.state.uploadStatus !== 'unclear') {
      emit({ uploadStatus: 'notSent' })
      emit({ ...(await this.loadScansLeft()), status: 'success' })
      if (!canScan(this.state)) return 'limitReached'
    }
    const id = await this.upload(emit)
    const { uploadStatus } = this.state
    return id ?? (uploadStatus === 'failure' || uploadStatus === 'limitExceeded' ? 'failure' : 'unfinished')
  }

  /** The dishes that the job has found; null when it has failed. */
  private async followJob(jobId: number, isWanted: () => boolean): Promise<readonly ScanDish[] | null> {
    let failures = 0
    for (let ask = 0; ask < MOST_ASKS && isWanted(); ask += 1) {
      await wait(1000)
      try {
        const job = accepted(await withinTime(PATIENCE, this.scans.getScanResult(jobId)))
        if (job?.status === 'COMPLETED') return job.result
        // Only a job that is still at it may have some dishes already.
        if (job?.status === 'FAILED' || (job?.status !== 'QUEUED' && job?.result.length)) return null
        failures = 0
      } catch (error) {
        failures += 1
        if (failures === MOST_FAILURES) throw error
      }
    }
    throw new Error('the job does not end')
  }

  /** It takes from 10 to 29 seconds, and never comes to the end by itself. */
  private showProgress(emit: Emit<VelmorScanState>): void {
    this.stopProgress()
    const seconds = Math.max(10, Math.floor(Math.random() * 30))
    this.stopProgress = countDown(seconds, (left) => left > 0 && emit({ percent: ((seconds - left) / seconds) * 100 }))
  }
}

/** How many scans can be used. An expired package can still hold some, but they are of no use. */
export function usableScans({ currentPackage, creditBalance }: VelmorScanState): number | 'expired' {
  if (currentPackage?.status === 'EXPIRED') return 'expired'
  return currentPackage?.status === 'ACTIVE' ? Math.max(0, creditBalance) : 0
}

export function canScan(state: VelmorScanState): boolean {
  const scans = usableScans(state)
  return scans !== 'expired' && scans > 0
}
