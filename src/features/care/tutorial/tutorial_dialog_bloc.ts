import { type TutorialContentData, TutorialDialogRepository } from '../../../api/care/tutorial_repository'
import { accepted, load } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, EventOf } from '../../../core/bloc'

export class TutorialDialogLoaded extends EventOf<TutorialDialogBloc> {}

export type TutorialDialogState = {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly pages: readonly TutorialContentData[]
}

export class TutorialDialogBloc extends Bloc<TutorialDialogState> {
  constructor(tutorial = new TutorialDialogRepository()) {
    super({ status: 'initial', errorMessage: '', pages: [] })
    this.on(
      TutorialDialogLoaded,
      (_, emit) => load(emit, async () => ({ pages: accepted(await tutorial.getTutorialContent()) })),
      'restartable',
    )
  }
}
