import { vitaminData } from '../../src/api/care/supplement_plan'
import { readBody } from '../../src/api/reply'
import { getDateWithoutTime } from '../../src/core/date_format'
import { plusDays } from '../../src/core/server_date'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

const inDays = (days: number) => plusDays(getDateWithoutTime(), days).day

function planStartingIn(
  daysFromToday: number,
  { days = 30, morning = ['Vitamin D3 1,000 IU'], evening = ['Magnesium'] } = {},
) {
  return readBody(vitaminData)({
    cycleData: {
      cycleId: 2,
      currentCycleNo: 11,
      totalCycle: 12,
      cycleStartDate: inDays(daysFromToday),
      cycleEndDate: inDays(daysFromToday + days - 1),
      previousCycleId: 1,
      nextCycleId: 3,
      canViewNextCycle: false,
    },
    canEditStartCycle: true,
    availableDate: { startDate: inDays(0), endDate: inDays(14) },
    plan: Object.fromEntries(
      Array.from({ length: days }, (_, index) => [
        inDays(daysFromToday + index),
        { day: index + 1, morning, evening: index % 7 === 6 ? [] : evening },
      ]),
    ),
  })
}

const manySupplements = [
  'Lactobacillus rhamnosus and Bifidobacterium longum',
  'Zinc 15 mg',
  'CoQ10',
  'Lutein',
  'Biotin',
  'Iron',
]

const openPlan = (...plan: Parameters<typeof planStartingIn>) =>
  push('/care-vitamin-schedule-page', { vitaminData: planStartingIn(...plan) })

export const LongLists = () => <Opened by={openLongLists} />
const openLongLists = () => openPlan(-10, { morning: manySupplements, evening: manySupplements })

export const NotStarted = () => <Opened by={openNotStarted} />
const openNotStarted = () => openPlan(40)

export const LongCycle = () => <Opened by={openLongCycle} />
const openLongCycle = () => openPlan(-100, { days: 120 })

export const StartDate = () => <Opened by={openStartDate} />
const openStartDate = () => push('/care-calendar-edit-page', planStartingIn(3))

/** The page needs an `availableDate`. Without it, the page shows an error. */
export const Missing = () => <Opened by={openMissing} />
const openMissing = () => push('/care-calendar-edit-page', { canStartNow: true })
