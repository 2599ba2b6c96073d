import type { VitaminData } from '../../../api/care/supplement_plan'
import { CareSupplementRepository } from '../../../api/care/supplement_repository'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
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
/** Reloads the cycle after a change of its start date. */
export class UpdateCycleStartDate extends EventOf<CareCalendarScheduleBloc> {}
export class SetOpenNavBarEvent extends EventOf<CareCalendarScheduleBloc, { isOpenNavBar: boolean }> {}

export type CareCalendarScheduleState = LoadState & {
  /** True if the last request was for the previous or next cycle. */
  readonly isPaging: boolean
  readonly vitaminData: VitaminData | null
  /** Texts from the server. The page does not use them. */
  readonly wording: ReadonlyMap<string, string> | null
  readonly selectedDay: PlainDay
  /** True if the panel with the day's supplements is open. */
  readonly isOpenNavBar: boolean
}

export class CareCalendarScheduleBloc extends Bloc<CareCalendarScheduleState> {
  constructor(private readonly supplements = new CareSupplementRepository()) {
    super({
      ...initialLoadState,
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

  private async getCycle(cycleId: number | null | undefined) {
    const vitaminData = cycleId ? accepted(await this.supplements.getCycle(cycleId)) : null
    if (!vitaminData) throw new Error('The cycle does not exist')
    const { cycleStartDate, cycleEndDate } = vitaminData.cycleData ?? {}
    const today = getDateWithoutTime()
    const start = cycleStartDate ? getDateWithoutTime(cycleStartDate) : today
    const end = cycleEndDate ? getDateWithoutTime(cycleEndDate) : start
    return { vitaminData, selectedDay: today.day >= start.day && today.day <= end.day ? today : start }
  }
}
