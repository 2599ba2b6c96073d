import { View } from 'react-native'
import { account } from '../../src/api/accounts/account'
import { readBody } from '../../src/api/reply'
import { showDownloadReportSummaryModal } from '../../src/features/profile/report_summary/report_summary_modal'
import { PackageTags } from '../../src/features/profile/switch_profile/package_tags'
import {
  showAlreadyHaveCareModal,
  showAskToContinueQuizModal,
  showProfileConfirmDialog,
} from '../../src/features/profile/switch_profile/profile_dialogs'
import { ProfileItemWidget } from '../../src/features/profile/switch_profile/profile_item_widget'
import type { Profile } from '../../src/features/profile/switch_profile/switch_profile_bloc'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const profileOf = (record: object, unreadNotifications = 0): Profile => ({
  ...readBody(account)({ profileId: 1, firstName: 'Mali', lastName: 'Chan', shortName: 'MC', ...record }),
  unreadNotifications,
})
const longName = { firstName: 'Phornthip Alexandra', lastName: 'Sirivadhanabhakdi-Montgomery' }
const withEverything = { carePackage: 'gold', kitId: 1, kitCode: 'VD24A10387', isPremium: true }
const longPackage = { kitId: 1, packageName: 'Premium Plus Family Edition', isPremium: true }

export const Family = () => (
  <View style={{ padding: space.m, gap: 12 }}>
    <ProfileItemWidget profile={profileOf({ ...longName, ...withEverything }, 128)} index={0} onPress={() => {}} />
    <ProfileItemWidget profile={profileOf({}, 3)} index={1} onPress={() => {}} />
    <ProfileItemWidget profile={profileOf({})} index={2} onPress={() => {}} isDisabled />
    <PackageTags profile={profileOf(withEverything)} />
    <PackageTags profile={profileOf(longPackage)} />
    <PackageTags profile={profileOf({})} />
  </View>
)
export const AskToContinueQuiz = () => <Opened by={showAskToContinueQuizModal} />
export const AlreadyHaveCare = () => <Opened by={showAlreadyHaveCareModal} />
export const ConfirmProfile = () => <Opened by={confirmProfile} />
const confirmProfile = () => showProfileConfirmDialog(profileOf(longName))
export const Settings = () => <Opened by={() => push('/setting')} />
export const ReportSummary = () => <Opened by={showDownloadReportSummaryModal} />
