/*
 * Builds the news feed of the sandbox: forty posts, each with a title and a teaser in three
 * languages and a few optional extras. The list at the top is written in short form, and the two
 * helpers at the bottom turn the entries into full objects while the module loads. The long text
 * is not here. A post names a topic, and the standard text for it is looked up elsewhere unless
 * the post brings its own body. The topic is imported as a type only, so loading this list does
 * not load those texts.
 */
import { type Localized, localized } from './localized'
import type { Topic } from './post_bodies'

/**
 * The kind is not linked to the optional fields by the types, so the data has to keep the pairing
 * itself: in this list "image" and "challenge" posts have a picture, "video" posts have a video
 * and no picture, and "text" posts have neither. A survey may go without a picture, as post 119
 * does. A "video" post without its video would still compile.
 */
type PostKind = 'text' | 'image' | 'video' | 'challenge' | 'survey'

/**
 * The finished form of a post, with both wordings already passed through localized(). Only the
 * first five fields are certain to be there; code that reads a post must expect the others to be
 * undefined. One flat type serves all kinds, so testing the kind does not narrow the optional
 * fields for the compiler.
 */
export interface Post {
  /**
   * Has to be unique, and for a survey it is also the key under which its questions are stored, so
   * renumbering post 137 would cut it off from them. The numbers fall by one from 140 to 101.
   * Nothing sorts the list, so a new post goes to the top by hand, with 141 as the next number.
   */
  readonly id: number
  readonly kind: PostKind
  /**
   * Selects the caption, the standard paragraphs and the tip. It is independent of the kind:
   * "sleep" is used by image posts, a survey and a video alike. A post with its own body still
   * needs a topic, as post 128 shows with "calm".
   */
  readonly topic: Topic
  readonly title: Localized
  /**
   * Required for all kinds, even where there is no further text. For post 128, whose body is
   * switched off, it holds the whole exercise. It may also state facts that must agree with other
   * data: the teaser of post 137 promises five questions, which is the length of its survey
   * without the closing page.
   */
  readonly teaser: Localized
  /** Name of a drawing in `news_pictures.ts`. */
  readonly picture?: string
  /** Name of the drawing that the sandbox shows as a video. */
  readonly video?: string
  /** Replaces the standard text about the `topic`. "-" means that the post has no body. */
  readonly body?: Localized
  /**
   * How the target is to be read depends on the type: "navigate" in post 135 comes with a path
   * inside the app, while "open_browser" in post 126 comes with a full web address. Both are plain
   * strings, so the compiler notices neither a misspelt type nor a target of the wrong sort. The
   * text on the button is translated like the title.
   */
  readonly button?: { readonly type: string; readonly target: string; readonly text: Localized }
  readonly disableLikes?: boolean
  /**
   * Independent of disableLikes: post 132 sets this one alone, post 116 sets both. The posts that
   * allow comments leave the field out instead of setting it to false, so test whether it is true
   * and do not compare it with false.
   */
  readonly disableComments?: boolean
}

/**
 * Source form of a text, in the order in which localized() takes its arguments. It has to be a
 * tuple of fixed length, because TypeScript refuses to spread a plain string[] into a function
 * with a fixed number of parameters. That also makes a forgotten translation a compile error. The
 * labels are documentation only: Thai in the place of Chinese still compiles.
 */
type Words = readonly [en: string, th: string, hk: string]

