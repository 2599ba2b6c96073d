import { useEffect } from 'react'
import { useBloc } from '../../../ui/bloc_hooks'
import { useDoubleBackToExit, usePageBack } from '../../../ui/navigation/back_press'
import type { Routes } from '../../../ui/navigation/navigation'
import { ProfileList } from './profile_list'
import { SwitchProfileBloc, SwitchProfileFetched } from './switch_profile_bloc'
import { SwitchProfileFromCareQuizPage } from './switch_profile_from_care_quiz_page'

/** `from` determines which page opens next. */
export function SwitchProfilePage({ from }: Routes['/switch-profile']) {
  const bloc = useBloc(() => new SwitchProfileBloc())
  useEffect(() => bloc.add(new SwitchProfileFetched()), [bloc])
  useDoubleBackToExit()
  // Block the back button while the app switches profiles.
  usePageBack(() => bloc.state.status === 'inProgress')
  const isForCareQuiz = from === '/care/quiz-have-dna-result' || from === '/dna_quiz_get_start_page'
  return isForCareQuiz ? (
    <SwitchProfileFromCareQuizPage bloc={bloc} from={from} />
  ) : (
    <ProfileList bloc={bloc} from={from} />
  )
}
