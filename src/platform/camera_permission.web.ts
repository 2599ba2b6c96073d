import { phone } from './phone'

export const mayUseCamera = async (): Promise<boolean> => phone.settings.permissions.camera !== 'denied'
