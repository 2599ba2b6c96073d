import type { EventOf } from '../../core/bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { AcceptTermAndPrivacyPolicyWidget } from '../../ui/forms/accept_term_and_privacy_policy_widget'
import { useFieldsOfForm } from '../../ui/forms/form_page'
import { BirthdateWidget } from '../../ui/forms/person_choices'
import { EmailWidget, FirstnameWidget, LastnameWidget } from '../../ui/forms/person_fields'
import type { FormStatus, Input } from '../../ui/inputs/input'
import { ConfirmPasswordWidget, PasswordWidget } from './password_fields'
import {
  canContinue,
  RegisterBirthdateChanged,
  RegisterConfirmPasswordChanged,
  RegisterConsentsChanged,
  RegisterContinued,
  RegisterEmailChanged,
  RegisterFirstnameChanged,
  RegisterLastnameChanged,
  RegisterPasswordChanged,
  type SignUpBloc,
  type SignUpState,
} from './sign_up_bloc'

interface SignUpFieldsProps<State extends SignUpState> {
  readonly bloc: SignUpBloc<State>
}

export function NameFields<State extends SignUpState>({ bloc }: SignUpFieldsProps<State>) {
  const { firstname, lastname, status } = useBlocState(bloc, (state) => state)
  const field = fieldsOf(bloc, status)
  return (
    <>
      <FirstnameWidget {...field(firstname, RegisterFirstnameChanged, 'registerPage_firstnameInput')} />
      <LastnameWidget {...field(lastname, RegisterLastnameChanged, 'registerPage_lastnameInput')} />
    </>
  )
}

export function BirthdateField<State extends SignUpState>({ bloc }: SignUpFieldsProps<State>) {
  const { birthdate, status } = useBlocState(bloc, (state) => state)
  const field = fieldsOf(bloc, status)
  return <BirthdateWidget {...field(birthdate, RegisterBirthdateChanged, 'registerPage_birthDateInput')} />
}

export function AccountFields<State extends SignUpState>({
  bloc,
  button,
}: SignUpFieldsProps<State> & { readonly button: string }) {
  const state = useBlocState(bloc, (state) => state)
  const field = fieldsOf(bloc, state.status)
  const fields = useFieldsOfForm()
  const submit = () => fields.submit(() => bloc.add(new RegisterContinued()))
  return (
    <>
      <EmailWidget {...field(state.email, RegisterEmailChanged, 'registerPage_emailInput')} kind="username" />
      <PasswordWidget {...field(state.password, RegisterPasswordChanged, 'registerPage_newPasswordInput')} />
      <ConfirmPasswordWidget
        {...field(state.confirmPassword, RegisterConfirmPasswordChanged, 'new-password-comfirm-input')}
        onSubmit={submit}
      />
      <AcceptTermAndPrivacyPolicyWidget
        consents={state.consents}
        accepted={state.acceptedConsents}
        onChange={(keys) => bloc.add(new RegisterConsentsChanged({ acceptedKeys: keys }))}
        status={state.status}
      />
      <Button
        label={button}
        missing={!canContinue(state) && 'consent'}
        onPress={submit}
        testID="registerPage_submitButton"
      />
    </>
  )
}

/**
 * Returns a function that creates the props of a text field:
 *
 *     const field = fieldsOf(bloc, status)
 *     <LastnameWidget {...field(lastname, RegisterLastnameChanged, 'registerPage_lastnameInput')} />
 */
export function fieldsOf<Controller extends { add(event: EventOf<Controller>): void }>(
  bloc: Controller,
  status: FormStatus,
) {
  return (input: Input, Changed: new (values: { text: string }) => EventOf<Controller>, testID: string) => ({
    input,
    status,
    onChanged: (text: string) => bloc.add(new Changed({ text })),
    testID,
  })
}
