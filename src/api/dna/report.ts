import { anything, bool, fromKey, type Infer, int, listOf, model, serverMoment, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const report = model({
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

export const isReady = ({ status }: Pick<Report, 'status'>): boolean => status === 'VIEW_REPORT'
export const isLocked = ({ status }: Pick<Report, 'status'>): boolean => status === 'INITIAL'

export const reportGroup = model({ groupName: text, reports: listOf(report) })
export type ReportGroup = Infer<typeof reportGroup>
