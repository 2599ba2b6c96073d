import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { AcceptTermAndPrivacyPolicyWidget } from '../../../ui/forms/accept_term_and_privacy_policy_widget'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { PersonFormFields } from '../../../ui/forms/person_form_fields'
import { useSubmission } from '../../../ui/forms/submission'
import { IconButton } from '../../../ui/icon_button'
import { goBack } from '../../../ui/navigation/go_home'
import { type Routes, replaceAll, setResult } from '../../../ui/navigation/navigation'
import { StartUsingWithoutKitButton } from '../../../ui/packages/package_views'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { KitIdWidget } from './kit_id_widget'
import { KitPackageWidget } from './kit_package_widget'
import {
  ConsentsChanged,
  ConsentsFetched,
  isAcceptTerms,
  RegisterKitBloc,
  RegisterKitLoad,
  RegisterKitSubmitted,
} from './register_kit_bloc'
import { SelectUsingWidget } from './select_using_widget'

export function RegisterKitPage(args: Routes['/register-kit']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RegisterKitBloc(args))
  const { pageStatus, errorMessage, isForMember } = useBlocState(bloc, (state) => ({
    pageStatus: state.pageStatus,
    errorMessage: state.errorMessage,
    isForMember: state.selectUsing === 'itMe',
  }))
  useEffect(() => {
    bloc.add(new RegisterKitLoad())
    bloc.add(new ConsentsFetched())
  }, [bloc])
  const fields = useFields()
  useSubmission(bloc, {
    onSuccess: ({ selectUsing, packageId, packageName }) =>
      replaceAll('/register-kit-success', { isMainKit: selectUsing === 'itMe', packageId, packageName }),
  })

  function submit(): void {
    fields.submit(() => bloc.add(new RegisterKitSubmitted()))
  }
  const title = t(isForMember ? 'registerKitPage.registerKitBtn' : 'switchProfilePage.addNewProfile')
  return (
    <FormPage
      fields={fields}
      title={pageStatus === 'success' ? title : undefined}
      titleTestID="registerKitPage_title"
      onBack={goBack}
      actions={<IconButton icon="close" label={t('dialog.closeButton')} onPress={goBack} testID="close_button" />}
    >
      <LoadedContent status={pageStatus} errorMessage={errorMessage} onReload={() => bloc.add(new RegisterKitLoad())}>
        {() => <RegisterKitForm bloc={bloc} submitLabel={title} onSubmit={submit} />}
      </LoadedContent>
    </FormPage>
  )
}

function startUsingWithoutKit(): void {
  setResult('/register-kit', 'startUsingWithoutKit')
  goBack()
}

interface RegisterKitFormProps {
  readonly bloc: RegisterKitBloc
  readonly submitLabel: string
  readonly onSubmit: () => void
}

function RegisterKitForm({ bloc, submitLabel, onSubmit }: RegisterKitFormProps) {
  const { t } = useTranslation()
  const { isForMember, hasKit, isBloodGroupAsked, areConsentsLoaded, isAccepted } = useBlocState(bloc, (state) => ({
    isForMember: state.selectUsing === 'itMe',
    hasKit: state.hasKit,
    isBloodGroupAsked: !state.disableAtRegisterKit,
    areConsentsLoaded: state.consentsStatus === 'success',
    isAccepted: isAcceptTerms(state),
  }))
  return (
    <>
      <SelectUsingWidget bloc={bloc} />
      {!hasKit && <Button kind="secondary" label={t('button.startUsingWithoutKit')} onPress={startUsingWithoutKit} />}
      <ScanKitExplanationWidget />
      <KitPackageWidget bloc={bloc} />
      <KitIdWidget bloc={bloc} />
      <Text kind="title_3" isHeader style={styles.section}>
        {t(isForMember ? 'registerKitPage.aboutYou' : 'registerKitPage.aboutOther')}
      </Text>
      <PersonFormFields
        bloc={bloc}
        testIDOf={(field) => `registerKitPage_${field}Input`}
        isBloodGroupAsked={isBloodGroupAsked}
        onSubmit={onSubmit}
      />
      <Consents bloc={bloc} />
      <Button
        label={submitLabel}
        onPress={onSubmit}
        isDisabled={!areConsentsLoaded}
        missing={!isAccepted && 'consent'}
        style={styles.submit}
        testID="registerKitPage_submitButton"
      />
      {!hasKit && (
        <>
          <View style={styles.divider} />
          <StartUsingWithoutKitButton onPressed={startUsingWithoutKit} />
        </>
      )}
    </>
  )
}

function ScanKitExplanationWidget() {
  const { t } = useTranslation()
  return (
    <View style={styles.explanation}>
      <Text kind="title_1" isHeader centered>
        {t('registerKitPage.header')}
      </Text>
      <Text color="accent" centered>
        {t('registerKitPage.detail1')}
      </Text>
      <Text color="textSoft" centered>
        {t('registerKitPage.detail2')}
      </Text>
    </View>
  )
}

function Consents({ bloc }: Pick<RegisterKitFormProps, 'bloc'>) {
  const { status, errorMessage, consents, accepted, formStatus } = useBlocState(bloc, (state) => ({
    status: state.consentsStatus,
    errorMessage: state.consentsError,
    consents: state.consents,
    accepted: state.acceptedConsents,
    formStatus: state.status,
  }))
  return (
    <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new ConsentsFetched())}>
      {() => (
        <AcceptTermAndPrivacyPolicyWidget
          consents={consents}
          accepted={accepted}
          onChange={(keys) => bloc.add(new ConsentsChanged({ consents: keys }))}
          status={formStatus}
          needsAll
        />
      )}
    </LoadedContent>
  )
}

const styles = StyleSheet.create({
  explanation: { gap: space.s, paddingTop: space.s },
  section: { marginTop: space.m },
  submit: { minHeight: 54 },
  divider: { height: StyleSheet.hairlineWidth, marginVertical: space.s, backgroundColor: colors.border },
})
