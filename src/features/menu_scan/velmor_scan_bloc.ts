import { ApiError } from '../../api/api_error'
import {
  accepted,
  asRefusal,
  type FailureReason,
  load,
  loadQuickly,
  Refusal,
  withStatusField,
} from '../../api/load_and_send'
import type { ScanDish } from '../../api/menu_scan/scan_dish'
import type { VelmorScanCurrentPackage, VelmorScanHistory, VelmorScanPackage } from '../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../api/menu_scan/velmor_scan_repository'
import type { ApiStatus } from '../../api/reply'
import { memberPurse, rememberSeen } from '../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { countDown, wait, withTimeout } from '../../core/wait'
import type { LocalFile } from '../../platform/file_upload'
import { isConnected } from '../../platform/network'
import { userRepository } from '../../session/user_repository'
import { logError } from '../../telemetry/error_log'
import { recordOf } from './payment/scan_payment_bloc'

/** Loads the number of scans left. */
export class FetchEvent extends EventOf<VelmorScanBloc> {}
export class SetImageEvent extends EventOf<
  VelmorScanBloc,
  { croppedImage: LocalFile; selectedLanguage?: ScanLanguage }
> {}
export class UploadImageEvent extends EventOf<VelmorScanBloc> {}
export class UploadCanceled extends EventOf<VelmorScanBloc> {}
/** Waits until the server has found the dishes on the photo with this `id`, or on the last photo if `id` is missing. */
export class GetScanResultEvent extends EventOf<VelmorScanBloc, { id?: number | null }> {}
/** Uploads the photo again, for example after the user has switched to another profile. */
export class SwitchProfileEvent extends EventOf<VelmorScanBloc> {}
/** Stops waiting for the result of the scan. */
export class SetProcessInitial extends EventOf<VelmorScanBloc> {}
export class GetVelmorScanPackages extends EventOf<VelmorScanBloc> {}
export class SelectedScanPlanEvent extends EventOf<VelmorScanBloc, { package: VelmorScanPackage }> {}
export class GetVelmorScanHistory extends EventOf<VelmorScanBloc> {}

/**
 * - `notSent`: the phone had no network.
 * - `unclear`: the user stopped waiting, or there was no response. The server may have received the photo.
 */
export type LostUpload = 'notSent' | 'unclear'

/**
 * - `limitReached`: the profile has no scans left.
 * - `limitExceeded`: the server is too busy.
 */
export type UploadImageStatus = ApiStatus | LostUpload | 'limitReached' | 'limitExceeded'

/**
 * - `EmptyMenu`: the photo shows no dishes.
 * - `unfinished`: the app has stopped waiting for the dishes. The user can continue to wait.
 */
export type ProcessStatus = ApiStatus | 'EmptyMenu' | 'unfinished'

export type ScanJob =
  | { readonly uploadStatus: Exclude<UploadImageStatus, 'success'> }
  | (Uploaded & { readonly processStatus: Exclude<ProcessStatus, 'success'> })
  | (Uploaded & { readonly processStatus: 'success'; readonly menus: readonly ScanDish[] })

interface Uploaded {
  readonly uploadStatus: 'success'
  readonly id: number
}

export type ScanLanguage = 'en' | 'th'

export type VelmorScanState = {
  /** Status of loading `creditBalance` and `currentPackage`. */
  readonly status: ApiStatus
  /** The number of scans left. */
  readonly creditBalance: number
  /** Null if the profile has no package, undefined if the app does not know it. */
  readonly currentPackage: VelmorScanCurrentPackage | null | undefined
  /** Menus are translated into this language. */
  readonly selectedLanguage: ScanLanguage
  readonly croppedImage: LocalFile | null
  readonly job: ScanJob
  /** Simulated, because the server does not report the progress. */
  readonly percent: number
  readonly packagesStatus: ApiStatus
  readonly packages: readonly VelmorScanPackage[]
  readonly selectedPackage: VelmorScanPackage | null
  readonly historyStatus: ApiStatus
  readonly history: readonly VelmorScanHistory[]
  /** Why the scans, the packages or the history could not be loaded. */
  readonly errorMessage: FailureReason
}

/** The server rejects this ID. */
const INVALID_JOB_ID = 0
/** The app sends one request per second, so it waits three minutes. */
const MAX_REQUESTS = 180
const MAX_FAILURES_IN_A_ROW = 5
/** The server can report a job as completed a moment before it returns the dishes. */
const MAX_EMPTY_RESULTS = 5
const TIMEOUT_IN_MS = 10_000

