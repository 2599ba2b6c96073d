import { useEffect } from 'react'
import { useBloc } from '../../../ui/bloc_hooks'
import { usePageBack, useSecondBackPressToLeave } from '../../../ui/navigation/back_press'
import type { Routes } from '../../../ui/navigation/navigation'
import { ProfileList } from './profile_list'
import { SwitchProfileBloc, SwitchProfileFetched } from './switch_profile_bloc'
import { SwitchProfileFromCareQuizPage } from './switch_profile_from_care_quiz_page'

/** Asks who in the family uses the app. Where it was opened from decides what comes next. */
export function SwitchProfilePage({ from }: Routes['/switch-profile']) {
  const bloc = useBloc(() => new SwitchProfileBloc())
  useEffect(() => bloc.add(new SwitchProfileFetched()), [bloc])
  useSecondBackPressToLeave()
  // The pages below would go on with the profile that is about to change.
  usePageBack(() => bloc.state.status === 'inProgress')
  const isForCareQuiz = from === '/care/quiz-have-dna-result' || from === '/dna_quiz_get_start_page'
  return isForCareQuiz ? <SwitchProfileFromCareQuizPage bloc={bloc} /> : <ProfileList bloc={bloc} from={from} />
}
