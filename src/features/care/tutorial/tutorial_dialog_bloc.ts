import { type TutorialContentData, TutorialDialogRepository } from '../../../api/care/tutorial_repository'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'

/** If `openFromHeaderButton` is false, the server decides whether the user sees the tutorial. */
export class TutorialDialogLoaded extends EventOf<TutorialDialogBloc, { openFromHeaderButton?: boolean }> {}
/** Records on the server that the profile has finished the tutorial. */
export class ViewTutorial extends EventOf<TutorialDialogBloc> {}

export type TutorialDialogState = LoadState & {
  readonly pages: readonly TutorialContentData[]
  /** Null if the server has not sent a value. */
  readonly canViewTutorial: boolean | null
  readonly alreadyViewTutorial: boolean
}

export class TutorialDialogBloc extends Bloc<TutorialDialogState> {
  constructor(private readonly tutorial = new TutorialDialogRepository()) {
    super({ ...initialLoadState, pages: [], canViewTutorial: null, alreadyViewTutorial: false })
    this.on(TutorialDialogLoaded, this.onLoaded, 'restartable')
    this.on(ViewTutorial, this.onViewed, 'droppable')
  }

  private onLoaded({ openFromHeaderButton }: TutorialDialogLoaded, emit: Emit<TutorialDialogState>) {
    return load(emit, async () => {
      const status = openFromHeaderButton ? null : accepted(await this.tutorial.getTutorialViewStatus())
      const canViewTutorial = status?.canViewTutorial ?? null
      if (!openFromHeaderButton && !canViewTutorial) return { canViewTutorial }
      const pages = accepted(await this.tutorial.getTutorialContent()) ?? this.state.pages
      return { canViewTutorial, pages }
    })
  }

  private onViewed(_: ViewTutorial, emit: Emit<TutorialDialogState>) {
    return load(emit, async () => {
      accepted(await this.tutorial.viewTutorial())
      return { alreadyViewTutorial: true }
    })
  }
}