/** Newest first. */
export const posts: readonly Post[] = [
  post(140, 'image', 'sleep', { picture: 'sleep' }, [
    ['Early bird or night owl? Ask your genes', 'สายตื่นเช้าหรือสายนอนดึก? ลองถามยีนคุณดู', '早起型還是夜貓子？問問你的基因'],
    [
      'Some of us wake with the sun, others bloom at midnight. Here is how to live with the clock you were born with.',
      'บางคนตื่นพร้อมแสงแรก บางคนสดใสตอนเที่ยงคืน มาดูวิธีใช้ชีวิตให้เข้ากับนาฬิกาในตัวคุณ',
      '有人日出即醒，有人午夜才精神。教你配合天生的生理時鐘生活。',
    ],
  ]),
  post(139, 'challenge', 'water', { picture: 'water' }, [
    ['Seven days, eight glasses', '7 วัน วันละ 8 แก้ว', '七日八杯水挑戰'],
    [
      'Drink eight glasses of water a day for a week. Your skin, your head and your energy will thank you.',
      'ดื่มน้ำวันละ 8 แก้วให้ครบหนึ่งสัปดาห์ แล้วผิว สมอง และพลังงานของคุณจะขอบคุณ',
      '連續一星期每日飲八杯水，皮膚、頭腦和體力都會多謝你。',
    ],
  ]),
  post(138, 'video', 'calm', { video: 'stretch' }, [
    ['Five minutes to a softer back', 'ยืดหลัง 5 นาที สบายทั้งวัน', '五分鐘放鬆腰背'],
    [
      'A short film with four gentle stretches that you can do beside your desk.',
      'คลิปสั้น ๆ กับ 4 ท่ายืดเบา ๆ ทำข้างโต๊ะทำงานได้เลย',
      '短片示範四個溫和的伸展動作，坐在辦公桌旁也做得到。',
    ],
  ]),
  post(137, 'survey', 'sleep', { picture: 'sleep-2' }, [
    ['How did you sleep this week?', 'สัปดาห์นี้คุณหลับเป็นอย่างไรบ้าง', '這星期睡得好嗎？'],
    [
      'Five quick questions. Your answers help us to choose what to write about next.',
      '5 คำถามสั้น ๆ คำตอบของคุณช่วยให้เราเลือกเรื่องที่จะเขียนต่อไป',
      '五條簡單問題，你的答案會幫我們決定下次寫甚麼。',
    ],
  ]),
  post(136, 'text', 'coffee', {}, [
    ['Is your afternoon coffee keeping you up?', 'กาแฟตอนบ่ายทำให้คุณนอนไม่หลับหรือเปล่า', '下午那杯咖啡，害你失眠？'],
    [
      'Half of us break caffeine down slowly. If you are one of them, the cup at three is still there at ten.',
      'คนครึ่งหนึ่งสลายคาเฟอีนได้ช้า ถ้าคุณเป็นหนึ่งในนั้น แก้วตอนบ่ายสามจะยังอยู่ถึงสี่ทุ่ม',
      '一半人代謝咖啡因較慢。如果你是其中之一，下午三點那杯到晚上十點仍在發揮作用。',
    ],
  ]),
  post(
    135,
    'image',
    'app',
    { picture: 'phone', button: button('navigate', '/report', ['Open my reports', 'เปิดรายงานของฉัน', '打開我的報告']) },
    [
      ['New: your reports in one tap', 'ใหม่! เปิดรายงานได้ในแตะเดียว', '全新：一按即看報告'],
      [
        'We have tidied up. Everything about you is now in one place, and easier to read.',
        'เราจัดบ้านใหม่แล้ว ทุกเรื่องของคุณอยู่รวมกันในที่เดียว และอ่านง่ายขึ้น',
        '我們重新整理過，所有關於你的資料都集中在一處，更易閱讀。',
      ],
    ],
  ),
  post(134, 'image', 'food', { picture: 'bowl' }, [
    ['A breakfast that lasts until lunch', 'มื้อเช้าที่อยู่ท้องถึงเที่ยง', '飽足到午餐的早餐'],
    [
      'Swap white toast for oats, add a spoon of seeds and some fruit. Ready in four minutes.',
      'เปลี่ยนขนมปังขาวเป็นข้าวโอ๊ต เติมเมล็ดพืชหนึ่งช้อนกับผลไม้ เสร็จใน 4 นาที',
      '以燕麥代替白麵包，加一匙種子和水果，四分鐘完成。',
    ],
  ]),
  post(133, 'challenge', 'fitness', { picture: 'run' }, [
    ['Walk 8,000 steps, three days in a row', 'เดินให้ครบ 8,000 ก้าว 3 วันติด', '連續三日行 8,000 步'],
    [
      'Take the stairs, get off one stop early, walk while you talk. Every step counts.',
      'ขึ้นบันได ลงรถก่อนหนึ่งป้าย เดินไปคุยไป ทุกก้าวนับหมด',
      '行樓梯、早一個站落車、邊行邊傾電話，每一步都算。',
    ],
  ]),
  post(132, 'text', 'science', { disableComments: true }, [
    ['What a variant is, in one minute', 'ยีนแปรผันคืออะไร เข้าใจใน 1 นาที', '一分鐘明白甚麼是基因變異'],
    [
      'Three billion letters, and yours differ from your neighbour’s in about one of a thousand.',
      'รหัสสามพันล้านตัวอักษร ของคุณต่างจากเพื่อนบ้านราวหนึ่งในพัน',
      '三十億個字母之中，你和鄰居大約每千個才有一個不同。',
    ],
  ]),
  post(131, 'video', 'heart', { video: 'heart' }, [
    ['What your heart does while you rest', 'หัวใจทำอะไรตอนคุณพัก', '休息時，你的心臟在做甚麼？'],
    [
      'Dr. Nisa explains resting pulse, and why a lower one is often good news.',
      'คุณหมอนิสาเล่าเรื่องชีพจรขณะพัก และทำไมเลขที่ต่ำลงมักเป็นข่าวดี',
      'Nisa 醫生講解靜止心率，以及為何數字較低多數是好消息。',
    ],
  ]),
  post(130, 'image', 'skin', { picture: 'sun' }, [
    ['Sunscreen on a rainy day?', 'ฝนตกยังต้องทากันแดดไหม', '下雨天也要塗防曬？'],
    [
      'Clouds let through most of the rays that age the skin. A little every morning goes a long way.',
      'เมฆปล่อยให้รังสีที่ทำให้ผิวแก่ผ่านมาเกือบหมด ทาทุกเช้านิดเดียวก็ต่างมาก',
      '雲層擋不住大部分令皮膚老化的光線。每朝塗一點，效果很不同。',
    ],
  ]),
  post(129, 'survey', 'food', { picture: 'market' }, [
    ['What do you love to eat?', 'คุณชอบกินอะไร', '你最愛吃甚麼？'],
    [
      'Tell us your favourites, and we will look for recipes that fit your DNA.',
      'บอกเมนูโปรดของคุณ แล้วเราจะหาสูตรที่เข้ากับ DNA ของคุณ',
      '告訴我們你的喜好，我們會找適合你 DNA 的食譜。',
    ],
  ]),
  post(128, 'text', 'calm', { body: localized('-', '-', '-') }, [
    ['Breathe in for four, out for six', 'หายใจเข้า 4 ออก 6', '吸氣四秒，呼氣六秒'],
    [
      'Do it five times, right now. That is all for today.',
      'ทำห้าครั้ง ตอนนี้เลย วันนี้มีเท่านี้',
      '現在就做五次。今日就這麼簡單。',
    ],
  ]),
  post(127, 'image', 'family', { picture: 'family' }, [
    ['Why siblings differ so much', 'ทำไมพี่น้องถึงไม่เหมือนกันเลย', '為何兄弟姊妹可以差這麼遠？'],
    [
      'You share half your genes with your sister, but never the same half as your brother.',
      'คุณกับน้องสาวมียีนร่วมกันครึ่งหนึ่ง แต่ไม่ใช่ครึ่งเดียวกับที่ร่วมกับน้องชาย',
      '你和妹妹有一半基因相同，但和弟弟相同的卻是另一半。',
    ],
  ]),
  post(
    126,
    'image',
    'gift',
    {
      picture: 'gift',
      button: button('open_browser', 'https://velmor.example/news/gift', [
        'See the gift boxes',
        'ดูกล่องของขวัญ',
        '看看禮盒',
      ]),
    },
    [
      ['A present that is about them', 'ของขวัญที่เล่าเรื่องของเขา', '一份關於他們的禮物'],
      [
        'Our gift boxes are back, with a card that you write yourself.',
        'กล่องของขวัญกลับมาแล้ว พร้อมการ์ดที่คุณเขียนเอง',
        '禮盒回歸，附上由你親手寫的心意卡。',
      ],
    ],
  ),
  post(125, 'challenge', 'food', { picture: 'bowl-2' }, [
    ['One meal without meat', 'หนึ่งมื้อไม่มีเนื้อสัตว์', '素食一餐挑戰'],
    [
      'Once this week, let vegetables take the main part. Tofu and mushrooms help.',
      'สัปดาห์นี้หนึ่งมื้อ ให้ผักเป็นพระเอก เต้าหู้กับเห็ดช่วยได้',
      '這星期找一餐，由蔬菜做主角，豆腐和菇類都是好幫手。',
    ],
  ]),
  post(124, 'video', 'science', { video: 'laboratory' }, [
    ['A day in our laboratory', 'หนึ่งวันในห้องแล็บของเรา', '我們化驗所的一天'],
    [
      'Follow a small tube from the post bag to the report on your phone.',
      'ตามหลอดเล็ก ๆ จากถุงไปรษณีย์จนถึงรายงานในมือถือคุณ',
      '跟着一支小試管，由郵袋一直走到你手機上的報告。',
    ],
  ]),
  post(123, 'image', 'coffee', { picture: 'coffee' }, [
    ['Black, with milk, or not at all', 'ดำ ใส่นม หรือไม่ดื่มเลย', '齋啡、奶啡，還是不喝？'],
    [
      'How much coffee is good for you depends on a single gene. Meet CYP1A2.',
      'ดื่มกาแฟได้แค่ไหนขึ้นกับยีนตัวเดียว มารู้จัก CYP1A2',
      '你適合喝多少咖啡，取決於一個基因：CYP1A2。',
    ],
  ]),
  post(122, 'text', 'weather', {}, [
    ['Dust season: three habits that help', 'ฤดูฝุ่น: 3 นิสัยที่ช่วยได้', '空氣差的日子：三個好習慣'],
    [
      'Check the air before you run, close the windows at noon, rinse your nose at night.',
      'เช็กอากาศก่อนวิ่ง ปิดหน้าต่างช่วงเที่ยง ล้างจมูกก่อนนอน',
      '跑步前看空氣指數、中午關窗、睡前洗鼻。',
    ],
  ]),
  post(121, 'image', 'heart', { picture: 'heart-2' }, [
    ['Salt: how little is enough', 'เค็มแค่ไหนถึงพอดี', '鹽：多少才足夠？'],
    [
      'One teaspoon a day, all in all. Most of it hides in sauces.',
      'วันละหนึ่งช้อนชา รวมทุกอย่างแล้ว ส่วนใหญ่ซ่อนอยู่ในน้ำจิ้ม',
      '每日總共一茶匙。大部分藏在醬汁之中。',
    ],
  ]),
  post(120, 'image', 'fitness', { picture: 'run-2' }, [
    ['Sprinter or marathon runner?', 'สายสปรินต์หรือสายมาราธอน', '短跑型還是馬拉松型？'],
    [
      'Your muscles have a favourite distance. Train with it, and the other one comes easier too.',
      'กล้ามเนื้อของคุณมีระยะโปรด ซ้อมให้ตรง แล้วอีกแบบก็จะง่ายขึ้นด้วย',
      '你的肌肉有自己喜歡的距離。順着它訓練，另一種也會變得輕鬆。',
    ],
  ]),
  post(119, 'survey', 'app', {}, [
    ['How do you like the new app?', 'คุณชอบแอปใหม่แค่ไหน', '喜歡新版應用程式嗎？'],
    [
      'Praise is nice, honest words are better. It takes one minute.',
      'คำชมก็ดี แต่คำพูดตรง ๆ ดีกว่า ใช้เวลาแค่นาทีเดียว',
      '讚賞固然好，坦白更好。只需一分鐘。',
    ],
  ]),
  post(118, 'video', 'food', { video: 'bowl' }, [
    ['Cook with us: rainbow bowl', 'เข้าครัวกับเรา: ข้าวหน้าสายรุ้ง', '一起下廚：彩虹碗'],
    ['Seven colours, one pan, fifteen minutes.', 'เจ็ดสี หนึ่งกระทะ สิบห้านาที', '七種顏色、一隻鑊、十五分鐘。'],
  ]),
  post(117, 'image', 'sleep', { picture: 'sleep-2' }, [
    ['The perfect nap is shorter than you think', 'งีบที่ดีที่สุดสั้นกว่าที่คิด', '完美小睡比你想像中短'],
    [
      'Twenty minutes refresh you. Forty make you groggy.',
      'ยี่สิบนาทีสดชื่น สี่สิบนาทีมึน',
      '二十分鐘令人精神，四十分鐘反而更累。',
    ],
  ]),
  post(116, 'text', 'family', { disableLikes: true, disableComments: true }, [
    ['Our phone lines over the holidays', 'เวลารับสายช่วงวันหยุด', '假期熱線服務時間'],
    [
      'From 31 December to 2 January we answer from 10 to 16. The chat is open all day.',
      'วันที่ 31 ธันวาคม ถึง 2 มกราคม รับสาย 10.00–16.00 น. ส่วนแชตเปิดทั้งวัน',
      '12 月 31 日至 1 月 2 日，熱線服務時間為 10 時至 16 時，網上對話全日開放。',
    ],
  ]),
  post(115, 'image', 'food', { picture: 'market-2' }, [
    ['Shop the rainbow at your wet market', 'เดินตลาดสดให้ได้ครบทุกสี', '街市買齊彩虹色'],
    [
      'Red for the heart, green for the bones, purple for the head. Fill the basket with all of them.',
      'แดงเพื่อหัวใจ เขียวเพื่อกระดูก ม่วงเพื่อสมอง ใส่ตะกร้าให้ครบ',
      '紅色護心、綠色健骨、紫色補腦，統統放進菜籃。',
    ],
  ]),
  post(114, 'challenge', 'calm', { picture: 'stretch-2' }, [
    ['No screen after ten', 'หลังสี่ทุ่มไม่แตะจอ', '十點後不看螢幕'],
    [
      'Leave the phone in the kitchen for three nights, and see how you wake up.',
      'วางมือถือไว้ในครัวสามคืน แล้วดูว่าตื่นมารู้สึกอย่างไร',
      '連續三晚把手機留在廚房，看看早上醒來有何分別。',
    ],
  ]),
  post(113, 'video', 'fitness', { video: 'run' }, [
    ['Run without pain: a trainer shows how', 'วิ่งไม่เจ็บ โค้ชสอนเอง', '跑步不受傷：教練示範'],
    [
      'Shorter steps, softer landing. Watch it once before your next run.',
      'ก้าวสั้นลง ลงเท้าเบาขึ้น ดูสักรอบก่อนออกวิ่งครั้งหน้า',
      '步幅短一點，落地輕一點。下次跑步前先看一次。',
    ],
  ]),
  post(112, 'image', 'skin', { picture: 'sun-2' }, [
    ['Vitamin D without a sunburn', 'ได้วิตามินดีโดยไม่ไหม้แดด', '吸收維他命 D 又不曬傷'],
    [
      'Ten minutes before nine, arms and face. That is enough for most of us.',
      'สิบนาทีก่อนเก้าโมง แขนกับหน้า แค่นี้ก็พอสำหรับคนส่วนใหญ่',
      '早上九時前曬十分鐘手臂和面部，對大多數人已足夠。',
    ],
  ]),
  post(111, 'text', 'coffee', {}, [
    ['Tea counts, too', 'ชาก็นับด้วย', '茶也計算在內'],
    [
      'A large milk tea holds as much caffeine as a small espresso, and eight spoons of sugar.',
      'ชานมแก้วใหญ่มีคาเฟอีนเท่าเอสเพรสโซแก้วเล็ก กับน้ำตาลอีกแปดช้อน',
      '一杯大珍珠奶茶的咖啡因等於一小杯特濃咖啡，還有八茶匙糖。',
    ],
  ]),
  post(110, 'image', 'science', { picture: 'laboratory-2' }, [
    ['Your data sleeps in a safe', 'ข้อมูลของคุณนอนอยู่ในตู้เซฟ', '你的資料安放在保險庫'],
    [
      'Who can read your DNA? You, and whoever you show it to. Here is how we see to that.',
      'ใครอ่าน DNA ของคุณได้บ้าง มีแค่คุณกับคนที่คุณให้ดู นี่คือวิธีที่เราดูแล',
      '誰可以看你的 DNA？只有你，以及你願意分享的人。看看我們如何保護它。',
    ],
  ]),
  post(109, 'survey', 'fitness', { picture: 'run' }, [
    ['What keeps you from exercise?', 'อะไรทำให้คุณไม่ได้ออกกำลังกาย', '甚麼令你抽不出時間運動？'],
    [
      'No time, no wish, no company? Tell us, and we will look for a way.',
      'ไม่มีเวลา ไม่มีใจ หรือไม่มีเพื่อน บอกเรามา เดี๋ยวช่วยหาทาง',
      '沒時間、沒動力，還是沒有伴？告訴我們，一起想辦法。',
    ],
  ]),
  post(108, 'image', 'weather', { picture: 'weather' }, [
    ['Why some of us sneeze in spring', 'ทำไมบางคนจามทุกหน้าหนาว', '為何有人一轉季就打噴嚏？'],
    [
      'Allergies run in families. What you can do before the season begins.',
      'ภูมิแพ้ส่งต่อกันในครอบครัว มาดูว่าเตรียมตัวก่อนถึงฤดูได้อย่างไร',
      '敏感會遺傳。教你在季節來臨前做好準備。',
    ],
  ]),
  post(107, 'video', 'sleep', { video: 'sleep' }, [
    ['A bedtime story for grown-ups', 'นิทานก่อนนอนสำหรับผู้ใหญ่', '給大人的睡前故事'],
    [
      'Ten quiet minutes. Most listeners miss the end.',
      'สิบนาทีเงียบ ๆ คนฟังส่วนใหญ่ไม่เคยได้ยินตอนจบ',
      '寧靜十分鐘，大部分人都聽不到結局。',
    ],
  ]),
  post(106, 'image', 'water', { picture: 'water-2' }, [
    ['Lemon water: myth or magic?', 'น้ำมะนาว ดีจริงหรือแค่เล่าต่อกันมา', '檸檬水：神話還是魔法？'],
    [
      'It does not melt fat. It does make you drink more, and that is worth a lemon.',
      'มันไม่ได้ละลายไขมัน แต่ทำให้คุณดื่มน้ำมากขึ้น แค่นี้ก็คุ้มมะนาวแล้ว',
      '它不會溶脂，但會令你多喝水，這已值回一個檸檬。',
    ],
  ]),
  post(105, 'challenge', 'family', { picture: 'family-2' }, [
    ['Call somebody who knew you as a child', 'โทรหาคนที่รู้จักคุณตั้งแต่เด็ก', '致電一個看着你長大的人'],
    [
      'Good company lengthens life, they say. Ask how they are, and about your family’s health.',
      'เขาว่าคนรอบตัวดีช่วยให้อายุยืน ถามสารทุกข์สุกดิบ แล้วถามเรื่องสุขภาพของคนในบ้านด้วย',
      '有好的陪伴，人會更長壽。問候一下，也順道了解家族的健康。',
    ],
  ]),
  post(104, 'text', 'heart', {}, [
    ['Stairs beat the lift', 'บันไดชนะลิฟต์', '樓梯勝過升降機'],
    [
      'Four floors a day make a fitter heart in eight weeks.',
      'วันละสี่ชั้น แปดสัปดาห์หัวใจแข็งแรงขึ้น',
      '每日四層，八星期後心臟更強壯。',
    ],
  ]),
  post(103, 'image', 'gift', { picture: 'gift-2' }, [
    ['You have walked 1 million steps with us', 'คุณเดินกับเรามาแล้ว 1 ล้านก้าว', '你們已一起走了一百萬步'],
    [
      'All of you together, in one weekend. We are proud, and a little out of breath.',
      'ทุกคนรวมกันในสุดสัปดาห์เดียว เราภูมิใจ และหอบนิดหน่อย',
      '大家合力，只用了一個週末。我們很自豪，也有點喘。',
    ],
  ]),
  post(102, 'image', 'calm', { picture: 'stretch' }, [
    ['Born worrier? There is a gene for that', 'ขี้กังวลแต่เกิด? มียีนสำหรับเรื่องนี้', '天生愛擔心？也和基因有關'],
    [
      'Worriers plan better. How to keep the good side of it.',
      'คนขี้กังวลวางแผนเก่งกว่า มาดูวิธีเก็บข้อดีนี้ไว้',
      '愛擔心的人更善於計劃。教你保留它好的一面。',
    ],
  ]),
  post(101, 'image', 'app', { picture: 'phone-2' }, [
    ['Welcome to Velmor', 'ยินดีต้อนรับสู่ Velmor', '歡迎來到 Velmor'],
    [
      'Good to have you here. This is where you find something to read every day.',
      'ดีใจที่คุณมา ที่นี่มีเรื่องให้อ่านทุกวัน',
      '很高興你加入。每日都可以在這裏找到值得一讀的內容。',
    ],
  ]),
]

