import { anything, bool, fromKey, type Infer, int, listOf, model, serverMoment, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const report = model({
  /** "VIEW_REPORT" if the user can open the report, "INITIAL" if it is locked. */
  status: text,
  product: fromKey(
    'Product',
    model({
      name: text,
      key: text,
      isNew: bool,
      customObjects: model({ customLabel: model({ text, bgColor: text, txtColor: text }) }),
      ...eachIfReadable({
        id: int,
        detail: text,
        reportDescription: anything,
        status: text,
        isActive: bool,
        descriptionTh: text,
        descriptionEn: text,
        createdAt: serverMoment,
        updatedAt: serverMoment,
      }),
    }),
  ),
  kitCode: text,
  coverImage: text,
  canView: withDefault(bool, true),
  badge: model({ background: text, text, disabled: withDefault(bool, false) }),
  hasSample: withDefault(bool, false),
  ...eachIfReadable({ productId: int, kitId: int }),
})
export type Report = Infer<typeof report>

export const reportGroup = model({ groupName: text, reports: listOf(report) })
export type ReportGroup = Infer<typeof reportGroup>
