import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { PersonFormFields } from '../../../ui/forms/person_form_fields'
import { useSubmission } from '../../../ui/forms/submission'
import { IconButton } from '../../../ui/icon_button'
import { goBack } from '../../../ui/navigation/go_home'
import { replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { space } from '../../../ui/theme'
import { RegisterProfileBloc, RegisterProfileLoad, RegisterProfileSubmitted } from './register_profile_bloc'

export function RegisterProfilePage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RegisterProfileBloc())
  const pageStatus = useBlocState(bloc, (state) => state.pageStatus)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  useEffect(() => bloc.add(new RegisterProfileLoad()), [bloc])
  const fields = useFields()
  useSubmission(bloc, {
    onSuccess: () => replaceAll('/care/quiz-start', { from: 'switch-profile' }),
    onFailure: ({ isUnconfirmed }) => isUnconfirmed && askToAdd(),
  })

  function askToAdd(): void {
    void showOutcomeDialog({
      title: t('registerProfilePage.unconfirmed.title'),
      content: t('registerProfilePage.unconfirmed.description'),
      secondary: {
        label: t('registerProfilePage.unconfirmed.addButton'),
        onPress: () => bloc.add(new RegisterProfileSubmitted({ isAgreed: true })),
      },
      primary: { label: t('registerProfilePage.seeProfiles'), onPress: () => replaceAll('/switch-profile') },
      testID: 'unconfirmed',
    })
  }

  function submit(): void {
    fields.submit(() => bloc.add(new RegisterProfileSubmitted()))
  }
  return (
    <FormPage
      fields={fields}
      title={t('switchProfilePage.addNewProfile')}
      actions={<IconButton icon="close" label={t('dialog.closeButton')} onPress={goBack} testID="close_button" />}
    >
      <LoadedContent
        status={pageStatus}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new RegisterProfileLoad())}
      >
        {() => (
          <>
            <PersonFormFields bloc={bloc} testIDOf={(field) => `registerProfilePage_${field}Input`} onSubmit={submit} />
            <Button
              label={t('switchProfilePage.addNewProfile')}
              onPress={submit}
              style={{ marginTop: space.s }}
              testID="registerProfilePage_submitButton"
            />
          </>
        )}
      </LoadedContent>
    </FormPage>
  )
}
