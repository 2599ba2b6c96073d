import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { listOf, nothing } from '../fields'
import { path } from '../path'
import { type Reply, readReply } from '../reply'
import { type Report, type ReportGroup, report, reportGroup } from './report'

export class ReportRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getReportV2(profileId: number): Promise<Reply<readonly ReportGroup[]>> {
    return this.getReports('report', { profileId })
  }

  /** `uuid` is the ID of the guest's account. */
  getReportByPublicAccount(uuid: string): Promise<Reply<readonly ReportGroup[]>> {
    return this.getReports('guest/report', { uuid })
  }

  getSingleReport(kitCode: string, productKey: string): Promise<Reply<Report | null>> {
    return this.client.get(path`report/${kitCode}/${productKey}`).then(readReply(report))
  }

  /** Asks the server to send the member a PDF with all reports. */
  requestSummaryPDF(kitCode: string, language: 'en' | 'th'): Promise<Reply<null>> {
    const read = readReply(nothing, { isStatusOptional: true })
    return this.client.post('users/request-summary-pdf', { kitCode, language }).then(read)
  }

  private getReports(endpoint: string, body: object): Promise<Reply<readonly ReportGroup[]>> {
    const query = { language: userRepository.locale }
    return this.client.post(endpoint, body, { query }).then(readReply(listOf(reportGroup)))
  }
}
