import { bool, type Infer, int, model, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** Offer for new users, shown as a button on the login page. */
export const campaignData = model({
  id: int,
  name: text,
  imageUrl: text,
  ...eachIfReadable({ isActive: withDefault(bool, false) }),
})
export type CampaignData = Infer<typeof campaignData>
