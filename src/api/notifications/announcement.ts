import { type Infer, int, listOf, model, orNull, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** A message that the app shows once, in a dialog on the dashboard or as a step of the feature tour. */
export const announcement = model({
  id: int,
  /** The part of the app that the announcement describes, such as "navigation_bar_velmor_scan". */
  key: text,
  /** "dialog", or "tooltip" for a step of the feature tour. */
  type: text,
  action: model({
    /** "image" shows `imageUrl`. All other types show the web page at `url`. */
    type: text,
    url: text,
    imageUrl: localized,
    title: localized,
    description: localized,
    button: model({
      /** Determines how the app opens `route`, for example "open_browser". */
      type: text,
      route: localized,
      text: localized,
      /** Colors are ARGB numbers in strings, such as "4294967295". */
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
