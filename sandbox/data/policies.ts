/*
 * Holds the wording of five information pages in three languages as plain data. A text is reached
 * by two keys, first the page and then the language, and what comes back is a title, a lead and an
 * ordered list of pairs of heading and text. Both imports are types only, so they vanish when the
 * code is compiled and this module pulls in no other at run time. Nothing is computed: the same
 * facts are written out by hand per language, so a changed price, period or age has to be edited
 * three times.
 */
import type { Language } from '../../src/core/language'
import type { Sections } from '../pages/web_page'

/**
 * The page names are a fixed union and the inner keys are the whole of Language, so a missing page
 * or translation fails to compile, and policies.terms.th needs no check for undefined. The
 * compiler cannot tell whether the translations agree. Figures may also be written differently:
 * 700,000 places of DNA are 70 萬 in Chinese, 70 times 10,000, so a search for the digits misses
 * that one. The referral headings carry their step number inside the text, so moving a step means
 * renumbering it in each language. Readonly binds the compiler only; the object is not frozen.
 */
export const policies: Readonly<
  Record<'privacy' | 'terms' | 'payment' | 'referral' | 'dna', Readonly<Record<Language, Sections>>>
> = {
  privacy: {
    en: {
      title: 'Privacy policy',
      lead: 'Your DNA is yours. This page says what we keep, why, and how you stay in charge of it.',
      sections: [
        [
          'What we keep',
          'Your name, birth date and contact details, the results of your DNA kit, and how you use the app.',
        ],
        ['What we use it for', 'To make your reports and menus, to send your kit, and to answer when you write to us.'],
        ['Who sees it', 'Our laboratory and our doctors, as far as they need it. We never sell your data.'],
        ['How long', 'As long as you have an account. When you delete it, your results are gone within 30 days.'],
        ['Your rights', 'Ask for a copy, correct it, or take back your consent at any time, here in the app.'],
      ],
    },
    th: {
      title: 'นโยบายความเป็นส่วนตัว',
      lead: 'DNA ของคุณเป็นของคุณ หน้านี้บอกว่าเราเก็บอะไร เพราะอะไร และคุณจัดการข้อมูลได้อย่างไร',
      sections: [
        ['ข้อมูลที่เราเก็บ', 'ชื่อ วันเกิด ช่องทางติดต่อ ผลตรวจ DNA และการใช้งานแอปของคุณ'],
        ['เราใช้ข้อมูลทำอะไร', 'จัดทำรายงานและเมนูอาหาร จัดส่งชุดตรวจ และตอบคำถามเมื่อคุณติดต่อเรา'],
        ['ใครเห็นข้อมูลบ้าง', 'ห้องปฏิบัติการและแพทย์ของเราเท่าที่จำเป็น เราไม่ขายข้อมูลของคุณ'],
        ['เก็บไว้นานเท่าไร', 'ตลอดเวลาที่คุณมีบัญชี เมื่อลบบัญชี ผลตรวจจะถูกลบภายใน 30 วัน'],
        ['สิทธิของคุณ', 'ขอสำเนา แก้ไขข้อมูล หรือถอนความยินยอมได้ทุกเมื่อในแอปนี้'],
      ],
    },
    'zh-HK': {
      title: '私隱政策',
      lead: '你的 DNA 屬於你。本頁說明我們保存甚麼、為何保存，以及你可以怎樣管理。',
      sections: [
        ['我們保存的資料', '你的姓名、出生日期、聯絡資料、DNA 檢測結果，以及使用本應用程式的情況。'],
        ['資料用途', '製作報告和餐單、寄送檢測套裝，以及回覆你的查詢。'],
        ['誰可以查閱', '只限有需要的化驗所人員和醫生。我們絕不出售你的資料。'],
        ['保存多久', '直至你刪除帳戶；檢測結果會在 30 日內刪除。'],
        ['你的權利', '你可以隨時在應用程式內索取副本、更正資料或撤回同意。'],
      ],
    },
  },
  terms: {
    en: {
      title: 'Terms of service',
      lead: 'The short version: be fair to us, and we will be fair to you.',
      sections: [
        ['Your account', 'You are 20 or older, or a parent has agreed. Keep your password to yourself.'],
        ['Your kit', 'One kit is for one person. Register it before you send it back, or we cannot match it.'],
        ['Your reports', 'They tell you about tendencies. They are no diagnosis: see a doctor when you feel unwell.'],
        ['Orders', 'You can cancel until the parcel has left. A kit that has been opened cannot be returned.'],
        ['Changes', 'We tell you in the app 30 days before these terms change.'],
      ],
    },
    th: {
      title: 'ข้อกำหนดการใช้บริการ',
      lead: 'สรุปสั้น ๆ คุณใช้บริการอย่างเป็นธรรม เราก็ดูแลคุณอย่างเป็นธรรม',
      sections: [
        ['บัญชีของคุณ', 'คุณมีอายุ 20 ปีขึ้นไป หรือผู้ปกครองยินยอมแล้ว โปรดเก็บรหัสผ่านไว้เป็นความลับ'],
        ['ชุดตรวจของคุณ', 'หนึ่งชุดสำหรับหนึ่งคน กรุณาลงทะเบียนก่อนส่งกลับ เพื่อให้เราจับคู่ผลตรวจได้'],
        ['รายงานของคุณ', 'รายงานบอกแนวโน้ม ไม่ใช่การวินิจฉัยโรค หากรู้สึกไม่สบายโปรดพบแพทย์'],
        ['คำสั่งซื้อ', 'ยกเลิกได้จนกว่าพัสดุจะถูกจัดส่ง ชุดตรวจที่เปิดแล้วไม่สามารถคืนได้'],
        ['การเปลี่ยนแปลง', 'เราจะแจ้งในแอปล่วงหน้า 30 วันก่อนเปลี่ยนข้อกำหนด'],
      ],
    },
    'zh-HK': {
      title: '服務條款',
      lead: '簡單來說：彼此公平相待。',
      sections: [
        ['你的帳戶', '你年滿 20 歲，或已得家長同意。請妥善保管密碼。'],
        ['你的檢測套裝', '每套只供一人使用。寄回前請先登記，否則我們無法配對。'],
        ['你的報告', '報告顯示的是傾向，並非診斷。如感不適，請求醫。'],
        ['訂單', '包裹寄出前可以取消；已拆開的套裝恕不退換。'],
        ['條款更改', '我們會在更改前 30 日於應用程式內通知你。'],
      ],
    },
  },
  payment: {
    en: {
      title: 'Payment policy',
      lead: 'How you pay for Velmor, and how you get your money back.',
      sections: [
        ['Cards', 'We take Visa, Mastercard and JCB. Your card number goes to the payment gateway and never to us.'],
        ['Installments', 'From 3,000 THB you can pay in 3, 4, 6 or 10 monthly installments with selected Thai cards.'],
        ['Subscriptions', 'They renew on the same day of the month. Cancel in the app up to one day before.'],
        ['Refunds', 'They reach your card within 14 working days. Your bank may need a few days more.'],
      ],
    },
    th: {
      title: 'นโยบายการชำระเงิน',
      lead: 'วิธีชำระเงินกับ Velmor และวิธีขอเงินคืน',
      sections: [
        ['บัตร', 'รับบัตร Visa, Mastercard และ JCB หมายเลขบัตรส่งตรงไปยังผู้ให้บริการชำระเงิน เราไม่เก็บไว้'],
        ['ผ่อนชำระ', 'ยอดตั้งแต่ 3,000 บาท ผ่อนได้ 3, 4, 6 หรือ 10 เดือน กับบัตรที่ร่วมรายการ'],
        ['สมาชิก', 'ต่ออายุอัตโนมัติวันเดียวกันของทุกเดือน ยกเลิกในแอปได้จนถึงหนึ่งวันก่อนต่ออายุ'],
        ['การคืนเงิน', 'เงินจะเข้าบัตรภายใน 14 วันทำการ บางธนาคารอาจใช้เวลาเพิ่มอีกเล็กน้อย'],
      ],
    },
    'zh-HK': {
      title: '付款政策',
      lead: '如何付款，以及如何退款。',
      sections: [
        ['信用卡', '接受 Visa、Mastercard 及 JCB。卡號直接送往付款平台，我們不會保存。'],
        ['分期付款', '滿 3,000 THB，指定泰國信用卡可分 3、4、6 或 10 期。'],
        ['訂閱', '每月同日自動續期，可於前一日在應用程式內取消。'],
        ['退款', '款項會在 14 個工作天內退回信用卡，個別銀行或需多幾日。'],
      ],
    },
  },
  referral: {
    en: {
      title: 'How inviting works',
      lead: 'Your friend pays less, and you collect coins.',
      sections: [
        ['1. Share your code', 'Send the invitation from the app. Your code is in it.'],
        ['2. Your friend orders a kit', 'With your code, the first DNA test costs 500 THB less.'],
        ['3. You get 500 coins', 'They arrive as soon as the kit is registered.'],
      ],
    },
    th: {
      title: 'ชวนเพื่อนอย่างไร',
      lead: 'เพื่อนได้ส่วนลด คุณได้เหรียญ',
      sections: [
        ['1. ส่งโค้ดให้เพื่อน', 'ส่งคำชวนจากในแอปได้เลย มีโค้ดของคุณอยู่ในนั้นแล้ว'],
        ['2. เพื่อนสั่งซื้อชุดตรวจ', 'ใช้โค้ดของคุณ ลด 500 บาทสำหรับชุดตรวจแรก'],
        ['3. คุณรับ 500 เหรียญ', 'เหรียญเข้าทันทีที่เพื่อนลงทะเบียนชุดตรวจ'],
      ],
    },
    'zh-HK': {
      title: '如何邀請朋友',
      lead: '朋友享折扣，你賺金幣。',
      sections: [
        ['1. 分享邀請碼', '在應用程式內發出邀請，內附你的邀請碼。'],
        ['2. 朋友訂購套裝', '使用你的邀請碼，首次基因檢測可減 500 THB。'],
        ['3. 你獲得 500 金幣', '朋友登記套裝後即時存入。'],
      ],
    },
  },
  dna: {
    en: {
      title: 'What your DNA can tell',
      lead: 'Half of it came from your mother, half from your father, and nobody else has the same.',
      sections: [
        ['One small tube', 'Some saliva is enough. Our laboratory reads 700,000 places of your DNA in it.'],
        [
          'From letters to habits',
          'How you take coffee, carbohydrates, sleep and sport: small differences that add up.',
        ],
        ['Reports that stay useful', 'Your DNA never changes, but science does. New reports appear by themselves.'],
      ],
    },
    th: {
      title: 'DNA ของคุณบอกอะไรได้บ้าง',
      lead: 'ครึ่งหนึ่งมาจากคุณแม่ อีกครึ่งมาจากคุณพ่อ และไม่มีใครเหมือนคุณ',
      sections: [
        ['แค่หลอดเล็ก ๆ หลอดเดียว', 'น้ำลายเพียงเล็กน้อยก็พอ ห้องปฏิบัติการของเราอ่าน DNA ของคุณ 700,000 ตำแหน่ง'],
        ['จากรหัสสู่ชีวิตประจำวัน', 'ร่างกายคุณรับกาแฟ คาร์โบไฮเดรต การนอน และการออกกำลังกายอย่างไร ความต่างเล็ก ๆ ที่มีความหมาย'],
        ['รายงานที่ใช้ได้ตลอด', 'DNA ไม่เปลี่ยน แต่ความรู้ใหม่มีเสมอ รายงานใหม่จะเพิ่มให้คุณเอง'],
      ],
    },
    'zh-HK': {
      title: 'DNA 告訴你的事',
      lead: '一半來自媽媽，一半來自爸爸，世上只此一份。',
      sections: [
        ['一支小小的試管', '少量唾液就足夠。化驗所會讀取你 DNA 上 70 萬個位置。'],
        ['由密碼到習慣', '你怎樣消化咖啡和碳水化合物、怎樣睡眠和運動：小分別，大影響。'],
        ['歷久常新的報告', 'DNA 不變，科學日新月異。新報告會自動出現。'],
      ],
    },
  },
}
