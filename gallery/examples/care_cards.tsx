import { useState } from 'react'
import { View } from 'react-native'
import { readCards } from '../../src/api/care/card'
import { getDateWithoutTime } from '../../src/core/date_format'
import { plusDays } from '../../src/core/server_date'
import { CareCardContainer } from '../../src/features/care/cards/care_card_container'
import { build } from '../../src/session/build_settings'
import { DashboardBloc } from '../../src/state/dashboard_bloc'
import { TabControllers } from '../../src/state/tab_controllers'
import { DashboardContext } from '../../src/ui/dashboard_context'
import { space } from '../../src/ui/theme'

function Cards({ cards }: { readonly cards: readonly object[] }) {
  const [controllers] = useState(() => new TabControllers(new DashboardBloc()))
  const cardsWithIds = cards.map((card, index) => ({ id: index + 1, hasCloseButton: false, ...card }))
  return (
    <DashboardContext value={controllers}>
      <View style={{ padding: space.m, gap: space.m }}>
        <CareCardContainer cards={readCards(cardsWithIds)} />
      </View>
    </DashboardContext>
  )
}

const picture = (name: string) => `${build().CDN_URL}/care/cards/${name}.svg`
const teal = { backgroundColor: 0xff0a7870, textColor: 0xffffffff }
const long = 'แพทย์จะปรับสูตรวิตามินให้เหมาะกับผลตรวจ DNA และเป้าหมายสุขภาพของคุณผ่านวิดีโอคอล ใช้เวลาประมาณ 20 นาที'

export const Normal = () => (
  <Cards
    cards={[
      {
        imageUrl: picture('walk'),
        title: '# Walk __20 minutes__ *today*',
        description: 'Vitamin D likes the morning sun.',
        label: { text: 'Tip', textColor: 0xff7a5200, backgroundColor: 0xfffff1cf },
        hasCloseButton: true,
        buttons: [{ position: 'bottom', text: 'Read more', ...teal }],
      },
      {
        imageUrl: picture('doctor'),
        title: 'นัดปรึกษาแพทย์ผู้เชี่ยวชาญด้านเวชศาสตร์ป้องกันและโภชนาการ',
        description: long,
        label: { text: 'รอการยืนยันจากแพทย์ผู้เชี่ยวชาญ' },
        buttons: [
          { position: 'corner', text: 'ดูรายละเอียดทั้งหมด', leadingIcon: 'FeatherIcons', leadingIconData: 0xe927 },
          { position: 'bottom', text: 'เลือกวันและเวลาที่สะดวกสำหรับคุณ', backgroundColors: [0xfffbaa19, 0xfff26922] },
        ],
      },
      { title: 'A title alone' },
      { description: 'Nothing but a few words.', data: { availableDate: { date: '1 - 14 May' } } },
    ]}
  />
)

export const LowContrastColors = () => (
  <Cards
    cards={[
      {
        title: 'White on orange, white on white, gray on gray',
        label: { text: 'Label', textColor: 0xffc1c1c1, backgroundColor: 0xffe5e5ea },
        buttons: [
          { position: 'corner', text: 'Corner' },
          { position: 'bottom', text: 'Bottom', backgroundColor: 0xfff6851f, textColor: 0xffffffff, cornerRadius: 22 },
          { position: 'footer', text: 'Without colors' },
          { position: 'footer', text: 'Outlined', textColor: 0xff41bcb1, borderColor: 0xff41bcb1 },
          { position: 'footer', text: 'Disabled', ...teal, disabled: true },
        ],
      },
    ]}
  />
)

/** The second card is invalid, because `buttons` must be a list. */
export const InvalidCard = () => (
  <Cards cards={[{ title: 'Good' }, { title: 'Bad', buttons: 'none', imageUrl: picture('a-very-long-name') }]} />
)

export const Consultations = () => (
  <Cards
    cards={[
      {
        type: 'consult-now',
        imageUrl: picture('doctor'),
        title: 'Your call with the doctor',
        description: '5 May 2027, 10:00 - 10:30',
        label: { text: 'Confirmed', textColor: 0xff0a7870, backgroundColor: 0xffe3f3f0 },
        buttons: [{ position: 'bottom', text: 'Join the call', leadingIcon: 'FeatherIcons', leadingIconData: 0xea06 }],
        footer: { type: 'consult-footer-zoom-instruction' },
        wording: {
          preparing: 'Before the call',
          checkInstallation: 'Make sure you have Zoom.',
          downloadZoom: 'Get it',
        },
        data: { meetingModalData: { title: 'Your call' } },
      },
      {
        title: 'Your call is booked',
        footer: { type: 'consult-footer-instruction' },
        wording: {
          buttonToConsult: 'The button to join appears ',
          hours: '24 hours',
          priorSession: ' before your call.',
          signIn: 'Sign in to',
          readyToConsult: 'to be ready.',
        },
      },
      {
        type: 'follow-up',
        imageUrl: picture('doctor'),
        title: 'สูตรใหม่เป็นอย่างไรบ้าง',
        description: long,
        buttons: [
          { position: 'footer', text: 'นัดคุยกับแพทย์', ...teal },
          { position: 'footer', text: 'ไม่ต้องการนัดคุย', textColor: 0xff0a7870, borderColor: 0xff0a7870 },
        ],
      },
    ]}
  />
)

