import i18next from 'i18next'
import Camera from 'lucide-react-native/icons/camera'
import { useCallback, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../../api/load_and_send'
import type { LocalFile } from '../../../platform/file_upload'
import { restorePhoto } from '../../../platform/photos'
import { AppConfig } from '../../../session/build_settings'
import { useBloc, useSession } from '../../../ui/bloc_hooks'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { showUploadImageDialog } from '../../../ui/pictures/photo_sheet'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { colors, radius } from '../../../ui/theme'
import { ProfileImageBloc, ProfileImageChanged } from './profile_image_bloc'

interface UploadPhotoButtonProps {
  readonly onChanged?: () => void
}

/** Profile photo. Members can tap the photo to change it. In the DNA app, this only works for members with a kit. */
export function UploadPhotoButton({ onChanged }: UploadPhotoButtonProps) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ProfileImageBloc())
  const user = useSession(({ shortName, profileImage, isPremium, kitCode, profileId, isGuest }) => ({
    shortName,
    profileImage,
    isPremium,
    kitCode,
    profileId,
    isGuest,
  }))
  const lastPhoto = useRef<LocalFile | null>(null)
  const send = useCallback(
    (photo: LocalFile | null) => {
      lastPhoto.current = photo
      bloc.add(new ProfileImageChanged({ photo }))
    },
    [bloc],
  )
  useSubmission(bloc, {
    onSuccess: () => onChanged?.(),
    onFailure: ({ errorMessage }) => {
      if (errorMessage) return false
      // Retry with the same photo, so that the user does not have to take it again.
      void askToRetry(errorMessage).then((isRetry) => isRetry && send(lastPhoto.current))
      return true
    },
  })

  const purpose = `profile ${user.profileId}`
  useEffect(() => {
    void restorePhoto(purpose).then((photo) => photo && send(photo))
  }, [purpose, send])

  async function change(): Promise<void> {
    if (user.isGuest) return void push('/register', { signUpMethod: 'profile_page' })
    const title = t('profilePage.photo')
    const answer = await showUploadImageDialog({ title, purpose, canDelete: user.profileImage !== null })
    if (answer) send(answer === 'delete' ? null : answer)
  }

  const picture = (
    <ProfileImage
      shortName={user.shortName}
      imageUrl={user.profileImage}
      size={SIZE}
      fontSize={36}
      isPremium={user.isPremium}
    />
  )
  const canChange = AppConfig.isDNA ? user.isGuest || user.kitCode !== null : !user.isGuest
  if (!canChange) return <View style={styles.photo}>{picture}</View>
  return (
    <Tappable
      role="button"
      aria-label={t('profilePage.changePhoto')}
      onPress={() => void change()}
      style={styles.photo}
      testID="profile_photo"
    >
      {picture}
      <View style={styles.camera}>
        <Camera size={16} color={colors.onPrimary} aria-hidden />
      </View>
    </Tappable>
  )
}

function askToRetry(reason: FailureReason): Promise<boolean | undefined> {
  return showAppAlertDialog<boolean>({
    title: i18next.t('error.error'),
    content: reason === null && failureMessage(reason),
    buttons: [{ label: i18next.t('dialog.cancelButton') }, { label: i18next.t('app.tryAgain'), answer: true }],
  })
}

const SIZE = 100

const styles = StyleSheet.create({
  photo: { width: SIZE, height: SIZE, alignSelf: 'center' },
  camera: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colors.surface,
    backgroundColor: colors.primary,
  },
})
