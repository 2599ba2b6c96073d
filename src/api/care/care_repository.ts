import { DioVelmorClient } from '../client'
import { bool, listOf, model } from '../fields'
import { path } from '../path'
import { type Reply, readReply } from '../reply'
import { type DNAReportData, dnaReportData } from './dna_summary'
import { type CareExplanation, careExplanation } from './explanation'
import { type CarePackageData, carePackageData } from './package_catalogue'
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

/** What the quiz has learned of a person, by the names that its steps give. */
export type QuizInfo = Readonly<Record<string, string>>

const preConsultPayment = model({ status: bool })

/** All calls of the Care subscription. */
export class CareRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** The tiers on offer, with the prices of this profile. */
  getCarePackages(profileId: number | null): Promise<Reply<readonly CarePackageData[]>> {
    return this.client.post('care/packages', { profileId }).then(readReply(listOf(carePackageData)))
  }

  getCarePackagesPublic(): Promise<Reply<readonly CarePackageData[]>> {
    return this.client.get('care/packages').then(readReply(listOf(carePackageData)))
  }

  getCareExplanation(): Promise<Reply<CareExplanation | null>> {
    return this.client.get('care/explanation').then(readReply(careExplanation))
  }

  /** Whether this profile has paid for the consultation before a subscription. */
  getPreConsultPaymentStatus(profileId: number) {
    return this.client.get(path`care/pre-consult/${profileId}/payment-status`).then(readReply(preConsultPayment))
  }

  getDNAInfo(profileId: number): Promise<Reply<readonly DNAReportData[]>> {
    return this.client.post('care/members/dna-summary', { profileId }).then(readReply(listOf(dnaReportData)))
  }

  getCareQuiz(): Promise<Reply<CareQuizData | null>> {
    return this.client.post('care/quiz').then(readReply(careQuizData))
  }

  /** Saves the answers given so far. The reply to the last step holds the personal result. */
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
}
