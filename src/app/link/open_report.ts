import { isReady, type ReportGroup } from '../../api/dna/report'
import { ReportRepository } from '../../api/dna/report_repository'
import { path } from '../../api/path'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import type { RouteRequest } from '../../ui/navigation/navigation'
import { dashboard } from './link_target'

/** Resolves to the member's report. Users without a kit get a sample report. */
export async function openReport(productKey: string | undefined, chapter: string | undefined): Promise<RouteRequest> {
  const { isGuest, publicAccountId, profileId, kitCode, locale } = userRepository
  const reports = new ReportRepository()
  if (!productKey) return dashboard('report')
  if (isGuest && publicAccountId) {
    return sampleOf(productKey, await reports.getReportByPublicAccount(publicAccountId))
  }
  if (!kitCode) {
    return profileId === null ? dashboard('report') : sampleOf(productKey, await reports.getReportV2(profileId))
  }

  const { data } = await reports.getSingleReport(kitCode, productKey)
  if (!data || !isReady(data)) return dashboard('report')
  const page = chapter
    ? path`report/${productKey}/${chapter}/${kitCode}/${locale}`
    : path`report/${productKey}/${kitCode}/${locale}`
  const title = data.product?.name ?? productKey
  return { route: '/view-report', values: { url: build().BASE_API_URL + page, title, productKey } }
}

function sampleOf(productKey: string, { data }: { readonly data: readonly ReportGroup[] }): RouteRequest {
  const isSample = ({ product, hasSample }: ReportGroup['reports'][number]) => hasSample && product?.key === productKey
  const report = data.flatMap((group) => group.reports).findLast(isSample)
  if (!report) return dashboard('report')
  return { route: '/sample-report', values: { productKey, title: report.product?.name } }
}
