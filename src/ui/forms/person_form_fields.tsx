import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import type { Bloc } from '../../core/bloc'
import { AppConfig } from '../../session/build_settings'
import { useBlocState } from '../bloc_hooks'
import type { FormStatus, Input } from '../inputs/input'
import { PersonChanged, type PersonForm, type PersonQuestion } from '../inputs/person_form'
import { BirthdateWidget, BloodGroupWidget, EthnicityWidget, GenderWidget } from './person_choices'
import { FirstnameWidget, HeightWidget, LastnameWidget, PhoneWidget, WeightWidget } from './person_fields'
import { SideBySide } from './side_by_side'

interface PersonFormFieldsProps<State extends PersonForm> {
  readonly bloc: Bloc<State>
  readonly testIDOf: (field: string) => string
  readonly genderTitle?: string
  readonly isBloodGroupAsked?: boolean
  readonly onSubmit?: () => void
}

export function PersonFormFields<State extends PersonForm>(form: PersonFormFieldsProps<State>) {
  const { bloc, testIDOf, genderTitle, isBloodGroupAsked = true, onSubmit } = form
  const { t } = useTranslation()
  return (
    <>
      <Field bloc={bloc} question="firstname">
        {(field) => <FirstnameWidget {...field} testID={testIDOf('firstName')} />}
      </Field>
      <Field bloc={bloc} question="lastname">
        {(field) => <LastnameWidget {...field} testID={testIDOf('lastName')} />}
      </Field>
      <Field bloc={bloc} question="gender">
        {(field) => (
          <GenderWidget
            {...field}
            label={t(`label.biologysex.${AppConfig.appName}`)}
            title={genderTitle ?? t('biologysexDialog.title')}
            testID={testIDOf('gender')}
          />
        )}
      </Field>
      <Field bloc={bloc} question="birthdate">
        {(field) => <BirthdateWidget {...field} testID={testIDOf('birthdate')} />}
      </Field>
      {isBloodGroupAsked && (
        <Field bloc={bloc} question="bloodGroup">
          {(field) => <BloodGroupWidget {...field} testID={testIDOf('bloodGroup')} />}
        </Field>
      )}
      <SideBySide>
        <Field bloc={bloc} question="height">
          {(field) => <HeightWidget {...field} testID={testIDOf('height')} />}
        </Field>
        <Field bloc={bloc} question="weight">
          {(field) => <WeightWidget {...field} testID={testIDOf('weight')} />}
        </Field>
      </SideBySide>
      <EthnicityField bloc={bloc} testID={testIDOf('ethnicity')} />
      <Field bloc={bloc} question="phone">
        {(field) => <PhoneWidget {...field} onSubmit={onSubmit} testID={testIDOf('phone')} />}
      </Field>
    </>
  )
}

interface FieldProps<State extends PersonForm> {
  readonly bloc: Bloc<State>
  readonly question: PersonQuestion
  readonly children: (field: {
    readonly input: Input<string | null>
    readonly status: FormStatus
    readonly onChanged: (answer: string | null) => void
  }) => ReactNode
}

/** Typing in one field doesn't re-render the other fields. */
function Field<State extends PersonForm>({ bloc, question, children }: FieldProps<State>) {
  const { input, status } = useBlocState(bloc, (state) => ({ input: state[question], status: state.status }))
  const onChanged = (answer: string | null) => bloc.add(new PersonChanged({ answers: { [question]: answer } }))
  return children({ input, status, onChanged })
}

function EthnicityField<State extends PersonForm>({ bloc, testID }: Pick<FieldProps<State>, 'bloc'> & TestID) {
  const { input, status, chosenIds, choices } = useBlocState(bloc, (state) => ({
    input: state.ethnicityText,
    status: state.status,
    chosenIds: state.ethnicity,
    choices: state.ethnicityData,
  }))
  return (
    <EthnicityWidget
      input={input}
      status={status}
      chosenIds={chosenIds}
      choices={choices}
      onChanged={(ethnicity) => bloc.add(new PersonChanged({ answers: { ethnicity } }))}
      testID={testID}
    />
  )
}

interface TestID {
  readonly testID: string
}
