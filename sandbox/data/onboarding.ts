/*
 * Holds the introduction pages for `dna` and `care`, with a title, a description and an animation
 * for each page. The object is built once, while the module loads, and keeps each text in all
 * three languages, so the choice of language is left to whoever reads it. Both lists have three
 * pages and use the same three animations in the same order, so replacing an animation file
 * changes a page in both.
 */
import { localized } from './localized'

/**
 * No type is declared, so the shape is inferred and a misspelt field would not be reported here.
 * The two keys are the same as those of `accountsToTry` in `people.ts`. Pages carry no number, so
 * their place in the array is their only order.
 */
export const onboardingPages = {
  dna: [
    {
      title: localized('Your DNA, in plain words', 'DNA ของคุณ อ่านง่ายกว่าที่คิด', '看得懂的 DNA 報告'),
      description: localized(
        'One saliva sample tells you how your body handles food, sleep and exercise.',
        'เก็บน้ำลายครั้งเดียว ก็รู้ว่าร่างกายคุณเหมาะกับอาหาร การนอน และการออกกำลังแบบไหน',
        '只需一次唾液樣本，便知道身體如何應對飲食、睡眠和運動。',
      ),
      previewAnimationLottie: '/cdn/animations/helix.json',
    },
    {
      title: localized('Small habits that fit you', 'ปรับทีละนิด ในแบบของคุณ', '適合你的小習慣'),
      description: localized(
        'Get tips made for your genes, not for everybody else.',
        'รับคำแนะนำที่มาจากยีนคุณ ไม่ใช่สูตรสำเร็จของใคร',
        '建議來自你的基因，而不是人人相同的答案。',
      ),
      previewAnimationLottie: '/cdn/animations/habits.json',
    },
    {
      title: localized('The whole family in one place', 'ดูแลทั้งครอบครัวในแอปเดียว', '全家健康，一個應用程式就夠'),
      description: localized(
        'Add a profile for everyone you care about and follow each kit to its result.',
        'เพิ่มโปรไฟล์ให้คนที่คุณรัก แล้วติดตามชุดตรวจของแต่ละคนได้จนถึงวันรับผล',
        '把每位家人加為成員，由收到套裝一直跟進到報告出爐。',
      ),
      previewAnimationLottie: '/cdn/animations/family.json',
    },
  ],
  care: [
    {
      title: localized('Supplements made for you', 'วิตามินที่จัดมาเพื่อคุณ', '為你度身配製的營養補充品'),
      description: localized(
        'Your DNA and a few questions show what your body needs.',
        'DNA และคำตอบสั้น ๆ ของคุณ บอกได้ว่าร่างกายต้องการอะไร',
        'DNA 報告加上幾條問題，便知道你的身體需要甚麼。',
      ),
      previewAnimationLottie: '/cdn/animations/helix.json',
    },
    {
      title: localized('One sachet a day', 'วันละหนึ่งซอง', '每日一包'),
      description: localized(
        'Packed by day and delivered every month. No bottles to count.',
        'จัดแยกซองรายวัน ส่งถึงบ้านทุกเดือน ไม่ต้องนับเม็ดเอง',
        '按日分裝，每月送到府上，不用逐樽點算。',
      ),
      previewAnimationLottie: '/cdn/animations/habits.json',
    },
    {
      title: localized('A doctor by your side', 'มีแพทย์ดูแลคุณต่อเนื่อง', '醫生一直陪伴你'),
      description: localized(
        'Talk by video, wherever you are. Your doctor adjusts the blend as you go.',
        'คุยผ่านวิดีโอได้ทุกที่ แพทย์ช่วยปรับสูตรให้เหมาะกับคุณ',
        '隨時隨地視像通話，醫生會按你的情況調整配方。',
      ),
      previewAnimationLottie: '/cdn/animations/family.json',
    },
  ],
}
