import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { careQuestionnaire, healthInformation, informationQuestions } from '../data/care_questionnaire'
import { textIn } from '../data/localized'
import { bodyOf, httpError, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { mainProfileOf, ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

const answersBody = v.object({
  profileId: v.number(),
  answerJSON: v.array(
    v.object({
      question_id: v.number(),
      type: v.nullable(v.picklist(['single', 'multiple', 'image'])),
      choice_id: v.nullable(v.array(v.number())),
      text: v.nullable(v.string()),
      image_urls: v.optional(v.array(v.string())),
    }),
  ),
})

const health = resettableState(() => ({
  answersByProfile: new Map(healthInformation),
}))

export const calls = new Hono()
  .get('/api/care/questionnaire/question/:language{en|th|zh}', (c) => {
    memberOf(c)
    const language = requestLanguage(c)
    const { questions, ...survey } = careQuestionnaire
    return success(c, {
      ...survey,
      questions: questions.map(({ text, choices, ...question }) => ({
        ...question,
        question: textIn(language, text),
        choices: choices.map(({ text, picture, ...choice }) => ({
          ...choice,
          text: textIn(language, text),
          img_src: `/cdn/care/answers/${picture}.svg`,
        })),
      })),
    })
  })
  .post('/api/care/questionnaire/question/answer', async (c) => {
    const { answerJSON } = await readAnswers(c)
    const questionIds = careQuestionnaire.questions.map(({ question_id }) => question_id)
    if (answerJSON.some(({ question_id, choice_id }) => !questionIds.includes(question_id) || !choice_id?.length)) {
      throw httpError(400, { status: 'error', message: 'answerJSON: not an answer to this questionnaire' })
    }
    return success(c)
  })
  .post('/api/care/questionnaire/information/answer', async (c) => {
    const { profileId, answerJSON } = await readAnswers(c)
    const stored = answerJSON.map(({ question_id, type, choice_id, text, image_urls }) => ({
      question_id,
      question: informationQuestions.get(question_id),
      type: image_urls ? 'images' : (type ?? 'text'),
      answer: image_urls ?? choice_id ?? text,
    }))
    health.answersByProfile.set(profileId, stored)
    return success(c)
  })
  .get('/api/care/questionnaire/information/latest', (c) => {
    const member = memberOf(c)
    const requestedProfileId = Number(c.req.header('profile-id'))
    const { profileId } = requestedProfileId ? ownProfile(member, requestedProfileId) : mainProfileOf(member)
    return success(c, health.answersByProfile.get(profileId) ?? [])
  })

async function readAnswers(c: Context) {
  const body = await bodyOf(c, answersBody)
  ownProfile(memberOf(c), body.profileId)
  return body
}
