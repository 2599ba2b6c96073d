import type { LanguageCode } from '../../core/language'
import { DioVelmorClient } from '../client'
import { listOf, orNull } from '../fields'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import { type CareAppointmentData, careAppointmentData } from './appointment'
import {
  type CareAnswerModel,
  type CareInformationAnswerData,
  type CareQuestionnaireData,
  careAnswerBody,
  careInformationAnswerData,
  careQuestionnaireData,
} from './questionnaire'

export class CareConsultationRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getQuestionnaire(language: LanguageCode): Promise<Reply<CareQuestionnaireData | null>> {
    return this.client.get(path`care/questionnaire/question/${language}`).then(readReply(careQuestionnaireData))
  }

  submitQuestionnaire(profileId: number, answers: readonly CareAnswerModel[]): Promise<Reply<null>> {
    const body = { profileId, answerJSON: answers.map(careAnswerBody) }
    return this.client.post('care/questionnaire/question/answer', body).then(readOutcome)
  }

  submitInformation(profileId: number, answers: readonly CareAnswerModel[]): Promise<Reply<null>> {
    const body = { profileId, answerJSON: answers.map(careAnswerBody) }
    return this.client.post('care/questionnaire/information/answer', body).then(readOutcome)
  }

  getLatestInformationAnswers(): Promise<Reply<readonly CareInformationAnswerData[] | null>> {
    const answers = orNull(listOf(careInformationAnswerData))
    return this.client.get('care/questionnaire/information/latest').then(readReply(answers))
  }

  getAppointment(): Promise<Reply<readonly CareAppointmentData[]>> {
    return this.client.get('care/appointments/availability').then(readReply(listOf(careAppointmentData)))
  }

  submitAppointment(appointment: {
    /** Format: yyyy-MM-dd. */
    date: string
    time: string
    profileId: number
    note: string | null
    isFollowUp: boolean | null
  }): Promise<Reply<null>> {
    return this.client.post('care/appointments/submit', appointment).then(readOutcome)
  }

  skipConsult(careMemberId: number, kitId: number | null): Promise<Reply<null>> {
    return this.client.post('care/appointments/skip-consult', { careMemberId, kitId }).then(readOutcome)
  }

  skipFollowUp(consultId: number): Promise<Reply<null>> {
    return this.client.post('care/appointments/skip-follow-up', { consultId }).then(readOutcome)
  }

  /** Hides the latest consultation in the app. */
  archiveConsult(profileId: number): Promise<Reply<null>> {
    return this.client.post('care/appointments/finishedConsult', { profileId }).then(readOutcome)
  }
}
