import type { AnalyticsService } from './analytics_service'
import { phone } from './phone'

export const analyticsService: AnalyticsService = {
  logEvent: async (name, parameters = {}) => phone.record({ event: name, parameters }),
  logScreenView: async (screenName) => phone.record({ screen: screenName }),
  setUserId: async (id) => phone.record({ userId: id }),
  setUserProperty: async (name, value) => phone.record({ property: name, value }),
  switchCollection: async (on) => phone.record({ collection: on }),
  switchAdvertiserTracking: async (on) => phone.record({ advertiserTracking: on }),
  advertiseAddToCart: (contentId, currency, value) =>
    phone.record({ advertising: 'add_to_cart', parameters: { contentId, currency, value } }),
  advertisePurchase: (value, currency) => phone.record({ advertising: 'purchase', parameters: { value, currency } }),
}
