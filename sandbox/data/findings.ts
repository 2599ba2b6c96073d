/*
 * Holds the detailed DNA results behind the reports: an introduction, then findings that each tie
 * one gene to a level and a piece of advice. The table is built once, while the module loads, and
 * each entry passes through `finding`, which packs three advice texts into a `Localized`. A lookup
 * by report key gives the whole report in one object, or undefined for a key that is not in the
 * table. No profile or kit plays a part in it, so callers share the same objects. `dna_summary.ts`
 * repeats some of the levels and has to be edited together with this table.
 */
import { type Localized, localized } from './localized'

/**
 * Says how strong the named trait is, not whether that is good. `high` is welcome for `endurance`
 * but unwelcome for `lactose`, and `low` for `injury` goes with sturdy tendons. It has to be read
 * together with the name: "Iron need" with `low` means that no extra iron is needed.
 */
export type Level = 'low' | 'normal' | 'high'

/**
 * One row of a report. The fields are readonly because all lookups share the same object. The
 * compiler rejects assignments to them, but the object is not frozen at run time.
 */
export interface Finding {
  /**
   * No two findings in the table have the same key, not even in different reports. The compiler
   * does not check this, because findings are plain array items, so a new key has to be compared
   * with the others by hand.
   */
  readonly key: string
  /**
   * A gene symbol such as `GC` is the same in all languages, so it is a plain string and not a
   * `Localized`.
   */
  readonly gene: string
  /**
   * The level is not part of the name, so the two have to make sense side by side, as in "Caffeine
   * sensitivity" with `high`.
   */
  readonly name: Localized
  /**
   * Has to agree with `advice`, which is written for this one level. Turning `sun` from `normal`
   * to `high` would leave a text that says the user burns about as fast as others.
   */
  readonly level: Level
  /**
   * Carries all three translations, so a caller can switch the language without a new lookup.
   */
  readonly advice: Localized
}

/**
 * One report: a lead text and its rows. The interface is not exported, so other modules get at
 * this type through `findingsOf`.
 */
interface Findings {
  /**
   * Introduces the report as a whole without naming a level, so it stays true when the findings
   * below it change.
   */
  readonly about: Localized
  /**
   * The rows are not sorted by level: `sleep` runs high, normal, high. Their number differs too,
   * with three for `sleep` and two for `medicines`, so callers can't count on a fixed length.
   */
  readonly findings: readonly Finding[]
}

