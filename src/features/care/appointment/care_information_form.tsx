import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showGenderSelectDialog } from '../../../ui/dialogs/confirmations'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { decimalText } from '../../../ui/forms/person_fields'
import { SideBySide } from '../../../ui/forms/side_by_side'
import { useSubmission } from '../../../ui/forms/submission'
import { ChoiceField, TextField, type TextFieldProps } from '../../../ui/forms/text_field'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import {
  type CareInformationBloc,
  InformationChanged,
  InformationContinueButtonPressed,
  InformationPageLoaded,
} from './care_information_bloc'
import { errorIn, type HealthQuestion } from './health_information'

interface InformationFormProps {
  readonly bloc: CareInformationBloc
  readonly onBack: () => void
  readonly onDone: () => void
}

export function CareAppointmentInformationForm({ bloc, onBack, onDone }: InformationFormProps) {
  const { t } = useTranslation()
  const pageStatus = useBlocState(bloc, (state) => state.pageStatus)
  const load = () => bloc.add(new InformationPageLoaded())
  useEffect(() => {
    if (bloc.state.pageStatus === 'initial') bloc.add(new InformationPageLoaded())
  }, [bloc])
  useSubmission(bloc, { onSuccess: onDone })
  const fields = useFields()
  const optional = t('careComponent.appointmentInformationForm.waistOptional')
  function submit(): void {
    bloc.add(new InformationContinueButtonPressed())
    fields.scrollToFirstError()
  }
  return (
    <FormPage fields={fields} title={t('careAppointmentPage.title')} onBack={onBack}>
      {pageStatus === 'initial' || pageStatus === 'inProgress' ? (
        <DNALoading />
      ) : (
        <>
          <Text kind="title_2" isHeader>
            {t('careComponent.appointmentInformationForm.title')}
          </Text>
          {pageStatus === 'failure' && <AnswersNotLoaded onReload={load} />}
          <InformationField bloc={bloc} question="congenitalDisease" hint={optional} isWrapped />
          <InformationField bloc={bloc} question="regularMedication" hint={optional} isWrapped />
          <InformationField bloc={bloc} question="regularDietary" hint={optional} isMultiline />
          <InformationField bloc={bloc} question="allergy" hint={optional} isWrapped />
          <InformationField bloc={bloc} question="healthProblems" hint={optional} isWrapped />
          <GenderField bloc={bloc} />
          <SideBySide>
            <InformationField bloc={bloc} question="age" kind="digits" filter={ageText} />
            <InformationField bloc={bloc} question="weight" kind="decimal" filter={decimalText} />
          </SideBySide>
          <SideBySide>
            <InformationField bloc={bloc} question="height" kind="decimal" filter={decimalText} />
            <InformationField
              bloc={bloc}
              question="waist"
              kind="decimal"
              filter={decimalText}
              hint={optional}
              onSubmit={submit}
            />
          </SideBySide>
          <Button label={t('careAppointmentPage.nextButton')} onPress={submit} testID="information_next" />
        </>
      )}
    </FormPage>
  )
}

function AnswersNotLoaded({ onReload }: { readonly onReload: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.notice}>
      <Text kind="subheadline" style={styles.text}>
        {t('careAppointmentPage.answersNotLoaded')}
      </Text>
      <Button label={t('app.tryAgain')} kind="outlined" onPress={onReload} testID="reload" />
    </View>
  )
}

interface QuestionProps {
  readonly bloc: CareInformationBloc
  readonly question: HealthQuestion
}

/** Subscribes to one answer only, so that typing does not re-render the whole form. */
function useQuestion({ bloc, question }: QuestionProps) {
  const { t } = useTranslation()
  const { value, error } = useBlocState(bloc, ({ form, status }) => ({
    value: form[question],
    error: status === 'pure' ? null : errorIn(form, question),
  }))
  return {
    label: t(`careComponent.appointmentInformationForm.${question}`),
    value,
    error,
    onChange: (answer: string) => bloc.add(new InformationChanged({ answers: { [question]: answer } })),
    testID: `information_${question}`,
  }
}

type FieldProps = QuestionProps &
  Pick<TextFieldProps, 'kind' | 'filter' | 'hint' | 'isWrapped' | 'isMultiline' | 'onSubmit'>

function InformationField({ bloc, question, ...field }: FieldProps) {
  return <TextField {...field} {...useQuestion({ bloc, question })} />
}

function GenderField({ bloc }: Pick<QuestionProps, 'bloc'>) {
  const { t } = useTranslation()
  const { value, onChange, ...field } = useQuestion({ bloc, question: 'gender' })
  const choose = () => showGenderSelectDialog().then((gender) => gender && onChange(gender))
  return (
    <ChoiceField
      {...field}
      value={value === 'male' || value === 'female' || value === 'none' ? t(`option.${value}`) : ''}
      hint={t('option.title')}
      onPress={() => void choose()}
    />
  )
}

const ageText = (typed: string): string => typed.replace(/\D/g, '').slice(0, 3)

const styles = StyleSheet.create({
  text: { flex: 1 },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.primarySoft,
  },
})
