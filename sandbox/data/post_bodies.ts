/*
 * Supplies the standard article text for posts, grouped by topic, and derives from the same object
 * which topics a post may have. The texts pass through localized() while the module loads, so they
 * are built once and then shared by the posts that name the topic. A post carries just the key of
 * its topic, and a body of its own takes the place of the standard text. Because the type Topic
 * follows from the data, a new entry is a new topic at once, with no second list to keep in step.
 */
import { type Localized, localized } from './localized'

/**
 * Sets the shape that an entry must have. It serves only the check at the end of the object and is
 * not exported, so other modules see the exact type of the data instead of this one. The three
 * parts are all required: a topic without a tip does not compile. A part that reads the same in
 * each language, like the caption of "app", still passes its word three times.
 */
interface TopicTexts {
  /** Shown above the title. */
  readonly caption: Localized
  /**
   * The order matters, because a second paragraph may lean on the first: in "sleep", "The other
   * half" makes sense only after "About half of its pace". The array has to be readonly here,
   * since "as const" below turns the literals into readonly tuples, and those cannot be assigned
   * to a mutable array type. The topics have two paragraphs apiece at present, but this type would
   * accept one, five or none, so code written against it should loop and not rely on a second
   * element.
   */
  readonly paragraphs: readonly Localized[]
  /**
   * Kept apart from the paragraphs, so it can be read without knowing how many of them there are.
   * It belongs to the topic and not to a post: posts 140, 137, 117 and 107 have the topic "sleep"
   * and so lead to the same sentence about dimming the lights. A tip must therefore suit all posts
   * of its topic.
   */
  readonly tip: Localized
}

/**
 * "satisfies" checks the entries against TopicTexts but keeps the inferred type with its literal
 * keys. An annotation of Record<string, TopicTexts> would widen the keys to string, and Topic
 * would then accept misspelt names. "as const" makes properties and paragraph lists readonly for
 * the compiler, without freezing them at run time. The arguments of localized() go English, Thai,
 * Chinese. All three are strings, so two swapped languages still compile and are noticed only when
 * somebody reads the text.
 */
