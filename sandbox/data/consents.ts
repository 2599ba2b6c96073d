/** What the owner of a kit agreed to, by product. */
export const consentProducts = [
  { productName: 'Nutrition', productKey: 'nutrition' },
  { productName: 'Fitness', productKey: 'fitness' },
  { productName: 'Health risks', productKey: 'health-risks' },
]

export const consentDetails: Readonly<Record<string, string>> = {
  en: 'Some reports stay closed until you agree to see them.',
  th: 'บางรายงานจะยังไม่เปิดจนกว่าคุณจะยินยอม',
  'zh-HK': '部分報告會在你同意後才開放。',
}

/** What the laboratory needs before it opens the tube. */
export const kitConsents = [
  {
    id: 11,
    key: 'privacy-consent',
    register_description_en:
      'I accept the [terms of service](#terms-of-service) and the [privacy policy](#privacy), also for the person who gives the sample.',
    register_description_th:
      'ฉันยอมรับ[ข้อกำหนดการใช้บริการ](#terms-of-service)และ[นโยบายความเป็นส่วนตัว](#privacy) รวมถึงในนามของเจ้าของตัวอย่าง',
  },
  {
    id: 12,
    key: 'analysis-consent',
    register_description_en: 'The laboratory may read the DNA in the sample and **destroys the sample** afterwards.',
    register_description_th: 'ยินยอมให้ห้องปฏิบัติการอ่าน DNA จากตัวอย่าง และ**ทำลายตัวอย่าง**เมื่อตรวจเสร็จ',
  },
]

/** What people are asked for when they make an account; they must agree to the first. */
export const signUpConsents = [
  {
    id: 1,
    key: 'privacy-consent',
    register_description_en:
      'I accept the [terms of service](#terms-of-service) and have read the [privacy policy](#privacy).',
    register_description_th: 'ฉันยอมรับ[ข้อกำหนดการใช้บริการ](#terms-of-service) และได้อ่าน[นโยบายความเป็นส่วนตัว](#privacy)แล้ว',
  },
  {
    id: 2,
    key: 'research-consent',
    register_description_en: 'My results may be used for research, **without my name**.',
    register_description_th: 'อนุญาตให้นำผลตรวจของฉันไปใช้ในงานวิจัย **โดยไม่ระบุชื่อ**',
  },
  {
    id: 3,
    key: 'marketing-consent',
    register_description_en: 'Velmor may send me news and offers.',
    register_description_th: 'รับข่าวสารและโปรโมชันจาก Velmor',
  },
]
