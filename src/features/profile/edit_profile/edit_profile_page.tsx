import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AppConfig } from '../../../session/build_settings'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { EmailWidget } from '../../../ui/forms/person_fields'
import { PersonFormFields } from '../../../ui/forms/person_form_fields'
import { useSubmission } from '../../../ui/forms/submission'
import { Email } from '../../../ui/inputs/inputs'
import { usePageBack } from '../../../ui/navigation/back_press'
import { openTab } from '../../../ui/navigation/go_home'
import { canPop, pop, popUntil, setResult } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { space, touchTarget } from '../../../ui/theme'
import { UploadPhotoButton } from '../photo/upload_photo_button'
import { EditProfileBloc, ProfileToEditFetched, ProfileUpdated } from './edit_profile_bloc'

export function EditProfile() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new EditProfileBloc())
  const { pageStatus, isChanged, errorMessage } = useBlocState(bloc, ({ pageStatus, isChanged, errorMessage }) => ({
    pageStatus,
    isChanged,
    errorMessage,
  }))
  useEffect(() => bloc.add(new ProfileToEditFetched()), [bloc])
  useSubmission(bloc, {
    onSuccess: ({ profile }) => {
      if (profile) setResult('/edit-profile', profile)
      void showSavedAlert().then(closeAllPages)
    },
  })

  const fields = useFields()
  function submit(): void {
    fields.submit(() => bloc.add(new ProfileUpdated()))
  }
  function goBack(): void {
    if (isChanged) void askToSave().then((answer) => (answer === 'YES' ? submit() : answer && leave()))
    else leave()
  }
  usePageBack(() => {
    if (isChanged) goBack()
    return isChanged
  })

  return (
    <FormPage
      fields={fields}
      title={t('profilePage.editProfileTitle')}
      onBack={goBack}
      actions={<SaveButton onPress={isChanged ? submit : undefined} />}
    >
      <LoadedContent
        status={pageStatus}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new ProfileToEditFetched())}
      >
        {() => <ProfileForm bloc={bloc} onSubmit={submit} />}
      </LoadedContent>
    </FormPage>
  )
}

function SaveButton({ onPress }: { readonly onPress: (() => void) | undefined }) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      disabled={!onPress}
      onPress={onPress}
      style={[styles.save, !onPress && styles.disabled]}
      testID="profilePage_saveButton"
    >
      <Text kind="button" color="primary">
        {t('profilePage.saveBtn')}
      </Text>
    </Tappable>
  )
}

const testIDOf = (field: string): string =>
  field === 'ethnicity' ? 'registerKitPage_ethnicityInput' : `edit-profile-${field.toLowerCase()}-input`

function ProfileForm({ bloc, onSubmit }: { readonly bloc: EditProfileBloc; readonly onSubmit: () => void }) {
  const { t } = useTranslation()
  const { profile, isBloodGroupAsked } = useBlocState(bloc, (state) => ({
    profile: state.profile,
    isBloodGroupAsked: state.isBloodGroupAsked,
  }))
  return (
    <>
      <View style={styles.head}>
        <UploadPhotoButton onChanged={() => void showSavedAlert()} />
        {AppConfig.isDNA && <KitStatus kitCode={profile?.kitCode ?? null} />}
      </View>
      <PersonFormFields
        bloc={bloc}
        testIDOf={testIDOf}
        genderTitle={t('label.gender')}
        isBloodGroupAsked={isBloodGroupAsked}
        onSubmit={onSubmit}
      />
      <EmailWidget
        input={Email.dirty(profile?.username ?? '')}
        status="pure"
        onChanged={() => {}}
        isDisabled
        icon="lock"
      />
    </>
  )
}

function KitStatus({ kitCode }: { readonly kitCode: string | null }) {
  const { t } = useTranslation()
  return (
    <Text kind="footnote" color={kitCode === null ? 'accent' : 'textSoft'}>
      {kitCode === null ? t('switchProfilePage.noKitRegistered') : kitCode && t('profilePage.kitId', { kitCode })}
    </Text>
  )
}

function showSavedAlert(): Promise<void> {
  return showAppAlertDialog({ content: i18next.t('profilePage.updatedMessage') })
}

/** Resolves to undefined if the user dismisses the dialog to stay on the page. */
function askToSave(): Promise<'YES' | 'NO' | undefined> {
  return showAppAlertDialog<'YES' | 'NO'>({
    title: i18next.t('profilePage.backConfirm.title'),
    buttons: [
      { label: i18next.t('profilePage.backConfirm.confirmYes'), kind: 'primary', answer: 'YES' },
      { label: i18next.t('profilePage.backConfirm.confirmNo'), kind: 'secondary', answer: 'NO' },
    ],
    isDismissible: true,
  })
}

function leave(): void {
  if (canPop()) pop()
  else openTab('profile')
}

function closeAllPages(): void {
  if (canPop()) popUntil(() => false)
  else leave()
}

const styles = StyleSheet.create({
  save: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.s },
  disabled: { opacity: 0.4 },
  head: { alignItems: 'center', gap: space.s },
})
