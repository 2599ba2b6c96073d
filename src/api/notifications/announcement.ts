import { type Infer, int, listOf, model, orNull, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** News that the operator shows over the dashboard, or as a step of the feature tour. */
export const announcement = model({
  id: int,
  /** The place in the app that it is about. */
  key: text,
  /** "dialog" or "tooltip"; others are for newer versions of the app. */
  type: text,
  action: model({
    /** "image" shows the picture; anything else the web page. */
    type: text,
    url: text,
    imageUrl: localized,
    title: localized,
    description: localized,
    button: model({
      /** How the target is opened. */
      type: text,
      route: localized,
      text: localized,
      /** Colours are numbers in text form. */
      style: model({ textColor: text, fontSize: int, buttonColors: orNull(listOf(text)) }),
    }),
    ...eachIfReadable({ icon: int, backgroundColor: text }),
  }),
  ...eachIfReadable({
    location: text,
    destination: text,
    startDate: text,
    endDate: text,
    createdAt: text,
    updatedAt: text,
  }),
})
export type Announcement = Infer<typeof announcement>