const steps = ['Planned', 'Prescribed', 'Mixed', 'Checked', 'Packed', 'On its way', 'Delivered']
const thaiSteps = ['รอจัดสูตร', 'แพทย์สั่งจัดวิตามิน', 'กำลังแพ็กลงกล่อง', 'อยู่ระหว่างจัดส่ง', 'จัดส่งเรียบร้อยแล้ว']

export const Progress = () => (
  <Cards
    cards={[
      { type: 'progress', title: 'Your blend is being made', progress: { currentStep: 'Packed', allSteps: steps } },
      { type: 'progress', title: 'Nobody knows how far it is', progress: { allSteps: steps.slice(0, 3) } },
      {
        type: 'care-progress',
        title: 'กล่องวิตามินประจำเดือนของคุณ',
        buttons: [{ position: 'corner', text: 'ติดตามพัสดุ', ...teal }],
        progress: { currentStep: thaiSteps[3], allSteps: thaiSteps },
        wording: { cycleNo: 'กล่องที่' },
        footer: { noteTitle: 'ถึงมือคุณภายใน', note: '5 พ.ค. 2570', title: 'ส่งถึงบ้าน', description: long },
        data: { cycleData: { currentCycleNo: 11, totalCycle: 12 } },
      },
      { type: 'care-progress', title: 'A parcel of which little is known', footer: { note: 'Soon' } },
    ]}
  />
)

const wording = {
  careCycle: 'This box',
  cycleNo: 'Box',
  morningIntake: 'Morning',
  eveningIntake: 'Evening',
  noIntake: 'Nothing to take',
}
const calendar = {
  position: 'corner',
  text: 'Calendar',
  leadingIcon: 'FeatherIcons',
  leadingIconData: 0xe927,
  backgroundColor: 0xffe3f3f0,
  textColor: 0xff0a7870,
}
const today = getDateWithoutTime()
const cycle = {
  currentCycleNo: 2,
  totalCycle: 3,
  cycleStartDate: plusDays(today, -9).day,
  cycleEndDate: plusDays(today, 80).day,
}
const threeMonths = (intake: object) =>
  Object.fromEntries(
    Array.from({ length: 90 }, (_, index) => [plusDays(today, index - 9).day, { day: index + 1, ...intake }]),
  )
const nutrients =
  'Vitamin D3 1,000 IU; Omega-3 fish oil; Zinc 15 mg; Coenzyme Q10; Ashwagandha root extract KSM-66 600 mg'.split('; ')

export const Supplements = () => (
  <Cards
    cards={[
      {
        type: 'vitamin',
        title: 'Today’s supplements',
        buttons: [calendar],
        wording,
        data: {
          cycleData: cycle,
          canEditStartCycle: true,
          plan: threeMonths({ morning: nutrients, evening: ['Magnesium'] }),
        },
      },
      {
        type: 'vitamin',
        title: 'วิตามินที่ต้องทานของวันนี้',
        buttons: [{ ...calendar, text: 'ปฏิทินวิตามิน' }],
        wording: { ...wording, morningIntake: 'หลังอาหารเช้า', eveningIntake: 'ก่อนนอน', noIntake: 'ไม่ต้องทาน' },
        data: { cycleData: cycle, plan: threeMonths({ morning: ['น้ำมันปลาโอเมกา 3 เข้มข้นสูตรพิเศษ'] }) },
      },
      { type: 'vitamin', title: 'A day off', wording, data: { cycleData: cycle, plan: {} } },
      { type: 'vitamin', title: 'Before the first box', buttons: [calendar] },
    ]}
  />
)

export const Bills = () => (
  <Cards
    cards={[
      {
        type: 'payment',
        imageUrl: picture('bill'),
        title: 'Your bill is ready',
        description: 'Pay it, and your next box comes on time.',
        label: { text: 'Due now', textColor: 0xffa02c0a, backgroundColor: 0xffffe9df },
        buttons: [{ position: 'bottom', text: 'Pay now', path: '/care-payment' }],
      },
      {
        type: 'care-subscription',
        title: 'Your plan',
        wording: { nextBilling: 'Next billing date' },
        data: { carePackage: 'Gold', nextBillingDate: '5 May 2027' },
      },
      {
        type: 'care-subscription',
        title: 'แพ็กเกจที่คุณสมัครไว้กับเรา',
        wording: { nextBilling: 'วันที่ชำระเงินครั้งถัดไป' },
        data: { carePackage: 'HealthProblems', nextBillingDate: '5 พ.ค. 2570', isExpired: true },
      },
      { type: 'care-subscription', title: 'Your plan' },
    ]}
  />
)
