import { useTranslation } from 'react-i18next'
import type { Account } from '../../../api/accounts/account'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { useDashboard } from '../../../ui/dashboard_context'
import { push } from '../../../ui/navigation/navigation'
import { type ProfileBloc, ProfileFetched } from './profile_bloc'

export function BottomActions({ bloc }: { readonly bloc: ProfileBloc }) {
  return (
    <>
      {AppConfig.isDNA && <RegisterKitButton bloc={bloc} />}
      <EditButton onClosed={(saved) => bloc.add(new ProfileFetched({ saved }))} />
    </>
  )
}

export function EditButton({ onClosed }: { readonly onClosed?: (saved: Account | undefined) => void }) {
  const { t } = useTranslation()
  return <Button label={t('profilePage.editProfileBtn')} onPress={() => void push('/edit-profile').then(onClosed)} />
}

function RegisterKitButton({ bloc }: { readonly bloc: ProfileBloc }) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const hasKit = useSession((user) => user.kitCode !== null)
  async function register(): Promise<void> {
    const result = await push('/register-kit', {
      profileId: hasKit ? null : userRepository.profileId,
      selectUsing: bloc.state.profile?.isMainKit ? 'itMe' : 'other',
    })
    if (result === 'startUsingWithoutKit') dashboard.add(new PageTapped({ tab: 'marketplace' }))
  }
  return (
    <Button
      kind="outlined"
      label={hasKit ? t('profilePage.addProfileButton') : t('profilePage.registerKitButton')}
      onPress={() => void register()}
    />
  )
}
