import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { giveReportConsent } from '../../../../sandbox/world/report_consents'
import { phone } from '../../../platform/phone'
import { sharedPrefs } from '../../../session/shared_prefs'
import { loadTexts } from '../../../ui/texts'
import { profileTexts } from '../texts'
import {
  DownloadReportSummary,
  isCanDownloadReport,
  ReportSummaryBloc,
  type ReportSummaryState,
  Started,
} from './report_summary_bloc'

const sandbox = useSandbox()
const call = '/api/users/request-summary-pdf'

const isLoaded = ({ pageStatus }: ReportSummaryState) => pageStatus === 'success'
const hasEnded = ({ status }: ReportSummaryState) => status === 'submissionSuccess' || status === 'submissionFailure'
const load = (bloc: ReportSummaryBloc) => stateAfter(bloc, new Started(), isLoaded)
const request = (bloc: ReportSummaryBloc) => stateAfter(bloc, new DownloadReportSummary(), hasEnded)

test.each([
  ['th', 'th', 'ยินยอม'],
  ['zh-HK', 'en', '同意'],
] as const)(
  'if the app language is %s, requests the summary in %s after all consents are given',
  async (locale, language, agree) => {
    await sharedPrefs.update({ locale })
    await signInAs('member@velmor.example')
    const bloc = new ReportSummaryBloc()
    expect(isCanDownloadReport(await load(bloc))).toBe(false)
    expect((await request(bloc)).errorMessage).toContain(agree)

    giveReportConsent('VD24A10387', 'heart')
    expect(isCanDownloadReport(await load(bloc))).toBe(true)
    expect((await request(bloc)).status).toBe('submissionSuccess')
    expect(sandbox.requests(call).at(-1)?.body).toEqual({ kitCode: 'VD24A10387', language })
    const events = phone.events().filter((event) => event.event === 'download_report_summary')
    expect(events.at(-1)).toMatchObject({ parameters: { kit_package_name: 'Premium' } })
  },
)

test('fails if the kit is not ready', async () => {
  await loadTexts(profileTexts)
  await signInAs('lab@velmor.example')
  const bloc = new ReportSummaryBloc()
  const { errorMessage } = await stateAfter(bloc, new Started(), ({ pageStatus }) => pageStatus === 'failure')
  expect(errorMessage).toBe('Your kit is not ready for download')
})