/** DNA results, keyed by report. All kits have the same results. */
export const findingsOf: Readonly<Record<string, Findings | undefined>> = {
  nutrition: {
    about: localized(
      'How your body uses what you eat, and which vitamins it asks for.',
      'ร่างกายของคุณใช้สารอาหารอย่างไร และต้องการวิตามินตัวไหนเป็นพิเศษ',
      '你的身體如何運用營養，以及特別需要哪些維他命。',
    ),
    findings: [
      finding('vitamin-d', 'GC', 'high', localized('Vitamin D need', 'ความต้องการวิตามินดี', '維他命 D 需求'), [
        'Your body turns less sunlight into vitamin D than most. Fish, eggs and 15 minutes of morning sun help.',
        'ร่างกายของคุณสร้างวิตามินดีจากแสงแดดได้น้อยกว่าคนทั่วไป ลองกินปลาและไข่ แล้วรับแดดเช้าสัก 15 นาที',
        '你的身體經陽光製造維他命 D 的能力較低。多吃魚和雞蛋，早上曬 15 分鐘太陽會有幫助。',
      ]),
      finding(
        'vitamin-b12',
        'FUT2',
        'normal',
        localized('Vitamin B12 need', 'ความต้องการวิตามินบี 12', '維他命 B12 需求'),
        [
          'You take up vitamin B12 as well as most people do. A varied diet is all you need.',
          'คุณดูดซึมวิตามินบี 12 ได้ดีเหมือนคนทั่วไป แค่กินอาหารให้หลากหลายก็พอ',
          '你吸收維他命 B12 的能力與一般人相若，飲食多元化便足夠。',
        ],
      ),
      finding('iron', 'TMPRSS6', 'low', localized('Iron need', 'ความต้องการธาตุเหล็ก', '鐵質需求'), [
        'You keep iron well. There is no need for more unless your doctor says so.',
        'ร่างกายของคุณเก็บธาตุเหล็กได้ดี ไม่ต้องเสริมเพิ่มถ้าแพทย์ไม่ได้แนะนำ',
        '你的身體能好好儲存鐵質，除非醫生建議，否則無須額外補充。',
      ]),
    ],
  },
  'food-sensitivity': {
    about: localized(
      'Which foods your body finds hard to handle.',
      'อาหารแบบไหนที่ร่างกายของคุณรับมือได้ยาก',
      '哪些食物會令你的身體較難適應。',
    ),
    findings: [
      finding('lactose', 'MCM6', 'high', localized('Trouble with milk', 'ปัญหาการย่อยนม', '牛奶不耐'), [
        'Milk can weigh on your stomach as you grow older. Yoghurt and hard cheese are easier.',
        'ยิ่งอายุมากขึ้น นมอาจทำให้คุณท้องอืด โยเกิร์ตและชีสแข็งย่อยง่ายกว่า',
        '隨著年紀增長，牛奶可能令你肚脹。乳酪和硬芝士較易消化。',
      ]),
      finding('gluten', 'HLA-DQA1', 'low', localized('Trouble with gluten', 'ปัญหาการย่อยกลูเตน', '麩質不耐'), [
        'Your genes show no sign of trouble with gluten. Enjoy your noodles.',
        'ยีนของคุณไม่มีสัญญาณว่ามีปัญหากับกลูเตน กินบะหมี่ได้อย่างสบายใจ',
        '基因顯示你對麩質並無特別敏感，可以放心吃麵。',
      ]),
      finding('alcohol', 'ALDH2', 'high', localized('Alcohol flush', 'อาการหน้าแดงจากแอลกอฮอล์', '酒後臉紅'), [
        'You break down alcohol slowly: one glass reddens your face. Less is better for you.',
        'ร่างกายของคุณย่อยแอลกอฮอล์ได้ช้า ดื่มแก้วเดียวก็หน้าแดง ยิ่งดื่มน้อยยิ่งดี',
        '你分解酒精較慢，一杯便會臉紅，少喝為妙。',
      ]),
    ],
  },
  sleep: {
    about: localized(
      'Your natural rhythm, and what disturbs it.',
      'จังหวะการนอนตามธรรมชาติของคุณ และสิ่งที่รบกวนการนอน',
      '你的自然作息，以及甚麼會影響它。',
    ),
    findings: [
      finding('caffeine', 'CYP1A2', 'high', localized('Caffeine sensitivity', 'ความไวต่อคาเฟอีน', '咖啡因敏感度'), [
        'Coffee stays in your blood for long. Make the cup after lunch the last one.',
        'กาแฟอยู่ในเลือดของคุณนานกว่าคนอื่น ให้แก้วหลังมื้อเที่ยงเป็นแก้วสุดท้ายของวัน',
        '咖啡在你體內停留較久，午飯後那杯就當作當天最後一杯吧。',
      ]),
      finding('depth', 'ADA', 'normal', localized('Sleep depth', 'ความลึกของการนอน', '睡眠深度'), [
        'You sleep as deeply as most people. A cool, dark room keeps it that way.',
        'คุณหลับลึกพอ ๆ กับคนทั่วไป ห้องที่เย็นและมืดช่วยให้หลับดีแบบนี้ต่อไป',
        '你的睡眠深度與一般人相若，陰涼漆黑的房間有助保持。',
      ]),
      finding('rhythm', 'CLOCK', 'high', localized('Evening type', 'แนวโน้มเป็นคนนอนดึก', '夜貓傾向'), [
        'You wake up slowly and think best in the evening. Light at breakfast sets your clock.',
        'คุณตื่นช้าและหัวแล่นตอนเย็น แสงยามเช้าช่วยตั้งนาฬิกาให้ร่างกาย',
        '你早上較慢熱，晚上思路最清晰。早餐時接觸陽光，有助調校生理時鐘。',
      ]),
    ],
  },
  fitness: {
    about: localized(
      'Which training suits your muscles and your heart.',
      'การออกกำลังกายแบบไหนเหมาะกับกล้ามเนื้อและหัวใจของคุณ',
      '哪種訓練最適合你的肌肉和心臟。',
    ),
    findings: [
      finding('endurance', 'ACTN3', 'high', localized('Endurance', 'ความทนทาน', '耐力'), [
        'Your muscles are made for the long run: cycling, swimming, hiking.',
        'กล้ามเนื้อของคุณเกิดมาเพื่อความอึด เหมาะกับปั่นจักรยาน ว่ายน้ำ และเดินป่า',
        '你的肌肉適合耐力運動：踏單車、游水、行山。',
      ]),
      finding('recovery', 'IL6', 'normal', localized('Recovery', 'การฟื้นตัว', '復原能力'), [
        'A day of rest after hard training is enough for you.',
        'พักหนึ่งวันหลังซ้อมหนักก็เพียงพอสำหรับคุณ',
        '高強度訓練後，休息一天便足夠。',
      ]),
      finding('injury', 'COL5A1', 'low', localized('Risk of injury', 'ความเสี่ยงบาดเจ็บ', '受傷風險'), [
        'Your tendons are sturdy. Warm up all the same.',
        'เส้นเอ็นของคุณแข็งแรงดี แต่ก็อย่าลืมวอร์มอัป',
        '你的筋腱強韌，但也記得熱身。',
      ]),
    ],
  },
  weight: {
    about: localized(
      'What makes it easy or hard for you to keep your weight.',
      'อะไรทำให้คุณคุมน้ำหนักได้ง่ายหรือยาก',
      '有甚麼令你較易或較難保持體重。',
    ),
    findings: [
      finding('exercise', 'ADRB2', 'high', localized('Gain from exercise', 'ผลจากการออกกำลังกาย', '運動成效'), [
        'Moving pays off for you: three brisk walks a week already make a difference.',
        'คุณออกกำลังกายแล้วเห็นผลไว แค่เดินเร็วสัปดาห์ละสามครั้งก็ต่างแล้ว',
        '運動對你特別見效，每星期快走三次已有分別。',
      ]),
      finding('fat', 'FTO', 'high', localized('Storing of fat', 'การสะสมไขมัน', '脂肪積聚'), [
        'Fat stays with you longer than with others. Grill and steam more often than you fry.',
        'ร่างกายของคุณสะสมไขมันได้ง่ายกว่าคนอื่น เลือกย่างหรือนึ่งแทนการทอด',
        '脂肪較易積聚在你身上，多選蒸和烤，少吃煎炸。',
      ]),
      finding('appetite', 'MC4R', 'normal', localized('Appetite', 'ความอยากอาหาร', '食慾'), [
        'You feel full about as soon as others. Eat slowly, and trust the feeling.',
        'คุณอิ่มเร็วพอ ๆ กับคนอื่น กินช้า ๆ แล้วฟังร่างกายตัวเอง',
        '你的飽足感與一般人相若，慢慢吃，相信身體的感覺。',
      ]),
    ],
  },
  skin: {
    about: localized(
      'What your skin asks for, from sun to sleep.',
      'ผิวของคุณต้องการอะไร ตั้งแต่แสงแดดไปจนถึงการพักผ่อน',
      '由陽光到睡眠，看看你的皮膚需要甚麼。',
    ),
    findings: [
      finding('collagen', 'MMP1', 'high', localized('Loss of collagen', 'การสูญเสียคอลลาเจน', '膠原流失'), [
        'Your skin loses firmness early. Vitamin C and enough sleep slow that down.',
        'ผิวของคุณอาจหย่อนคล้อยเร็วกว่าคนอื่น วิตามินซีและการนอนให้พอช่วยชะลอได้',
        '你的皮膚較早失去彈性，維他命 C 和充足睡眠有助減慢。',
      ]),
      finding('sun', 'MC1R', 'normal', localized('Sun sensitivity', 'ความไวต่อแสงแดด', '陽光敏感度'), [
        'You burn about as fast as others. Wear sunscreen from 9 to 4.',
        'ผิวของคุณไหม้แดดเร็วพอ ๆ กับคนอื่น ทากันแดดไว้เสมอช่วง 9 โมงเช้าถึง 4 โมงเย็น',
        '你曬傷的速度與一般人相若，上午 9 時至下午 4 時記得塗防曬。',
      ]),
      finding('dryness', 'FLG', 'low', localized('Dryness', 'ความแห้งของผิว', '乾燥'), [
        'Your skin keeps water well. A light cream will do.',
        'ผิวของคุณกักเก็บน้ำได้ดี ครีมเนื้อบางเบาก็พอ',
        '你的皮膚鎖水力好，用清爽的乳霜便可。',
      ]),
    ],
  },
  heart: {
    about: localized(
      'What your genes say about your heart, and what you can do for it.',
      'ยีนบอกอะไรเกี่ยวกับหัวใจของคุณ และคุณดูแลหัวใจได้อย่างไร',
      '基因透露了你心臟的甚麼，以及你可以怎樣照顧它。',
    ),
    findings: [
      finding('cholesterol', 'APOE', 'high', localized('Cholesterol', 'คอเลสเตอรอล', '膽固醇'), [
        'Yours tends to be high. Oats, nuts and a check once a year keep it in sight.',
        'ของคุณมีแนวโน้มสูง กินข้าวโอ๊ตกับถั่ว แล้วตรวจเลือดปีละครั้ง',
        '你的膽固醇傾向偏高。多吃燕麥和果仁，並每年驗血一次。',
      ]),
      finding('salt', 'ADD1', 'normal', localized('Response to salt', 'การตอบสนองต่อเกลือ', '對鹽分的反應'), [
        'Salt raises your blood pressure no more than that of others.',
        'เกลือไม่ได้ทำให้ความดันของคุณขึ้นมากกว่าคนอื่น',
        '鹽分對你血壓的影響與一般人相若。',
      ]),
      finding('heartbeat', 'PITX2', 'low', localized('Irregular heartbeat', 'หัวใจเต้นผิดจังหวะ', '心律不正'), [
        'Your risk is lower than that of most people.',
        'ความเสี่ยงของคุณต่ำกว่าคนส่วนใหญ่',
        '你的風險低於大部分人。',
      ]),
    ],
  },
  medicines: {
    about: localized(
      'How your body handles common medicines. Show this page to your doctor.',
      'ร่างกายของคุณตอบสนองต่อยาทั่วไปอย่างไร นำหน้านี้ไปให้แพทย์ดูได้',
      '你的身體如何處理常見藥物。你可以給醫生看這一頁。',
    ),
    findings: [
      finding(
        'statins',
        'SLCO1B1',
        'high',
        localized('Side effects of statins', 'ผลข้างเคียงของยาสแตติน', '他汀類藥物副作用'),
        [
          'You may feel them sooner than others. Ask your doctor for a low first dose.',
          'คุณอาจรู้สึกได้เร็วกว่าคนอื่น ปรึกษาแพทย์เรื่องเริ่มยาในขนาดต่ำ',
          '你可能較易出現副作用，可向醫生查詢由低劑量開始。',
        ],
      ),
      finding('painkillers', 'CYP2C9', 'normal', localized('Effect of painkillers', 'ผลของยาแก้ปวด', '止痛藥效用'), [
        'Common painkillers work for you as the leaflet says.',
        'ยาแก้ปวดทั่วไปได้ผลกับคุณตามที่ระบุในเอกสารกำกับยา',
        '一般止痛藥對你的效用與說明書所述相同。',
      ]),
    ],
  },
}

/**
 * A tuple of exactly three, so leaving out a translation fails to compile. The order is that of
 * the parameters of `localized`. Swapping two texts would go unnoticed by the compiler, since all
 * three are strings.
 */
type Texts = [en: string, th: string, hk: string]

/**
 * Has to remain a function declaration. `findingsOf` calls it further up while the module loads,
 * and a `const` arrow function in this place would not be initialised by then and would throw a
 * ReferenceError. The name arrives as a finished `Localized`, but the advice as three loose texts.
 */
function finding(key: string, gene: string, level: Level, name: Localized, advice: Texts): Finding {
  // The spread fills the languages by position. For `iron`, the first text becomes `advice.EN`,
  // the second `advice.TH` and the third `advice.zh_HK`.
  return { key, gene, level, name, advice: localized(...advice) }
}
