import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { careQuestionnaire, healthInformation, informationQuestions } from '../data/care_questionnaire'
import { bodyOf, httpError, success } from '../replies'
import { memberOf } from '../world/accounts'
import { mainProfileOf, ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'

const answers = v.object({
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

const languages = { en: 'EN', th: 'TH', zh: 'zh_HK' } as const

const health = resettableState(() => ({
  answersByProfile: new Map(healthInformation),
}))

export const calls = new Hono()
  .get('/api/care/questionnaire/question/:language{en|th|zh}', (c) => {
    memberOf(c)
    const language = languages[c.req.param('language') as keyof typeof languages]
    const { questions, ...survey } = careQuestionnaire
    return success(c, {
      ...survey,
      questions: questions.map(({ text, choices, ...question }) => ({
        ...question,
        question: text[language],
        choices: choices.map(({ text, picture, ...choice }) => ({
          ...choice,
          text: text[language],
          img_src: `/cdn/care/answers/${picture}.svg`,
        })),
      })),
    })
  })
  .post('/api/care/questionnaire/question/answer', async (c) => {
    const { answerJSON } = await answersOf(c)
    const asked = careQuestionnaire.questions.map(({ question_id }) => question_id)
    if (answerJSON.some(({ question_id, choice_id }) => !asked.includes(question_id) || !choice_id?.length)) {
      throw httpError(400, { status: 'error', message: 'answerJSON: not an answer to this questionnaire' })
    }
    return success(c)
  })
  .post('/api/care/questionnaire/information/answer', async (c) => {
    const { profileId, answerJSON } = await answersOf(c)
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
    const named = Number(c.req.header('profile-id'))
    const { profileId } = named ? ownProfile(member, named) : mainProfileOf(member)
    return success(c, health.answersByProfile.get(profileId) ?? [])
  })

async function answersOf(c: Context) {
  const given = await bodyOf(c, answers)
  ownProfile(memberOf(c), given.profileId)
  return given
}
