import { localized } from './localized'

export const onboardingPages = [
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
]
