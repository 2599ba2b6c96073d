import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { useWindowDimensions } from 'react-native'
import { versionedPhotoUrl } from '../../../api/accounts/account'
import { fullNameOf } from '../../../core/text_format'
import { DialogContent, showAlertSheet } from '../../../ui/dialogs/alerts'
import { type Close, showDialog } from '../../../ui/dialogs/dialog_stack'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import type { Profile } from './switch_profile_bloc'

/** Asks the user to confirm the switch to `profile`. */
export function showProfileConfirmDialog(profile: Profile): Promise<boolean | undefined> {
  return showDialog<boolean>((close) => <ConfirmProfile profile={profile} close={close} />)
}

export function showAskToContinueQuizModal(): Promise<boolean | undefined> {
  const t = i18next.t
  return ask(
    t('switchProfilePage.askToContinueQuizDialog.title'),
    t('switchProfilePage.askToContinueQuizDialog.subtitle'),
    t('switchProfilePage.askToContinueQuizDialog.cancel'),
    t('switchProfilePage.askToContinueQuizDialog.continue'),
  )
}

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
    picture: <OutcomeAnimation outcome="done" />,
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
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={
        <ProfileImage
          shortName={shortName}
          imageUrl={versionedPhotoUrl(profile)}
          size={Math.min(120, width * 0.14)}
          isPremium={isPremium}
        />
      }
      buttons={answers(t('velmorScan.no'), t('velmorScan.yes'), close)}
    >
      <Text kind="headline" centered>
        {t('velmorScan.switchTo')}
      </Text>
      <Text kind="headline" color="accent" centered>
        {breakOnlyAtSpaces(fullNameOf(firstName, lastName))}
      </Text>
    </DialogContent>
  )
}

const answers = (no: string, yes: string, close: Close<boolean>) => [
  { label: no, onPress: () => close(false) },
  { label: yes, onPress: () => close(true) },
]
