import i18next from 'i18next'
import { useWindowDimensions } from 'react-native'
import { photoAddress } from '../../../api/accounts/account'
import { fullNameOf } from '../../../core/text_format'
import { DialogContent, showAlertSheet } from '../../../ui/dialogs/alerts'
import { type Close, showDialog } from '../../../ui/dialogs/dialog_stack'
import { OutcomeSign } from '../../../ui/pictures/outcome_sign'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { unbroken } from '../../../ui/whole_words'
import type { Profile } from './switch_profile_bloc'

/** Before the menu is shown for somebody else. True: this is the person. */
export function showProfileConfirmDialog(profile: Profile): Promise<boolean | undefined> {
  return showDialog<boolean>((close) => <ConfirmProfile profile={profile} close={close} />)
}

/** The person has taken the quiz before. True: take it again. */
export function showAskToContinueQuizModal(): Promise<boolean | undefined> {
  const t = i18next.t
  return ask(
    t('switchProfilePage.askToContinueQuizDialog.title'),
    t('switchProfilePage.askToContinueQuizDialog.subtitle'),
    t('dialog.cancelButton'),
    t('switchProfilePage.askToContinueQuizDialog.continue'),
  )
}

/** The person has a Care package already. True: go on all the same. */
export function showAlreadyHaveCareModal(): Promise<boolean | undefined> {
  const t = i18next.t
  return ask(
    t('careQuizSwitchProfilePage.alreadyHaveCareModal.title'),
    t('careQuizSwitchProfilePage.alreadyHaveCareModal.description'),
    t('careQuizSwitchProfilePage.alreadyHaveCareModal.chooseAnotherButton'),
    t('careQuizSwitchProfilePage.alreadyHaveCareModal.continueButton'),
  )
}

function ask(title: string, content: string, no: string, yes: string): Promise<boolean | undefined> {
  return showAlertSheet<boolean>({
    picture: <OutcomeSign outcome="done" />,
    title,
    content,
    buttons: [
      { label: no, answer: false },
      { label: yes, answer: true },
    ],
  })
}

function ConfirmProfile({ profile, close }: { readonly profile: Profile; readonly close: Close<boolean> }) {
  const { width } = useWindowDimensions()
  const { shortName, isPremium, firstName, lastName } = profile
  const t = i18next.t
  return (
    <DialogContent
      picture={
        <ProfileImage
          shortName={shortName}
          imageUrl={photoAddress(profile)}
          size={Math.min(120, width * 0.14)}
          isPremium={isPremium}
        />
      }
      buttons={answers(t('dialog.no'), t('dialog.yes'), close)}
    >
      <Text kind="headline" centred>
        {t('switchProfilePage.switchTo')}
      </Text>
      <Text kind="headline" color="accent" centred>
        {unbroken(fullNameOf(firstName, lastName))}
      </Text>
    </DialogContent>
  )
}

const answers = (no: string, yes: string, close: Close<boolean>) => [
  { label: no, onPress: () => close(false) },
  { label: yes, onPress: () => close(true) },
]
