import { dayText } from '../../core/server_date'
import type { LocalFile } from '../../platform/file_upload'
import { AppConfig, build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { bool, listOf, model, nothing, text } from '../fields'
import { accepted, isRefusedWith } from '../load_and_send'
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

type PersonDetails = Pick<Account, 'firstName' | 'lastName' | 'gender' | 'birthDate' | 'height' | 'weight' | 'phone'>
export type ProfileDetails = PersonDetails & Pick<Account, 'biologicalSex' | 'bloodGroup'>

export class AccountRepository {
  constructor(
    private readonly client = new DioVelmorClient(),
    private readonly siteClient = new DioVelmorClient(build().BASE_URL),
  ) {}

  getAccount(): Promise<Reply<Account | null>> {
    return this.client.get('users/account').then(readReply(account))
  }

  /** `isSuccess` is false if the server does not return this profile. */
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

  /** Registers the phone for push messages. The reply can contain a new access token. */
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
    const body = { email, ...personBody(person), phone, password, campaignId, consentAccepted, app }
    return this.client.post('users/account', body).then(readReply(account))
  }

  /** Adds a profile for another person in the family. */
  async registerProfile(profile: ProfileDetails, ethnicity: readonly number[]): Promise<Reply<Account | null>> {
    const body = { ...profileBody(profile), ethnicity, mainProfile: false }
    return this.client.post('users/addProfile', body).then(readReply(account))
  }

  async updateProfile(
    profile: ProfileDetails & Pick<Account, 'memberId' | 'profileId' | 'profileImage'>,
    ethnicity: readonly number[],
  ): Promise<Reply<null>> {
    const { memberId, profileId, profileImage } = profile
    const body = { memberId, profileId, ...profileBody(profile), ethnicity, profileImage }
    return this.client.patch('users/profile', body).then(readOutcome)
  }

  updateProfileImage({
    memberId,
    profileId,
    profileImage,
  }: Pick<Account, 'memberId' | 'profileId' | 'profileImage'>): Promise<Reply<null>> {
    return this.client.patch('users/profile', { memberId, profileId, profileImage }).then(readOutcome)
  }

  /** `data` in the reply is the URL of the photo. */
  async uploadProfileImage(profileId: number, photo: LocalFile): Promise<Reply<string | null>> {
    const endpoint = path`users/profiles/upload-profile-images/${profileId}`
    return this.client.post(endpoint, await photoForm(photo), { isSlow: true }).then(readUploadReply)
  }

  async getEthnicity(): Promise<EthnicityResponse> {
    const body = await this.client.get('users/ethnicity')
    accepted(readReply(nothing, { isStatusOptional: true })(body))
    return readBody(ethnicityChoices)(body)
  }

  /** `data` in the reply is true if the form must hide the question about the blood group. */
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
    const body = { profileId, ...profileBody(kit), kitCode, bloodGroup, ethnicity, isMainKit }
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

  /** `token` comes from the link that the user has received by email. */
  resetPassword(reset: { newPassword: string; confirmNewPassword: string; token: string }): Promise<Reply<null>> {
    return this.siteClient.post('users/account/email-reset-password', reset).then(readOutcome)
  }

  resendEmail(email: string): Promise<Reply<null>> {
    return this.client.post('users/resend-verification-email', { email: email.toLowerCase() }).then(readOutcome)
  }
}

/** Checks whether a sign-up has failed because the email address already has an account. */
export const isEmailTaken = (error: unknown): boolean =>
  isRefusedWith('EMAIL_ALREADY_EXISTS', 'Email already exists', error)

export type FcmReply = Reply<RegisterFcm | null> & { readonly token: string | null }

export const hasRenewedToken = ({ message }: FcmReply): boolean => message === 'Renewed'

function readFcmReply(body: unknown): FcmReply {
  return { ...readReply(registerFcm)(body), ...readBody(model({ token: text }))(body) }
}

function readUploadReply(body: unknown): Reply<string | null> {
  const { link } = readBody(model({ link: text }))(body)
  return { ...readOutcome(body), data: link, isSuccess: Boolean(link) }
}

function personBody({ firstName, lastName, gender, birthDate, height, weight, phone }: PersonDetails) {
  if (!birthDate) throw new Error('The birth date is missing')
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

function profileBody(profile: ProfileDetails) {
  const { biologicalSex, bloodGroup } = profile
  return { ...personBody(profile), biologicalSex, bloodGroup }
}
