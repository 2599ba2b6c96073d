import { CareSupplementRepository } from '../../../api/care/supplement_repository'
import { accepted, send } from '../../../api/load_and_send'
import { RetriableRequest } from '../../../api/lost_response'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { getDateWithoutTime } from '../../../core/date_format'
import type { PlainDay } from '../../../core/server_date'
import { userRepository } from '../../../session/user_repository'
import type { CareCalendarEditArguments } from '../route_arguments'

export class SelectedDayEvent extends EventOf<CareCalendarEditBloc, { selectedDay: PlainDay }> {}
export class EditStartCycle extends EventOf<CareCalendarEditBloc> {}

export type CareCalendarEditState = {
  readonly status: 'initial' | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
  readonly errorMessage: string | null
  readonly selectedDay: PlainDay | null
}

/** Sets the start date of a supplement cycle. */
export class CareCalendarEditBloc extends Bloc<CareCalendarEditState> {
  private readonly start = new RetriableRequest()

  constructor(
    private readonly cycle: CareCalendarEditArguments,
    private readonly supplements = new CareSupplementRepository(),
  ) {
    const lastDay = cycle.availableDate?.endDate
    super({ status: 'initial', errorMessage: '', selectedDay: lastDay ? getDateWithoutTime(lastDay) : null })
    this.on(SelectedDayEvent, ({ selectedDay }, emit) => emit({ selectedDay }))
    this.on(EditStartCycle, this.onEditStartCycle, 'droppable')
  }

  private onEditStartCycle(_: EditStartCycle, emit: Emit<CareCalendarEditState>) {
    return send(emit, async () => {
      const { careMemberId } = userRepository
      const { canStartNow, cycleData } = this.cycle
      const { selectedDay } = this.state
      if (!careMemberId || !cycleData?.cycleId || !selectedDay) throw new Error('There is no cycle to start')
      const parameters = [careMemberId, cycleData.cycleId, selectedDay] as const
      const edit = async () => {
        accepted(await this.supplements.editStartCycle(...parameters))
        return true
      }
      const start = async () => accepted(await this.supplements.startCycle(...parameters))
      // The server accepts only one `start` per cycle. If the response was lost, retry with `edit`.
      await this.start.run(canStartNow ? start : edit, async (wasUnanswered) => (wasUnanswered ? edit() : null))
    })
  }
}
