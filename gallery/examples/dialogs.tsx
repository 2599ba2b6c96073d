import i18next from 'i18next'
import { birthdateText } from '../../src/core/server_date'
import { Button } from '../../src/ui/button'
import { showAlertSheet, showAppAlertDialog, showErrorAlert, showProgressDialog } from '../../src/ui/dialogs/alerts'
import { showBirthdatePickerDialog } from '../../src/ui/dialogs/birthdate_picker'
import {
  showAcceptPrivacyDialog,
  showAskExitingAccountModal,
  showBackConfirmDialog,
  showExitConfirmation,
  showGenderSelectDialog,
  showNoInternetConnectionDialog,
} from '../../src/ui/dialogs/confirmations'
import { showEthnicityDialog } from '../../src/ui/dialogs/ethnicity_dialog'
import { showNotice, showNoticeWithAction } from '../../src/ui/dialogs/notice'
import { EmptyContent } from '../../src/ui/pages/empty_content'
import { ServerNotResponseWidget } from '../../src/ui/pages/server_not_response_widget'
import { OutcomeAnimation } from '../../src/ui/pictures/outcome_animation'
import { showUploadImageDialog } from '../../src/ui/pictures/photo_sheet'
import { Opened } from '../opened'

export const Birthdate = () => <Opened by={openBirthdate} />
const openBirthdate = () => showBirthdatePickerDialog('15/08/1990')
export const Gender = () => <Opened by={showGenderSelectDialog} />
export const Ethnicity = () => <Opened by={openEthnicity} />
const openEthnicity = () =>
  showEthnicityDialog({
    ethnicities: ['Thai', 'Chinese', 'Malay', 'Indian', 'European', 'Middle Eastern and North African', null].map(
      (name, id) => ({ id, name }),
    ),
    selected: new Set([0, 1]),
    max: 2,
    onChange: () => {},
  })
export const AcceptPrivacy = () => <Opened by={showAcceptPrivacyDialog} />
export const ExitConfirmation = () => <Opened by={showExitConfirmation} />
export const BackConfirmation = () => <Opened by={askToLeavePayment} />
const askToLeavePayment = () => showBackConfirmDialog(i18next.t('marketplaceCheckoutPage.backConfirmTitle'))
export const NoInternet = () => <Opened by={showNoInternetConnectionDialog} />
export const ExistingAccount = () => <Opened by={openExistingAccount} />
const openExistingAccount = () => showAskExitingAccountModal((close) => close())
export const Photo = () => <Opened by={openPhoto} />
const openPhoto = () => showUploadImageDialog({ title: 'Photo', purpose: 'gallery', canDelete: true })
export const Progress = () => <Opened by={() => showProgressDialog()} />
export const SlowPayment = () => <Opened by={() => showProgressDialog({ isCardPayment: true })} />
export const ErrorAlert = () => <Opened by={openError} />
const openError = () => showErrorAlert('The coupon has been used already.', 'Oops')
export const LongAlert = () => <Opened by={openLong} />
const openLong = () =>
  showAppAlertDialog({
    title: 'Terms',
    content: 'A paragraph that goes on for a while. '.repeat(80),
    buttons: [{ label: 'Not now' }, { label: 'I have read all of it, and agree' }],
  })
export const Sheet = () => <Opened by={openSheet} />
const openSheet = () =>
  showAlertSheet({
    picture: <OutcomeAnimation outcome="done" />,
    title: 'Your call is booked',
    content: 'We will write to you as soon as the doctor has confirmed it.',
    buttons: [{ label: 'Cancel', kind: 'outlined' }, { label: 'OK' }],
  })
export const Notice = () => <Opened by={openNotice} />
const openNotice = () => showNotice('Press back again to exit')
export const NoticeWithAction = () => <Opened by={openNoticeWithAction} />
const openNoticeWithAction = () => showNoticeWithAction('Added to your cart', { label: 'View cart', onPress: () => {} })
export const EmptyList = () => (
  <EmptyContent
    picture={<OutcomeAnimation outcome="failed" />}
    title="No orders yet"
    text="What you order will stand here, with the way to each parcel."
    button={<Button label="To the shop" kind="outlined" onPress={() => {}} />}
  />
)
export const LoadFailed = () => <ServerNotResponseWidget message={null} onReload={() => {}} />

/** Each button opens a dialog. After that, a notice shows the user's answer, so that tests can check it. */
export const Questions = () => (
  <>
    <Button label="Date of birth" onPress={() => showAnswer(askBirthdate())} />
    <Button label="Privacy" onPress={() => showAnswer(showAcceptPrivacyDialog())} />
  </>
)
const showAnswer = (answer: Promise<unknown>) => answer.then((value) => showNotice(`Answer: ${value}`))
const askBirthdate = () => showBirthdatePickerDialog('31/01/2023').then((date) => date && birthdateText(date))
