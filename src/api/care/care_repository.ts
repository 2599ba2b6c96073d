import type { ConsentAnswer } from '../accounts/consent'
import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { isRefusedWith } from '../load_and_send'
import { path } from '../path'
import { type Reply, readReply } from '../reply'
import { type DNAReportData, dnaReportData } from './dna_summary'
import { type CarePackageData, carePackageData } from './package_catalog'
import {
  type CarePreConsultPackageChargeData,
  type CarePreConsultPackageData,
  carePreConsultPackageChargeData,
  carePreConsultPackageData,
  carePreConsultPaymentStatusData,
} from './pre_consultation'
import {
  answerBody,
  type CareQuizAnswer,
  type CareQuizData,
  type CareQuizSubmitData,
  type CareQuizValidateData,
  careQuizData,
  careQuizSubmitData,
  careQuizValidateData,
  type QuestionUserAction,
  questionUserActions,
} from './quiz'
import {
  type CareMemberProfile,
  type CarePresubscriptionData,
  type CareQuizCreateAccount,
  careMemberProfile,
  carePresubscriptionData,
  careQuizCreateAccount,
} from './registration'

/** Personal data from the quiz. Each key is the `variable` of a question. */
export type QuizInfo = Readonly<Record<string, string>>

interface NewCareMember {
  readonly email: string
  readonly password: string
  readonly firstName: string
  /** Format: yyyy-MM-dd. */
  readonly birthDate: string
}

export class CareRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getCarePackages(profileId: number | null): Promise<Reply<readonly CarePackageData[]>> {
    return this.client.post('care/packages', { profileId }).then(readReply(listOf(carePackageData)))
  }

  getCarePackagesPublic(): Promise<Reply<readonly CarePackageData[]>> {
    return this.client.get('care/packages').then(readReply(listOf(carePackageData)))
  }

  getPreConsultPackages(): Promise<Reply<readonly CarePreConsultPackageData[]>> {
    return this.client.get('care/pre-consult/packages').then(readReply(listOf(carePreConsultPackageData)))
  }

  getPreConsultPaymentStatus(profileId: number): Promise<Reply<{ readonly status: boolean | null }>> {
    const read = readReply(carePreConsultPaymentStatusData, { isStatusOptional: true })
    return this.client.get(path`care/pre-consult/${profileId}/payment-status`).then(read)
  }

  /** The card may be charged even if this request fails. Check the payment status before a retry. */
  chargePreConsultPackage(charge: {
    profileId: number
    packageKey: string
    omiseCardToken: string
  }): Promise<Reply<CarePreConsultPackageChargeData | null>> {
    return this.client
      .post('care/pre-consult/charge', charge, { isSlow: true })
      .then(readReply(carePreConsultPackageChargeData))
  }

  /** Also succeeds if the kit is not ready. The list is then usually empty. */
  getDNAInfo(profileId: number): Promise<Reply<readonly DNAReportData[]>> {
    return this.client.post('care/members/dna-summary', { profileId }).then(readReply(listOf(dnaReportData)))
  }

  getCareQuiz(): Promise<Reply<CareQuizData | null>> {
    return this.client.post('care/quiz').then(readReply(careQuizData))
  }

  submitCareQuiz(quiz: {
    quizLogKey: string | null
    healthGoalsVersion: number | null
    version: number | null
    profileId: number | null
    answers: readonly CareQuizAnswer[] | null
    userAction: QuestionUserAction | null
    info: QuizInfo
  }): Promise<Reply<CareQuizSubmitData | null>> {
    const { answers, userAction, ...rest } = quiz
    const body = {
      ...rest,
      questions: answers?.map(answerBody) ?? null,
      userAction: userAction && questionUserActions[userAction],
      feedbackQuestion: [],
    }
    return this.client.patch('care/quiz', body).then(readReply(careQuizSubmitData))
  }

  validateQuizInfo(quizLogKey: string | null, info: QuizInfo): Promise<Reply<CareQuizValidateData | null>> {
    return this.client.post('care/quiz/validate-info', { quizLogKey, info }).then(readReply(careQuizValidateData))
  }

  registerAccount(
    quizLogKey: string | null,
    person: NewCareMember & { readonly gender: string | null },
    consents: readonly ConsentAnswer[],
  ): Promise<Reply<CareQuizCreateAccount | null>> {
    const { email, password, firstName, birthDate, gender } = person
    const info = { email, password, firstName: firstName.trim(), lastName: '', birthDate, gender }
    const body = { quizLogKey, info, consents }
    return this.client.post('care/quiz/register-account', body).then(readReply(careQuizCreateAccount))
  }

  /** Creates an account for a customer with a voucher. Does not redeem the voucher. */
  registerAccountFromActivationCode(
    person: NewCareMember & { readonly lastName: string },
    consents: readonly ConsentAnswer[],
  ): Promise<Reply<CareQuizCreateAccount | null>> {
    const { email, password, firstName, lastName, birthDate } = person
    const info = { email, password, firstName: firstName.trim(), lastName: lastName.trim(), birthDate }
    const body = { info, consents }
    return this.client.post('care/activation/register-account', body).then(readReply(careQuizCreateAccount))
  }

  /** Returns the data for a prefilled checkout. `code` comes from the link that the customer has opened. */
  getCarePresubscriptionRegisterData(code: string): Promise<Reply<CarePresubscriptionData | null>> {
    const endpoint = path`care/pre-subscription/register-data/${code}`
    return this.client.get(endpoint).then(readReply(carePresubscriptionData))
  }

  getCareMemberProfiles(): Promise<Reply<readonly CareMemberProfile[]>> {
    return this.client.get('care/members/profiles').then(readReply(listOf(careMemberProfile)))
  }
}

export const isKitNotReady = (error: unknown): boolean => isRefusedWith('KIT_NOT_READY', 'Kit not ready', error)
