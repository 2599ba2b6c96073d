import i18next from 'i18next'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { languageCodeOf } from '../../../core/language'
import { mainTab } from '../../../state/dashboard_tabs'
import { useBloc } from '../../../ui/bloc_hooks'
import { CrossFade } from '../../../ui/cross_fade'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { usePageBack } from '../../../ui/navigation/back_press'
import { goBack as leave, openTab } from '../../../ui/navigation/go_home'
import type { Routes } from '../../../ui/navigation/navigation'
import { currentLanguage } from '../../../ui/texts'
import { CareAppointmentBloc } from './care_appointment_bloc'
import { CareAppointmentBookingPage } from './care_booking_page'
import { CareInformationBloc } from './care_information_bloc'
import { CareAppointmentInformationForm } from './care_information_form'
import { CareQuestionnaireBloc, QuestionBackButtonPressed, QuestionPageLoaded } from './care_questionnaire_bloc'
import { CareAppointmentQuestionsPage } from './care_questions_page'
import { HubConsultPage } from './hub_consult_page'

export function CareAppointmentPage({ onlyBooking, bookFreeConsult, onlySurvey }: Routes['/care-appointment']) {
  if (bookFreeConsult) return <FollowUp />
  return onlyBooking ? <Reschedule /> : <Consultation onlySurvey={onlySurvey} />
}

function FollowUp() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareAppointmentBloc())
  return <CareAppointmentBookingPage bloc={bloc} title={t('followUp.bookAConsultation')} bookFreeConsult />
}

function Reschedule() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareAppointmentBloc())
  useEffect(() => {
    const stop = bloc.subscribe((_, { days }) => {
      if (!days) return
      stop()
      void showRescheduleNotice()
    })
    return stop
  }, [bloc])
  return <CareAppointmentBookingPage bloc={bloc} title={t('careAppointmentPage.bookingTitle')} />
}

async function showRescheduleNotice(): Promise<void> {
  const t = i18next.t
  const answer = await showAlertSheet<'notNow'>({
    picture: <Image source={require('../../../../assets/images/schedule.png')} style={styles.picture} />,
    title: t('skipConsult.rescheduleAppointment'),
    content: t('skipConsult.rescheduleLimit'),
    buttons: [
      { label: t('followUp.cancel'), answer: 'notNow' },
      { label: t('skipConsult.reschedule'), testID: 'reschedule' },
    ],
    isDismissible: false,
    testID: 'reschedule_notice',
  })
  if (answer) openTab(mainTab())
}

type Step = 'information' | 'questions' | 'hub' | 'calendar'

function Consultation({ onlySurvey }: Pick<Routes['/care-appointment'], 'onlySurvey'>) {
  const { t } = useTranslation()
  const information = useBloc(() => new CareInformationBloc())
  const questionnaire = useBloc(() => new CareQuestionnaireBloc(languageCodeOf(currentLanguage())))
  const appointment = useBloc(() => new CareAppointmentBloc())
  const [step, setStep] = useState<Step>('information')

  function openQuestions(): void {
    questionnaire.add(new QuestionPageLoaded())
    setStep('questions')
  }
  function goBack(): void {
    const { questions, currentQuestion } = questionnaire.state
    if (step === 'calendar') setStep('hub')
    else if (step === 'hub' && questions.length > 0) setStep('questions')
    else if (step === 'questions' && currentQuestion > 1) questionnaire.add(new QuestionBackButtonPressed())
    else if (step !== 'information') setStep('information')
    else leave()
  }
  usePageBack(() => {
    if (step === 'information') return false
    goBack()
    return true
  })

  const steps = {
    information: () => <CareAppointmentInformationForm bloc={information} onBack={goBack} onDone={openQuestions} />,
    questions: () => (
      <CareAppointmentQuestionsPage bloc={questionnaire} onBack={goBack} onDone={() => setStep('hub')} />
    ),
    hub: () => (
      <HubConsultPage bloc={appointment} onlySurvey={onlySurvey} onBack={goBack} onBook={() => setStep('calendar')} />
    ),
    calendar: () => (
      <CareAppointmentBookingPage bloc={appointment} title={t('careAppointmentPage.bookingTitle')} onBack={goBack} />
    ),
  }
  return <CrossFade name={step}>{steps[step]()}</CrossFade>
}

const styles = StyleSheet.create({ picture: { width: 234, height: 180 } })