export const textsByTopic = {
  sleep: {
    caption: localized('Sleep', 'การนอน', '睡眠'),
    paragraphs: [
      localized(
        'Your body follows a clock of its own. It decides when you grow tired, when you are hungry and when you think best. About half of its pace is written in your genes.',
        'ร่างกายมีนาฬิกาของตัวเอง คอยบอกว่าเมื่อไรง่วง เมื่อไรหิว และเมื่อไรหัวแล่นที่สุด จังหวะของมันราวครึ่งหนึ่งเขียนไว้ในยีนของคุณ',
        '身體有自己的時鐘，決定你何時疲倦、何時肚餓、何時頭腦最清晰。它的快慢約有一半寫在你的基因裏。',
      ),
      localized(
        'The other half is up to you: light in the morning, a calm evening, and the same bedtime on most days. After two weeks the difference shows.',
        'อีกครึ่งอยู่ที่คุณ รับแสงตอนเช้า ทำเย็นให้สงบ และเข้านอนเวลาเดิมเกือบทุกวัน สองสัปดาห์ก็เห็นความต่าง',
        '另一半由你掌握：早上曬曬太陽、晚上放鬆，盡量每日準時上床。兩星期後便會看到分別。',
      ),
    ],
    tip: localized('Dim the lights an hour before you go to bed.', 'หรี่ไฟหนึ่งชั่วโมงก่อนเข้านอน', '睡前一小時把燈光調暗。'),
  },
  food: {
    caption: localized('Eat well', 'กินดี', '飲食'),
    paragraphs: [
      localized(
        'No plate suits everybody. Some of us live well on rice and fruit, others feel better with more fish and eggs. Your nutrition report shows which one you are.',
        'ไม่มีจานไหนเหมาะกับทุกคน บางคนสบายตัวกับข้าวและผลไม้ บางคนดีกว่าถ้าได้ปลากับไข่เพิ่ม รายงานโภชนาการบอกได้ว่าคุณเป็นแบบไหน',
        '沒有一種飲食適合所有人。有人多吃飯和水果便很舒服，有人則需要更多魚和雞蛋。營養報告會告訴你屬於哪一種。',
      ),
      localized(
        'One rule helps everybody: half of the plate is for vegetables. Begin with them, and you will be full sooner.',
        'มีกฎข้อเดียวที่ช่วยทุกคน ครึ่งจานเป็นผัก เริ่มกินจากผักก่อน แล้วจะอิ่มเร็วขึ้น',
        '有一條規則人人適用：半碟是蔬菜。先吃菜，會較快飽。',
      ),
    ],
    tip: localized(
      'Keep cut fruit at eye level in the fridge.',
      'วางผลไม้ที่หั่นแล้วไว้ระดับสายตาในตู้เย็น',
      '把切好的水果放在雪櫃中與視線平行的位置。',
    ),
  },
  coffee: {
    caption: localized('Caffeine', 'คาเฟอีน', '咖啡因'),
    paragraphs: [
      localized(
        'An enzyme in your liver breaks caffeine down. Fast ones need four hours for a cup, slow ones up to ten.',
        'เอนไซม์ในตับคอยสลายคาเฟอีน คนที่สลายเร็วใช้เวลาสี่ชั่วโมงต่อแก้ว คนที่ช้าอาจถึงสิบชั่วโมง',
        '肝臟中的酵素負責分解咖啡因。快的人四小時便處理好一杯，慢的人可能要十小時。',
      ),
      localized(
        'If you lie awake, try a week without coffee after lunch. It costs nothing, and you will know.',
        'ถ้านอนไม่หลับ ลองงดกาแฟหลังมื้อเที่ยงสักหนึ่งสัปดาห์ ไม่เสียอะไร แล้วคุณจะรู้คำตอบ',
        '如果難以入睡，試試一星期午餐後不喝咖啡。不花分文，答案自然知曉。',
      ),
    ],
    tip: localized(
      'Decaf keeps the ritual and leaves out the jitters.',
      'ดีแคฟยังได้บรรยากาศเดิม แต่ไม่ใจสั่น',
      '低因咖啡保留儀式感，但不會心跳加速。',
    ),
  },
  fitness: {
    caption: localized('Move', 'ขยับตัว', '運動'),
    paragraphs: [
      localized(
        'Thirty minutes a day, five days a week: that is what most studies agree on. They need not be in one piece.',
        'วันละ 30 นาที สัปดาห์ละ 5 วัน คือสิ่งที่งานวิจัยส่วนใหญ่เห็นตรงกัน และไม่จำเป็นต้องรวดเดียว',
        '每星期五日、每日三十分鐘，是大部分研究的共識，而且可以分段完成。',
      ),
      localized(
        'Choose something that you would do anyway. Dancing in the kitchen counts, and so does the way to the market.',
        'เลือกสิ่งที่คุณทำอยู่แล้ว เต้นในครัวก็นับ เดินไปตลาดก็ใช่',
        '選你本來就會做的事。在廚房跳舞算數，行路去街市也算。',
      ),
    ],
    tip: localized('Lay out your shoes the evening before.', 'เตรียมรองเท้าไว้ตั้งแต่คืนก่อน', '前一晚先準備好運動鞋。'),
  },
  calm: {
    caption: localized('Take it easy', 'ผ่อนคลาย', '放鬆'),
    paragraphs: [
      localized(
        'Stress is not the enemy. It becomes one when it does not end. A few quiet minutes tell your body that the danger is over.',
        'ความเครียดไม่ใช่ศัตรู แต่จะเป็นเมื่อมันไม่ยอมจบ ความเงียบไม่กี่นาทีช่วยบอกร่างกายว่าพ้นอันตรายแล้ว',
        '壓力不是敵人，沒完沒了才是。幾分鐘的寧靜，足以告訴身體危險已過去。',
      ),
      localized(
        'Sit down, let your shoulders drop and breathe out for longer than you breathe in. Your pulse follows.',
        'นั่งลง ปล่อยไหล่ หายใจออกให้ยาวกว่าหายใจเข้า ชีพจรจะค่อย ๆ ช้าลงตาม',
        '坐下，放鬆肩膀，呼氣比吸氣長一點，心跳自然會慢下來。',
      ),
    ],
    tip: localized('Put it into your calendar like a meeting.', 'ลงปฏิทินไว้เหมือนนัดประชุม', '像約會議一樣寫進行事曆。'),
  },
  heart: {
    caption: localized('Heart', 'หัวใจ', '心臟'),
    paragraphs: [
      localized(
        'Your heart beats a hundred thousand times a day. Genes decide part of its risks, and you decide the larger part.',
        'หัวใจเต้นวันละแสนครั้ง ยีนกำหนดความเสี่ยงส่วนหนึ่ง ส่วนที่ใหญ่กว่าอยู่ที่คุณ',
        '心臟每日跳動十萬次。基因決定部分風險，但更大部分由你決定。',
      ),
      localized(
        'Have your blood pressure measured once a year. It takes two minutes, and nobody feels it when it is too high.',
        'วัดความดันปีละครั้ง ใช้เวลาแค่สองนาที เพราะถึงสูงเกินไปก็ไม่มีใครรู้สึกได้เอง',
        '每年量一次血壓，只需兩分鐘，因為血壓過高是感覺不到的。',
      ),
    ],
    tip: localized('Taste first, salt later.', 'ชิมก่อนปรุง', '先試味，後加鹽。'),
  },
  skin: {
    caption: localized('Skin', 'ผิว', '皮膚'),
    paragraphs: [
      localized(
        'Skin remembers every sunburn. How well it repairs itself differs from one of us to the next.',
        'ผิวจำทุกครั้งที่ไหม้แดด แต่ละคนซ่อมแซมผิวได้ดีไม่เท่ากัน',
        '皮膚會記住每次曬傷，而每個人的修復能力都不同。',
      ),
      localized(
        'Shade between eleven and three, a hat, and sunscreen on what is left. That is the whole secret.',
        'หลบแดดช่วงสิบเอ็ดโมงถึงบ่ายสาม ใส่หมวก ที่เหลือทากันแดด ความลับมีเท่านี้',
        '上午十一時至下午三時躲在陰涼處、戴帽，其餘部位塗防曬，秘訣就這麼簡單。',
      ),
    ],
    tip: localized(
      'Two fingers full are enough for face and neck.',
      'ปริมาณสองข้อนิ้วพอดีกับหน้าและคอ',
      '兩隻手指長的份量，足夠塗面和頸。',
    ),
  },
  water: {
    caption: localized('Drink', 'ดื่มน้ำ', '飲水'),
    paragraphs: [
      localized(
        'Two thirds of you are water. Lose a little of it and you grow tired, cross and hungry, in this order.',
        'สองในสามของตัวคุณคือน้ำ ขาดไปนิดเดียวก็จะเพลีย หงุดหงิด แล้วก็หิว ตามลำดับ',
        '人體三分之二是水。少了一點，便會依次感到疲倦、煩躁、肚餓。',
      ),
      localized(
        'A glass after getting up, one with each meal, and a bottle on the desk: that makes eight without counting.',
        'ตื่นมาหนึ่งแก้ว ทุกมื้ออีกมื้อละแก้ว และขวดบนโต๊ะทำงาน รวมแล้วแปดแก้วโดยไม่ต้องนับ',
        '起床一杯、每餐一杯，再在桌上放一樽，不用數也有八杯。',
      ),
    ],
    tip: localized('Add a slice of lime or some mint.', 'ใส่มะนาวสักแว่นหรือใบสะระแหน่', '加一片青檸或幾片薄荷葉。'),
  },
  family: {
    caption: localized('Family', 'ครอบครัว', '家庭'),
    paragraphs: [
      localized(
        'Half of your genes come from your mother, half from your father. Which halves is a matter of chance, each time anew.',
        'ยีนครึ่งหนึ่งมาจากแม่ อีกครึ่งมาจากพ่อ แต่จะเป็นครึ่งไหนนั้นสุ่มใหม่ทุกครั้ง',
        '你的基因一半來自媽媽，一半來自爸爸；至於是哪一半，每次都是隨機的。',
      ),
      localized(
        'That is why it is worth looking at the whole family. In the app you can add everybody who lives with you.',
        'จึงคุ้มที่จะดูทั้งครอบครัว ในแอปคุณเพิ่มทุกคนในบ้านได้',
        '因此值得全家一起了解。你可以在應用程式中加入每位家人。',
      ),
    ],
    tip: localized(
      'Ask your grandparents what runs in the family.',
      'ลองถามปู่ย่าตายายว่าในบ้านมีโรคอะไรบ้าง',
      '問問祖父母，家族有甚麼遺傳病史。',
    ),
  },
  science: {
    caption: localized('Good to know', 'รู้ไว้ใช่ว่า', '知多一點點'),
    paragraphs: [
      localized(
        'DNA is a text of four letters. Where yours differs from that of others, we speak of a variant. Most of them do nothing at all.',
        'DNA คือข้อความที่มีตัวอักษรสี่ตัว ตรงไหนที่ของคุณต่างจากคนอื่น เราเรียกว่าตัวแปรทางพันธุกรรม ส่วนใหญ่ไม่มีผลอะไรเลย',
        'DNA 是由四個字母組成的文本。你與別人不同之處稱為變異，大部分完全沒有影響。',
      ),
      localized(
        'A few tell us something: how you digest milk, how you sleep, which medicine suits you. Those are the ones in your reports.',
        'มีไม่กี่จุดที่บอกอะไรเราได้ เช่น ย่อยนมอย่างไร นอนแบบไหน ยาอะไรเหมาะกับคุณ จุดเหล่านั้นอยู่ในรายงานของคุณ',
        '少數則別具意義：你如何消化牛奶、睡眠如何、哪種藥物適合你。這些都在你的報告裏。',
      ),
    ],
    tip: localized(
      'You decide what happens to your sample, at any time.',
      'คุณตัดสินใจเรื่องตัวอย่างของคุณได้ทุกเมื่อ',
      '你隨時可以決定如何處理自己的樣本。',
    ),
  },
  weather: {
    caption: localized('Air', 'อากาศ', '空氣'),
    paragraphs: [
      localized(
        'On some days the air is better indoors. A look at the index in the morning tells you whether to run or to stretch.',
        'บางวันอากาศในบ้านดีกว่า ดูค่าฝุ่นตอนเช้าแล้วจะรู้ว่าวันนี้ควรวิ่งหรือยืดตัว',
        '有些日子，室內空氣較好。早上看一看指數，便知道該跑步還是在家伸展。',
      ),
      localized(
        'Plants look nice, but clean little. A filter in the bedroom does more.',
        'ต้นไม้สวย แต่ฟอกอากาศได้นิดเดียว เครื่องกรองในห้องนอนช่วยได้มากกว่า',
        '植物好看，但淨化作用有限；在睡房放一部空氣清新機更有效。',
      ),
    ],
    tip: localized('Change your pillowcase twice a week.', 'เปลี่ยนปลอกหมอนสัปดาห์ละสองครั้ง', '每星期更換枕頭套兩次。'),
  },
  app: {
    caption: localized('Velmor', 'Velmor', 'Velmor'),
    paragraphs: [
      localized(
        'We read every message that reaches us. Much of what is new in the app was your idea.',
        'เราอ่านทุกข้อความที่ส่งมา ของใหม่ในแอปหลายอย่างมาจากไอเดียของคุณ',
        '我們會細閱每個訊息，應用程式的許多新功能都來自你們的意見。',
      ),
      localized(
        'Something does not work, or could be nicer? Tell us in the comments below.',
        'มีอะไรใช้ไม่ได้ หรืออยากให้ดีขึ้น บอกเราในความคิดเห็นด้านล่างได้เลย',
        '有甚麼不妥或可以改善？在下面留言告訴我們吧。',
      ),
    ],
    tip: localized('Pull the feed down to see what is new.', 'ดึงหน้าฟีดลงเพื่อดูเรื่องใหม่', '向下拉動即可更新內容。'),
  },
  gift: {
    caption: localized('For you', 'เพื่อคุณ', '為你而設'),
    paragraphs: [
      localized(
        'Nice things are nicer when you share them. Friends whom you invite get a discount, and you get coins.',
        'ของดียิ่งดีเมื่อได้แบ่งปัน เพื่อนที่คุณชวนได้ส่วนลด ส่วนคุณได้เหรียญ',
        '好東西分享出去更好。你邀請的朋友可享折扣，你也會獲得金幣。',
      ),
      localized(
        'You find your code in your profile. Two taps, and it is on its way.',
        'โค้ดอยู่ในโปรไฟล์ของคุณ แตะสองครั้งก็ส่งถึงเพื่อน',
        '你的邀請碼在個人檔案內，按兩下便能送出。',
      ),
    ],
    tip: localized('Coins do not expire.', 'เหรียญไม่มีวันหมดอายุ', '金幣永不過期。'),
  },
} as const satisfies Record<string, TopicTexts>

/**
 * Union of the thirteen keys above. The posts are typed with it, so a post with the topic "slep"
 * does not compile, and renaming or removing a key here is reported at each post that still uses
 * the old name. For the same reason textsByTopic[post.topic] is known to the compiler as present
 * and needs no fallback. The type leaves no trace at run time, so a topic that arrives from
 * outside as a plain string has to be checked before it is used as a key.
 */
export type Topic = keyof typeof textsByTopic