/** All pages of the menu scan share one instance. */
export class VelmorScanBloc extends Bloc<VelmorScanState> {
  private latestRun = 0
  private stopProgress = () => {}
  private upload: AbortController | null = null

  constructor(private readonly scans = new VelmorScanRepository()) {
    super({
      status: 'initial',
      creditBalance: 0,
      currentPackage: undefined,
      selectedLanguage: 'th',
      croppedImage: null,
      job: { uploadStatus: 'initial' },
      percent: 0,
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
      emit({ croppedImage, selectedLanguage, job: { uploadStatus: 'initial' } }),
    )
    this.on(UploadImageEvent, this.onUploadImage, 'droppable')
    this.on(UploadCanceled, () => this.upload?.abort())
    this.on(GetScanResultEvent, ({ id }, emit) => this.analyze(emit, id ?? jobIdOf(this.state.job) ?? INVALID_JOB_ID))
    this.on(SwitchProfileEvent, (_, emit) => this.analyze(emit, null))
    this.on(SetProcessInitial, this.onSetProcessInitial)
    this.on(GetVelmorScanPackages, this.onGetVelmorScanPackages, 'restartable')
    this.on(SelectedScanPlanEvent, (event, emit) => emit({ selectedPackage: event.package }))
    this.on(GetVelmorScanHistory, this.onGetVelmorScanHistory, 'restartable')
  }

  private async onUploadImage(_: UploadImageEvent, emit: Emit<VelmorScanState>) {
    emit({ job: { uploadStatus: 'inProgress' } })
    this.upload = new AbortController()
    emit({ job: await this.sendPhoto(this.upload.signal) })
  }

  private onSetProcessInitial(_: SetProcessInitial, emit: Emit<VelmorScanState>) {
    this.latestRun += 1
    this.stopProgress()
    const id = jobIdOf(this.state.job)
    if (id !== null) emit({ job: { uploadStatus: 'success', id, processStatus: 'initial' } })
  }

  private onGetVelmorScanPackages(_: GetVelmorScanPackages, emit: Emit<VelmorScanState>) {
    return load(withStatusField('packagesStatus', emit), async () => {
      emit({ selectedPackage: null })
      const packages = accepted(await this.scans.getPackages())
      // Keep the package that the user has selected while the list was loading.
      const chosen = packages.find(({ id }) => id === this.state.selectedPackage?.id)
      const recommended = packages.find((scanPackage) => scanPackage.packageDetail?.isRecommend)
      return { packages, selectedPackage: chosen ?? recommended ?? null }
    })
  }

  private onGetVelmorScanHistory(_: GetVelmorScanHistory, emit: Emit<VelmorScanState>) {
    return load(withStatusField('historyStatus', emit), async () => {
      const history = accepted(await this.scans.getVelmorScanHistory())
      void rememberSeen(memberPurse('scans'), history.map(recordOf))
      return { history }
    })
  }

  private async loadScansLeft(): Promise<
    Pick<VelmorScanState, 'creditBalance' | 'currentPackage' | 'selectedLanguage'>
  > {
    const [credit, current] = await Promise.all([this.scans.getCreditBalance(), this.scans.getCurrentPackage()])
    const scans = accepted(credit)
    if (!scans) throw new Error('The response contains no data')
    return {
      creditBalance: scans.balance ?? this.state.creditBalance,
      // If the server refuses to return the package, keep the one from an earlier response.
      currentPackage: current.code === 'NO_PACKAGE' ? null : (current.data ?? this.state.currentPackage),
      selectedLanguage: userRepository.locale === 'th' ? 'th' : 'en',
    }
  }

  private async sendPhoto(signal?: AbortSignal): Promise<ScanJob> {
    const { croppedImage } = this.state
    const wasConnected = isConnected()
    try {
      if (!croppedImage) throw new Error('There is no photo to upload')
      const id = accepted(await this.scans.velmorScanProcess(croppedImage, signal))?.id ?? 0
      return { uploadStatus: 'success', id, processStatus: 'initial' }
    } catch (thrown) {
      const error = asRefusal(thrown)
      void logError(error)
      if (error instanceof ApiError) return { uploadStatus: (await wasConnected) ? 'unclear' : 'notSent' }
      const isTooBusy = error instanceof Refusal && error.code === 'RATE_LIMIT_EXCEEDED'
      return { uploadStatus: isTooBusy ? 'limitExceeded' : 'failure' }
    }
  }

  /** Waits until the server has found the dishes on the photo. If `id` is null, uploads the photo first. */
  private async analyze(emitAlways: Emit<VelmorScanState>, id: number | null): Promise<void> {
    this.latestRun += 1
    const run = this.latestRun
    const isLatest = () => run === this.latestRun && !this.isClosed
    const emit: Emit<VelmorScanState> = (changes) => isLatest() && emitAlways(changes)
    emit({ job: id === null ? { uploadStatus: 'inProgress' } : processing(id), percent: 0 })
    this.showProgress(emit)
    let job = id === null ? await this.sendPhotoAgain(emit) : processing(id)
    if (job.uploadStatus === 'success') {
      emit({ job: processing(job.id) })
      job = await this.findDishes(job.id, isLatest)
    }
    if (isLatest()) this.stopProgress()
    emit('menus' in job ? { job, percent: 100 } : { job })
  }

  private async sendPhotoAgain(emit: Emit<VelmorScanState>): Promise<ScanJob> {
    const job = await this.sendPhoto()
    if (job.uploadStatus !== 'failure') return job
    // The profile may have no scans left.
    const scansLeft = await loadQuickly(() => this.loadScansLeft())
    if (scansLeft) emit({ ...scansLeft, status: 'success' })
    const hasNoScans = scansLeft && [0, 'expired'].includes(usableScans(this.state))
    return hasNoScans ? { uploadStatus: 'limitReached' } : job
  }

  private async findDishes(id: number, isLatest: () => boolean): Promise<ScanJob> {
    const uploaded: Uploaded = { uploadStatus: 'success', id }
    try {
      const menus = await this.followJob(id, isLatest)
      if (!menus) return { ...uploaded, processStatus: 'failure' }
      if (!menus.some(({ isFood }) => isFood)) return { ...uploaded, processStatus: 'EmptyMenu' }
      return { ...uploaded, processStatus: 'success', menus }
    } catch (error) {
      void logError(error)
      return { ...uploaded, processStatus: 'unfinished' }
    }
  }

  /** Waits for the dishes on the photo. Resolves to null if the server can't process the photo. */
  private async followJob(id: number, isLatest: () => boolean): Promise<readonly ScanDish[] | null> {
    let [failures, emptyResults] = [0, 0]
    for (let request = 0; request < MAX_REQUESTS && isLatest(); request += 1) {
      await wait(1000)
      try {
        const job = accepted(await withTimeout(TIMEOUT_IN_MS, this.scans.getScanResult(id)))
        failures = 0
        if (job?.status === 'COMPLETED') {
          if (job.result.length === 0) emptyResults += 1
          if (job.result.length > 0 || emptyResults === MAX_EMPTY_RESULTS) return job.result
        } else if (job?.status === 'FAILED' || (job?.status !== 'QUEUED' && job?.result.length)) return null
      } catch (error) {
        if (error instanceof Refusal) return null
        failures += 1
        if (failures === MAX_FAILURES_IN_A_ROW) throw error
      }
    }
    throw new Error('The server has not finished the job in time')
  }

  /** Simulates the progress, because the server does not report it. */
  private showProgress(emit: Emit<VelmorScanState>): void {
    this.stopProgress()
    const seconds = Math.max(10, Math.floor(Math.random() * 30))
    this.stopProgress = countDown(seconds, (left) => left > 0 && emit({ percent: ((seconds - left) / seconds) * 100 }))
  }
}

const processing = (id: number): ScanJob => ({ uploadStatus: 'success', id, processStatus: 'inProgress' })
export const jobIdOf = (job: ScanJob): number | null => ('id' in job ? job.id : null)

/** Returns `unknown` if there are scans left, but the app could not load their package. */
export function usableScans({ currentPackage, creditBalance }: VelmorScanState): number | 'expired' | 'unknown' {
  if (currentPackage === undefined && creditBalance > 0) return 'unknown'
  if (currentPackage?.status === 'EXPIRED') return 'expired'
  return currentPackage?.status === 'ACTIVE' ? Math.max(0, creditBalance) : 0
}
