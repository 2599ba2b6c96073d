import { useTranslation } from 'react-i18next'
import type { Account } from '../../../api/accounts/account'
import { isFeatureEnabled } from '../../../api/app/app_feature'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { useDashboard } from '../../../ui/dashboard_context'
import { goPremium } from '../../../ui/navigation/go_premium'
import { push } from '../../../ui/navigation/navigation'
import { UnlockYourDNAButtonWidget } from '../../../ui/pages/app_bar_actions'
import { type ProfileBloc, ProfileFetched } from './profile_bloc'

/** What can be done with the profile, or without one. It stays below what scrolls. */
export function BottomActions({ bloc }: { readonly bloc: ProfileBloc }) {
  const isGuest = useSession((user) => user.isGuest)
  if (AppConfig.isDNA && isGuest) return <GuestButtons />
  return (
    <>
      {AppConfig.isDNA && <RegisterKitButton bloc={bloc} />}
      <EditButton bloc={bloc} />
    </>
  )
}

function GuestButtons() {
  const { t } = useTranslation()
  const isMarketplaceEnabled = useBlocState(useDashboard(), (state) =>
    isFeatureEnabled(state.appFeatures, 'marketplace'),
  )
  return (
    <>
      <Button
        label={t('profilePage.createAccount')}
        onPress={() => void push('/register', { signUpMethod: 'profile_page' })}
      />
      <UnlockYourDNAButtonWidget source="profile_page" onPressed={() => goPremium({ isMarketplaceEnabled })} />
    </>
  )
}

function EditButton({ bloc }: { readonly bloc: ProfileBloc }) {
  const { t } = useTranslation()
  async function edit(): Promise<void> {
    const saved = await push('/edit-profile')
    bloc.add(new ProfileFetched({ saved }))
  }
  return <Button label={t('profilePage.editProfileBtn')} onPress={() => void edit()} />
}

function RegisterKitButton({ bloc }: { readonly bloc: ProfileBloc }) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const profile = useBlocState(bloc, (state) => state.profile)
  if (!profile) return null

  const hasKit = profile.kitCode !== null
  async function register({ isMainKit }: Account): Promise<void> {
    const result = await push('/register-kit', {
      profileId: hasKit ? null : userRepository.profileId,
      selectUsing: isMainKit ? 'itMe' : 'other',
    })
    if (result === 'startUsingWithoutKit') dashboard.add(new PageTapped({ tab: 'marketplace' }))
  }
  return (
    <Button
      kind="outlined"
      label={hasKit ? t('profilePage.addProfileButton') : t('profilePage.registerKitButton')}
      onPress={() => void register(profile)}
    />
  )
}
