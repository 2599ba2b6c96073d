import { phone } from './phone'

export const requestCameraAccess = async (): Promise<boolean> => phone.settings.permissions.camera !== 'denied'
