import { useTranslation } from 'react-i18next'
import { useSession } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { goHome } from '../../ui/navigation/go_home'
import { replaceAll } from '../../ui/navigation/navigation'

interface HomeOrLoginButtonProps {
  readonly kind?: 'primary' | 'secondary'
  readonly email?: string
}

export function HomeOrLoginButton({ kind, email }: HomeOrLoginButtonProps) {
  const { t } = useTranslation()
  const isMember = useSession((user) => user.token !== null)
  if (isMember) return <Button label={t('link.home')} kind={kind} onPress={goHome} />
  return (
    <Button label={t('resetPasswordPage.goToLoginBtn')} kind={kind} onPress={() => replaceAll('/login', { email })} />
  )
}
