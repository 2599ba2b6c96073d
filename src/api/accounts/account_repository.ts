import { dayText } from '../../core/server_date'
import type { LocalFile } from '../../platform/file_upload'
import { AppConfig, build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { bool, listOf, model, text } from '../fields'
import { path } from '../path'
import { photoForm } from '../photo_form'
import { type Reply, readBody, readOutcome, readReply } from '../reply'
import { type Account, account, type EthnicityResponse, ethnicityChoices } from './account'
import { type CampaignData, campaignData } from './campaign'
import { type ConsentAnswer, type ConsentStatusesData, consentStatusesData } from './consent'
import { type ValidateKitData, validateKitData } from './kit'
import { type PushDevice, type RegisterFcm, registerFcm } from './push_registration'
import { type SelectProfile, selectProfile } from './selected_profile'
import { type Login, login } from './sign_in'

/** What every form about a person asks for. The server takes none without a birth date. */
type PersonDetails = Pick<Account, 'firstName' | 'lastName' | 'gender' | 'birthDate' | 'height' | 'weight' | 'phone'>
export type ProfileDetails = PersonDetails & Pick<Account, 'biologicalSex' | 'bloodGroup'>

/** Members with their profiles, kits and passwords. */
export class AccountRepository {
  constructor(
    private readonly client = new DioVelmorClient(),
    private readonly siteClient = new DioVelmorClient(build().BASE_URL),
  ) {}

  getAccount(): Promise<Reply<Account | null>> {
    return this.client.get('users/account').then(readReply(account))
  }

  /** A record that is empty, or that of another profile, is none. */
  async getAccountByProfileId(profileId: number): Promise<Reply<Account | null>> {
    const reply = await this.client.get(path`users/account/memberProfile/${profileId}`).then(readReply(account))
    return reply.data?.profileId === profileId ? reply : { ...reply, data: null, isSuccess: false }
  }

  getProfiles(): Promise<Reply<readonly Account[]>> {
    return this.client.get('users/v2/profiles').then(readReply(listOf(account)))
  }

  selectProfile(profileId: number): Promise<Reply<SelectProfile | null>> {
    return this.client.post('users/v2/select-profile', { profileId }).then(readReply(selectProfile))
  }

  /** The reply may carry a new member token; its message is "Renewed" then. */
  registerFcm(device: PushDevice & { profileId?: number | null }): Promise<FcmReply> {
    const { fcmToken, appVersion, deviceInfo, profileId } = device
    const body = { fcmToken, appVersion, deviceInfo, ...(profileId != null && { profileId }) }
    return this.client.post('users/register-fcm', body).then(readFcmReply)
  }

  registerGuestFcm({ fcmToken, appVersion, deviceInfo }: PushDevice): Promise<FcmReply> {
    const body = { fcmToken, appVersion, deviceInfo }
    return this.client.post('guest/register-fcm', body).then(readFcmReply)
  }

  async createAccount(
    person: PersonDetails & Pick<Account, 'email'> & { password: string },
    consentAccepted: readonly ConsentAnswer[],
    campaignId: number | null,
  ): Promise<Reply<Account | null>> {
    const { email, password } = person
    const phone = person.phone || null
    const app = AppConfig.appName
    const body = { email, ...describePerson(person), phone, password, campaignId, consentAccepted, app }
    return this.client.post('users/account', body).then(readReply(account))
  }

  /** Adds the profile of another person of the family. `ethnicity` holds the ids of the choices. */
  async registerProfile(profile: ProfileDetails, ethnicity: readonly number[]): Promise<Reply<Account | null>> {
    const body = { ...describeProfile(profile), ethnicity, mainProfile: false }
    return this.client.post('users/addProfile', body).then(readReply(account))
  }

  async updateProfile(
    profile: ProfileDetails & Pick<Account, 'memberId' | 'profileId' | 'profileImage'>,
    ethnicity: readonly number[],
  ): Promise<Reply<null>> {
    const { memberId, profileId, profileImage } = profile
    const body = { memberId, profileId, ...describeProfile(profile), ethnicity, profileImage }
    return this.client.patch('users/profile', body).then(readOutcome)
  }

  /** An image of null takes the photo away. */
  updateProfileImage({
    memberId,
    profileId,
    profileImage,
  }: Pick<Account, 'memberId' | 'profileId' | 'profileImage'>): Promise<Reply<null>> {
    return this.client.patch('users/profile', { memberId, profileId, profileImage }).then(readOutcome)
  }

  /** The data is the address of the stored photo. Without one the upload was refused: keep the old photo. */
  async uploadProfileImage(profileId: number, photo: LocalFile): Promise<Reply<string | null>> {
    const call = path`users/profiles/upload-profile-images/${profileId}`
    return this.client.post(call, await photoForm(photo), { isSlow: true }).then(readUploadReply)
  }

  getEthnicity(): Promise<EthnicityResponse> {
    return this.client.get('users/ethnicity').then(readBody(ethnicityChoices))
  }

  /** Whether the page leaves out the question for the blood group. */
  getConfigABO(keyValue: 'disableAtRegisterKit' | 'disableAtUpdateProfile') {
    const body = { key: 'KIT_REGISTER_ABO_BLOOD_GROUP', keyValue }
    return this.client.post('users/configurations', body).then(readReply(bool))
  }

  async registerKit(
    kit: ProfileDetails & Pick<Account, 'profileId' | 'kitCode' | 'isMainKit'>,
    ethnicity: readonly number[],
  ): Promise<Reply<Account | null>> {
    const { profileId, isMainKit } = kit
    const kitCode = kit.kitCode?.trim() ?? null
    const bloodGroup = kit.bloodGroup || null
    const body = { profileId, ...describeProfile(kit), kitCode, bloodGroup, ethnicity, isMainKit }
    return this.client.post('users/register-kit', body).then(readReply(account))
  }

  validateKit(kitCode: string): Promise<Reply<ValidateKitData | null>> {
    return this.client.post('users/validate-kit', { kitCode }).then(readReply(validateKitData))
  }

  getConsentStatuses(): Promise<Reply<ConsentStatusesData | null>> {
    const query = { language: userRepository.locale }
    return this.client.get('report/consentStatuses', { query }).then(readReply(consentStatusesData))
  }

  getCampaigns(): Promise<Reply<readonly CampaignData[]>> {
    return this.client.get('campaign').then(readReply(listOf(campaignData)))
  }

  checkPassword(username: string, password: string): Promise<Reply<readonly Login[]>> {
    const body = { username, password, appName: AppConfig.appName }
    return this.client.post('users/check-password', body, { isPasswordCheck: true }).then(readReply(listOf(login)))
  }

  changePassword(change: {
    username: string
    password: string
    newPassword: string
    confirmNewPassword: string
  }): Promise<Reply<null>> {
    return this.client.post('users/change-password', change).then(readOutcome)
  }

  forgotPassword(email: string): Promise<Reply<null>> {
    return this.client.post('users/forgot-password', { email, app: AppConfig.appName }).then(readOutcome)
  }

  /** `token` comes from the link in the mail. The member site answers this call, not the API. */
  resetPassword(reset: { newPassword: string; confirmNewPassword: string; token: string }): Promise<Reply<null>> {
    return this.siteClient.post('users/account/email-reset-password', reset).then(readOutcome)
  }

  resendEmail(email: string): Promise<Reply<null>> {
    return this.client.post('users/resend-verification-email', { email: email.toLowerCase() }).then(readOutcome)
  }
}

export type FcmReply = Reply<RegisterFcm | null> & { readonly token: string | null }

function readFcmReply(body: unknown): FcmReply {
  return { ...readReply(registerFcm)(body), ...readBody(model({ token: text }))(body) }
}

function readUploadReply(body: unknown): Reply<string | null> {
  const { link } = readBody(model({ link: text }))(body)
  return { ...readOutcome(body), data: link, isSuccess: Boolean(link) }
}

function describePerson({ firstName, lastName, gender, birthDate, height, weight, phone }: PersonDetails) {
  if (!birthDate) throw new Error('A birth date is needed')
  return {
    firstName: firstName?.trim() ?? null,
    lastName: lastName?.trim() ?? null,
    gender,
    birthDate: dayText(birthDate),
    height,
    weight,
    phone,
  }
}

function describeProfile(profile: ProfileDetails) {
  const { biologicalSex, bloodGroup } = profile
  return { ...describePerson(profile), biologicalSex, bloodGroup }
}
