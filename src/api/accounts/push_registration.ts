import { bool, type Infer, int, model, serverMoment, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const registerFcm = model(
  eachIfReadable({
    id: int,
    profileId: int,
    kitId: int,
    kitCode: text,
    memberId: int,
    isActive: bool,
    fcmToken: text,
    appName: text,
    appVersion: text,
    deviceInfo: text,
    updatedAt: serverMoment,
    createdAt: serverMoment,
    firstName: text,
    lastName: text,
    shortName: text,
  }),
)
export type RegisterFcm = Infer<typeof registerFcm>

export type PushDevice = Pick<RegisterFcm, 'fcmToken' | 'appVersion' | 'deviceInfo'>
