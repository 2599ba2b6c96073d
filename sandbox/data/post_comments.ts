/**
 * Gives the sandbox ready-made reader comments and replies in mixed languages, tied to their
 * writers by profile number alone.
 */
interface SampleComment {
  readonly profileId: number
  readonly comment: string
  /** Name of a drawing in `news_pictures.ts`. */
  readonly picture?: string
}

export const sampleComments: readonly SampleComment[] = [
  { profileId: 2002, comment: 'ชอบบทความนี้มาก ลองทำตามแล้วได้ผลจริง 😊' },
  { profileId: 2008, comment: 'Tried it this week. Day three was hard, day five was easy!' },
  { profileId: 2007, comment: 'ส่งให้ทั้งบ้านอ่านแล้วค่ะ', picture: 'family' },
  { profileId: 2005, comment: 'Short and useful. More of these, please.' },
  { profileId: 2006, comment: 'มีแบบสำหรับเด็กไหมครับ' },
  { profileId: 2009, comment: '很實用，已經分享給媽媽看。' },
  { profileId: 2004, comment: 'อ่านง่าย ตัวหนังสือกำลังดี 👍' },
]

/**
 * An entry does not say which comment it answers, so code that uses this list has to do the
 * pairing itself.
 */
export const sampleReplies: readonly SampleComment[] = [
  { profileId: 2007, comment: 'เห็นด้วยเลยค่ะ' },
  { profileId: 2008, comment: 'Same here 😄 This was breakfast today:', picture: 'bowl' },
]
