import { DioVelmorClient } from '../client'
import { type Infer, listOf, model, text } from '../fields'
import { type Reply, readReply } from '../reply'

/** A page of the Care tutorial; the content is Markdown. */
const tutorialContentData = model({ image: text, content: text })
export type TutorialContentData = Infer<typeof tutorialContentData>

/** What introduces Care on its home. */
export class TutorialDialogRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getTutorialContent(): Promise<Reply<readonly TutorialContentData[]>> {
    return this.client.get('care/tutorial').then(readReply(listOf(tutorialContentData)))
  }
}
