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
