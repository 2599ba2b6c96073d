import { DioVelmorClient } from '../client'
import { bool, type Infer, listOf, model, text } from '../fields'
import { type Reply, readOutcome, readReply } from '../reply'

/** A page of the Care tutorial; the content is Markdown. */
const tutorialContentData = model({ image: text, content: text })
export type TutorialContentData = Infer<typeof tutorialContentData>

const tutorialViewStatus = model({ canViewTutorial: bool })
export type GetTutorialViewStatusData = Infer<typeof tutorialViewStatus>

/** The tutorial of the Care home. It is shown to a profile until `viewTutorial` says that it was seen. */
export class TutorialDialogRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getTutorialViewStatus(): Promise<Reply<GetTutorialViewStatusData | null>> {
    return this.client.get('care/tutorial/status').then(readReply(tutorialViewStatus))
  }

  getTutorialContent(): Promise<Reply<readonly TutorialContentData[]>> {
    return this.client.get('care/tutorial').then(readReply(listOf(tutorialContentData)))
  }

  viewTutorial(): Promise<Reply<null>> {
    return this.client.post('care/tutorial/view').then(readOutcome)
  }
}
