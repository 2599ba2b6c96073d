import { phone } from './phone'

export const isInternetReachable = async (): Promise<boolean> => !phone.isOffline