/**
 * Turns the short form of an entry into a Post. The list above calls it while the module loads,
 * before this line is reached, so it has to stay a hoisted function declaration; a const would
 * throw. Omit keeps the fields that have their own parameter out of "more", so a literal with an
 * id or title in it does not compile. The last argument is a pair, title first and teaser second.
 * Both halves have the same type, so the compiler does not notice when they are swapped.
 */
function post(
  id: number,
  kind: PostKind,
  topic: Topic,
  more: Omit<Post, 'id' | 'kind' | 'topic' | 'title' | 'teaser'>,
  [title, teaser]: readonly [Words, Words],
): Post {
  // The extras are spread last, which means they would win over a field of the same name; the
  // parameter type is what prevents such a clash. Spreading adds only what was passed. Post 136
  // passes {} and ends up with exactly id, kind, topic, title and teaser, with no empty picture or
  // button among its keys. The copy is shallow, so a button or body is the very object that the
  // caller made.
  return { id, kind, topic, title: localized(...title), teaser: localized(...teaser), ...more }
}

/**
 * Builds the value for the "button" extra, and like post() it must stay hoisted because the list
 * calls it during loading. The return type is taken from the optional field and so includes
 * undefined, although an object always comes back. That does no harm when the result goes straight
 * into a post, but with strict null checks, code that wants to read its text has to narrow the
 * type first.
 */
function button(type: string, target: string, text: Words): Post['button'] {
  // Only the words are converted; type and target pass through unchanged and unchecked. For post
  // 135 this gives the type "navigate", the target "/report" and the text localized('Open my
  // reports', …) with the Thai and Chinese words as second and third argument.
  return { type, target, text: localized(...text) }
}
