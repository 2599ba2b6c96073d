import { initLogger } from '../../core/console_log'
import { AppConfig } from '../../session/build_settings'
import { reportCrash } from '../../telemetry/error_log'
import {
  always,
  anyObject,
  anything,
  bool,
  enumByKnownText,
  fromKey,
  type Infer,
  int,
  listOf,
  mapOf,
  model,
  num,
  required,
  text,
  withDefault,
} from '../fields'
import { eachIfReadable } from '../readable_fields'
import { tryToRead } from '../reply'
import { careBillingData } from './billing'
import { careSubscriptionMember } from './subscription'
import { cycleData, vitaminData } from './supplement_plan'

const log = initLogger('CareCard')

/** Colors in this file are 32-bit ARGB numbers. */
const careCardLabel = model({ text, textColor: int, backgroundColor: int })
export type CareCardLabel = Infer<typeof careCardLabel>

const navigationTypes = {
  navigate: 'navigate',
  route: 'route',
  openInAppBrowser: 'open-in-app-browser',
  openBrowser: 'open-browser',
  openModal: 'open-modal',
  openDialog: 'open-dialog',
} as const

const careCardButton = model({
  /** "bottom", "corner" or "footer". */
  position: text,
  navigationType: enumByKnownText(navigationTypes),
  modalTemplate: text,
  /** Action that the app runs after a tap, such as "CareCardClosed". */
  customAction: text,
  text,
  backgroundColor: int,
  /** Gradient from left to right. Replaces `backgroundColor`. */
  backgroundColors: listOf(int),
  textColor: int,
  borderColor: int,
  cornerRadius: num,
  /** Name of the icon font. `leadingIconData` is the character code of the icon. */
  leadingIcon: text,
  leadingIconData: int,
  leadingIconColor: int,
  path: text,
  url: text,
  args: anyObject,
  disabled: withDefault(bool, false),
})
export type CareCardButton = Infer<typeof careCardButton>

const careCardFooterData = model({
  type: text,
  title: text,
  description: text,
  noteTitle: text,
  note: text,
  ...eachIfReadable({ custom: anything }),
})

const base = {
  id: required(int),
  cardName: text,
  imageUrl: text,
  title: text,
  description: text,
  label: careCardLabel,
  buttons: listOf(careCardButton),
  footer: careCardFooterData,
  /** Additional texts. Each kind of card has different texts. */
  wording: mapOf(text),
  hasCloseButton: required(bool),
  /** Unparsed data with the arguments for button actions. */
  rawData: fromKey(['data', 'rawData'], anyObject),
  /** Use `kind` instead. */
  ...eachIfReadable({ type: text }),
}

const progress = model({ currentStep: text, allSteps: listOf(text) })
export type ProgressCardDataProgress = Infer<typeof progress>

const meetingModalData = model({
  /** Logo and name of the meeting service, such as Zoom. */
  logo: text,
  app: text,
  title: text,
  description: text,
  meetingLink: text,
  doctorInfo: model({ name: text, image: text }),
  ...eachIfReadable({ buttonText: text }),
})
export type ConsultNowCardMeetingModalData = Infer<typeof meetingModalData>

const subscription = model({
  carePackage: enumByKnownText({
    standard: 'Standard',
    silver: 'Silver',
    gold: 'Gold',
    healthProblems: 'HealthProblems',
  }),
  /** The date as a text for the user. */
  nextBillingDate: text,
  isExpired: bool,
})

const payment = model({
  careMemberId: int,
  careMember: careSubscriptionMember,
  careCurrentBillData: careBillingData,
  isUpgrade: bool,
  ...eachIfReadable({ billingId: int }),
})

const kinds = {
  normal: model({ ...base, kind: always('normal') }),
  vitamin: model({ ...base, kind: always('vitamin'), data: vitaminData }),
  progress: model({ ...base, kind: always('progress'), progress }),
  'care-progress': model({ ...base, kind: always('care-progress'), progress, data: model({ cycleData }) }),
  'consult-now': model({ ...base, kind: always('consult-now'), data: model({ meetingModalData }) }),
  'care-subscription': model({ ...base, kind: always('care-subscription'), data: subscription }),
  payment: model({ ...base, kind: always('payment'), data: payment }),
  'follow-up': model({ ...base, kind: always('follow-up') }),
}
type Kind = keyof typeof kinds

/** A card on the Care home page. */
export type CareCardData = Infer<(typeof kinds)[Kind]>
export type CareCardOf<K extends Kind> = Extract<CareCardData, { readonly kind: K }>

/** Omits invalid cards. Staging builds show the error instead. */
export function readCards(cards: readonly Readonly<Record<string, unknown>>[]): readonly CareCardData[] {
  return cards.flatMap((card) => {
    const { value, fault } = tryToRead<CareCardData | null>(kinds[kindOf(card.type)], card)
    return value ?? reportInvalidCard(card, fault)
  })
}

function kindOf(type: unknown): Kind {
  if (typeof type === 'string' && Object.hasOwn(kinds, type)) return type as Kind
  log.warning(`Unknown card type: ${type ?? null}`)
  return 'normal'
}

function reportInvalidCard(card: Readonly<Record<string, unknown>>, fault: string): readonly CareCardData[] {
  const name = card.id == null ? 'Card ID is null' : `Card ID: ${card.id} - ${card.type ?? null}`
  const report = card.id == null ? name : `${name} is not a valid CareCardData\n\nError:\n${fault}`
  reportCrash(report)
  if (!AppConfig.isStaging) return []
  // Show the raw data only on the screen, because the crash report must not contain personal data.
  const description = shortened(`${report}\n\nrawData:\n${JSON.stringify(card)}`)
  return readCards([{ id: 0, type: 'normal', title: `Error (${name})`, description, hasCloseButton: false }])
}

function shortened(description: string): string {
  return description.length > MAX_DESCRIPTION ? `${description.slice(0, MAX_DESCRIPTION)}...` : description
}

const MAX_DESCRIPTION = 700
