import { DioVelmorClient } from '../client'
import { bool, type Infer, listOf, model, orNull, text } from '../fields'
import { type Reply, readOutcome, readReply } from '../reply'

/** `content` is Markdown. */
const tutorialContentData = model({ image: text, content: text })
export type TutorialContentData = Infer<typeof tutorialContentData>

const getTutorialViewStatusData = model({ canViewTutorial: bool })
export type GetTutorialViewStatusData = Infer<typeof getTutorialViewStatusData>

export class TutorialDialogRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getTutorialViewStatus(): Promise<Reply<GetTutorialViewStatusData | null>> {
    return this.client.get('care/tutorial/status').then(readReply(getTutorialViewStatusData))
  }

  getTutorialContent(): Promise<Reply<readonly TutorialContentData[] | null>> {
    return this.client.get('care/tutorial').then(readReply(orNull(listOf(tutorialContentData))))
  }

  /** Records that the profile has seen the tutorial. */
  viewTutorial(): Promise<Reply<null>> {
    return this.client.post('care/tutorial/view').then(readOutcome)
  }
}
