import { initLogger } from '../core/console_log'
import { crashReporter } from '../platform/crash_reporter'
import { AppConfig, build } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import type { CloudLog, CloudLogAccess } from './cloud_log'

const log = initLogger('log_error')

let cloudLogAccess: CloudLogAccess | undefined
let cloudLog: CloudLog | undefined

export class LoggedError extends Error {}

/** Reports an error to the crash reporter and the cloud log. Never rejects, so callers need no `await`. */
export async function logError(error: unknown, stackTrace?: string, uri?: string): Promise<void> {
  if (error instanceof LoggedError) return
  try {
    const text = String(error)
    if (shouldIgnore(text, uri)) return
    const trace = stackTrace ?? (error instanceof Error ? error.stack : undefined) ?? ''
    reportCrash(text, trace)
    await writeToCloudLog([sessionLine(), '', ...(uri ? [uri] : []), text, trace].join('\n'))
  } catch (failure) {
    log.error(`An error could not be reported: ${failure}`)
  }
}

/** If `work` fails, logs the error and resolves to undefined. */
export async function attempt<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
  try {
    return await work()
  } catch (error) {
    void logError(error)
    return undefined
  }
}

/** Reports an error to the crash reporter, but not to the cloud log. Never throws. */
export function reportCrash(text: string, trace = new Error().stack): void {
  log.error(text, trace)
  const report = new Error(text)
  report.name = 'Exception'
  report.stack = `Exception: ${text}\n${trace}`
  try {
    crashReporter.recordError(report)
  } catch (failure) {
    log.error(`The crash reporter failed: ${failure}`)
  }
}

/** After this call, `logError` also writes to the cloud log. */
export function openCloudLog(access: CloudLogAccess): void {
  cloudLogAccess = access
  cloudLog = undefined
}

async function writeToCloudLog(message: string): Promise<void> {
  if (!cloudLogAccess) return
  // Loaded on demand, so that the app starts faster.
  const { CloudLog } = await import('./cloud_log')
  cloudLog ??= new CloudLog(build().LOG_GROUP_NAME_ERROR, cloudLogAccess)
  await cloudLog.write(message)
}

function sessionLine(): string {
  const user = userRepository
  const sessionData = {
    memberId: user.memberId,
    profileId: user.profileId,
    careMemberId: user.careMemberId,
    ...(AppConfig.isCare ? { carePackage: user.carePackage } : { kitId: user.kitId, kitCode: user.kitCode }),
    isGuest: user.isGuest,
    os: user.deviceOs,
    device: user.deviceModel,
    version: `${user.appVersion} (${user.buildNumber})`,
  }
  return Object.entries(sessionData)
    .map(([name, value]) => `${name}: ${value}`)
    .join(', ')
}

const harmlessErrors = [
  'RenderFlex overflowed',
  'official version',
  'acquired from Play',
  'low disk space',
  'low battery',
  'Connection reset by pee',
  'ScrollController not attached to any scroll views',
  'No host specified in URI null',
]
const signInErrors = ['USER_NOT_FOUND', 'USER_NOT_VERIFIED', 'INCORRECT_CREDENTIALS']
const missingCampaign = ['NO_CAMPAIGN', 'No campaign is active']
/** Devices that testers use, for example at Google. */
const testDevices = [
  'Nexus 5X',
  'OnePlus8Pro',
  'SM-A325F',
  'ABR-LX9',
  'ANA-NX9',
  'NAM-LX9',
  'NAM-AL00',
  'LIO-L29',
  'NCO-AL00',
  'HMA-L29',
].map((model) => `Android,${model}`)

function shouldIgnore(text: string, uri = ''): boolean {
  const hasText = (part: string) => text.includes(part)
  if (harmlessErrors.some(hasText) || (hasText('StatelessElement') && hasText('DiagnosticsNode'))) return true
  if (uri.includes('users/sign-in')) return signInErrors.some(hasText)
  if (uri.includes('campaign') && missingCampaign.some(hasText)) return true
  return isAnonymous() && testDevices.includes(userRepository.deviceModel ?? '')
}

function isAnonymous(): boolean {
  const { memberId, profileId, careMemberId, carePackage, kitId, kitCode } = userRepository
  const userData = [memberId, profileId, careMemberId, ...(AppConfig.isCare ? [carePackage] : [kitId, kitCode])]
  return userData.every((value) => value === null)
}
