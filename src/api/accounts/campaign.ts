import { type Infer, int, model, text } from '../fields'

/** A partner's offer to sign up, shown as a button on the login page. */
export const campaignData = model({ id: int, name: text, imageUrl: text })
export type CampaignData = Infer<typeof campaignData>
