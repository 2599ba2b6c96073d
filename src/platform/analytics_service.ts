import {
  getAnalytics,
  logEvent,
  logScreenView,
  setAnalyticsCollectionEnabled,
  setUserId,
  setUserProperty,
} from '@react-native-firebase/analytics'
import { AppEventsLogger, Settings } from 'react-native-fbsdk-next'

export type AnalyticsParameters = Readonly<Record<string, unknown>>

/** Product analytics (Firebase) and shop events for advertising (Facebook). */
export interface AnalyticsService {
  logEvent(name: string, parameters?: AnalyticsParameters): Promise<void>
  logScreenView(screenName: string): Promise<void>
  setUserId(id: string | null): Promise<void>
  setUserProperty(name: string, value: string | null): Promise<void>
  switchCollection(on: boolean): Promise<void>
  switchAdvertiserTracking(on: boolean): Promise<void>
  advertiseAddToCart(contentId: string, currency: string, value: number): void
  advertisePurchase(value: number, currency: string): void
}

export const analyticsService: AnalyticsService = {
  logEvent: async (name, parameters) => logEvent(getAnalytics(), name, parameters),
  logScreenView: (screenName) => logScreenView(getAnalytics(), { screen_name: screenName, screen_class: screenName }),
  setUserId: (id) => setUserId(getAnalytics(), id),
  setUserProperty: (name, value) => setUserProperty(getAnalytics(), name, value),
  switchCollection: (on) => setAnalyticsCollectionEnabled(getAnalytics(), on),
  switchAdvertiserTracking: async (on) => {
    await Settings.setAdvertiserTrackingEnabled(on)
  },
  advertiseAddToCart: (contentId, currency, value) =>
    AppEventsLogger.logEvent(AppEventsLogger.AppEvents.AddedToCart, value, {
      [AppEventsLogger.AppEventParams.ContentID]: contentId,
      [AppEventsLogger.AppEventParams.ContentType]: 'product',
      [AppEventsLogger.AppEventParams.Currency]: currency,
    }),
  advertisePurchase: (value, currency) => AppEventsLogger.logPurchase(value, currency),
}
