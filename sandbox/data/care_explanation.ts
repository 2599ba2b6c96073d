/**
 * Explains the 30-day cycle and the payment in three languages. The nesting differs: `cycle` goes
 * from field to language, `payment` from language to field. The 30 is repeated inside the
 * descriptions, so change them together.
 */
export const careExplanation = {
  cycle: 30,
  explanation: {
    cycle: {
      title: { en: 'What is a cycle?', th: '1 รอบคืออะไร', 'zh-HK': '甚麼是一個週期？' },
      description: {
        en: 'One cycle is 30 days of your supplements. The next box reaches you before the last one is empty.',
        th: '1 รอบคือวิตามินสำหรับ 30 วัน กล่องถัดไปจะถึงมือคุณก่อนที่กล่องเดิมจะหมด',
        'zh-HK': '一個週期是 30 天的營養補充品，下一盒會在你吃完之前送到。',
      },
    },
    payment: {
      en: {
        first: 'You pay at the start of each period.',
        second: 'You can cancel at any time before the next payment.',
      },
      th: {
        first: 'ชำระเงินเมื่อเริ่มระยะเวลาใหม่ทุกครั้ง',
        second: 'ยกเลิกได้ทุกเมื่อก่อนการชำระครั้งถัดไป',
      },
      'zh-HK': { first: '每段訂購期開始時付款。', second: '你可以在下次付款前隨時取消。' },
    },
  },
}
