import type { VitaminData } from '../../../api/care/supplement_plan'
import { CareSupplementRepository } from '../../../api/care/supplement_repository'
import { accepted, type LoadState, load, notLoaded } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { getDateWithoutTime } from '../../../core/date_format'
import { type PlainDay, plusDays } from '../../../core/server_date'
import { wait } from '../../../core/wait'
import { sharedPrefs } from '../../../session/shared_prefs'
import type { CareCalendarPageArguments } from '../route_arguments'

export class CycleLoaded extends EventOf<CareCalendarScheduleBloc, CareCalendarPageArguments> {}
export class PreviousCycle extends EventOf<CareCalendarScheduleBloc, { cycleId: number }> {}
export class NextCycle extends EventOf<CareCalendarScheduleBloc, { cycleId: number }> {}
export class SelectedDay extends EventOf<CareCalendarScheduleBloc, { selectedDay: PlainDay }> {}
/** The days of the cycle in sight may have changed: loads it anew. */
export class UpdateCycleStartDate extends EventOf<CareCalendarScheduleBloc> {}
export class SetOpenNavBarEvent extends EventOf<CareCalendarScheduleBloc, { isOpenNavBar: boolean }> {}

export type CareCalendarScheduleState = LoadState & {
  /** The member has turned to another cycle: while that loads, this one stays in sight. */
  readonly isPaging: boolean
  readonly vitaminData: VitaminData | null
  /** Of the card that has led here; not shown. */
  readonly wording: ReadonlyMap<string, string> | null
  readonly selectedDay: PlainDay
  /** Whether the supplements of that day are in sight. */
  readonly isOpenNavBar: boolean
}

/** Says what to take on which day, cycle by cycle. */
export class CareCalendarScheduleBloc extends Bloc<CareCalendarScheduleState> {
  constructor(private readonly supplements = new CareSupplementRepository()) {
    super({
      ...notLoaded,
      isPaging: false,
      vitaminData: null,
      wording: null,
      selectedDay: getDateWithoutTime(),
      isOpenNavBar: true,
    })
    this.on(CycleLoaded, this.onCycleLoaded, 'restartable')
    this.on(PreviousCycle, ({ cycleId }, emit) => this.turnTo(cycleId, 1000, emit), 'droppable')
    this.on(NextCycle, ({ cycleId }, emit) => this.turnTo(cycleId, 500, emit), 'droppable')
    this.on(SelectedDay, ({ selectedDay }, emit) => emit({ selectedDay }))
    this.on(UpdateCycleStartDate, this.onUpdateCycleStartDate, 'restartable')
    this.on(SetOpenNavBarEvent, ({ isOpenNavBar }, emit) => emit({ isOpenNavBar }))
  }

  /** A card hands over the plan itself; a link names the cycle and maybe its day, from 1. */
  private onCycleLoaded(
    { vitaminData, wording, cycleId, day = 0 }: CycleLoaded,
    emit: Emit<CareCalendarScheduleState>,
  ) {
    if (vitaminData) {
      emit({ status: 'success', vitaminData, wording: wording ?? null })
      return
    }
    return load(emit, async () => {
      const cycle = await this.getCycle(cycleId)
      const start = cycle.vitaminData.cycleData?.cycleStartDate
      const isDayOfCycle = day >= 1 && day <= sharedPrefs.values.cycle
      const selectedDay = isDayOfCycle && start ? plusDays(start, day - 1) : cycle.selectedDay
      return { ...cycle, selectedDay }
    })
  }

  private onUpdateCycleStartDate(_: UpdateCycleStartDate, emit: Emit<CareCalendarScheduleState>) {
    return load(
      (changes) => emit({ ...changes, isPaging: false }),
      async () => ({ ...(await this.getCycle(this.state.vitaminData?.cycleData?.cycleId)), isOpenNavBar: true }),
    )
  }

  private turnTo(cycleId: number, pause: number, emit: Emit<CareCalendarScheduleState>) {
    return load(
      (changes) => emit({ ...changes, isPaging: true }),
      async () => {
        await wait(pause)
        return this.getCycle(cycleId)
      },
    )
  }

  /** Shows today first, or the beginning of a cycle that does not run today. */
  private async getCycle(cycleId: number | null | undefined) {
    const vitaminData = cycleId ? accepted(await this.supplements.getCycle(cycleId)) : null
    if (!vitaminData) throw new Error('there is no such cycle')
    const { cycleStartDate, cycleEndDate } = vitaminData.cycleData ?? {}
    const today = getDateWithoutTime()
    const start = cycleStartDate ? getDateWithoutTime(cycleStartDate) : today
    const end = cycleEndDate ? getDateWithoutTime(cycleEndDate) : start
    return { vitaminData, selectedDay: today.day >= start.day && today.day <= end.day ? today : start }
  }
}
