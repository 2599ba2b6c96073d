import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { isFeatureEnabled } from '../../api/app/app_feature'
import { GetFeatureEnable } from '../../state/dashboard_bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { useDashboard } from '../../ui/dashboard_context'
import { push } from '../../ui/navigation/navigation'
import { EmptyContent } from '../../ui/pages/empty_content'
import { ServerNotResponseWidget } from '../../ui/pages/server_not_response_widget'
import { DNALoading } from '../../ui/pictures/dna_loading'

/** If the server has disabled the shop, shows a link to the web shop. */
export function ShopIfEnabled({ children }: { readonly children: ReactNode }) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const appFeatures = useBlocState(dashboard, (state) => state.appFeatures)
  const featuresError = useBlocState(dashboard, (state) => state.featuresError)
  const isLoading = useBlocState(dashboard, ({ status, isReloading }) => status !== 'success' || isReloading)
  if (isFeatureEnabled(appFeatures, 'marketplace')) return children
  if (appFeatures.length === 0) {
    if (isLoading) return <DNALoading />
    return <ServerNotResponseWidget message={featuresError} onReload={() => dashboard.add(new GetFeatureEnable())} />
  }
  return (
    <EmptyContent
      title={t('dashboardPage.shopTitle')}
      text={t('dashboardPage.shopDescription')}
      button={<Button label={t('dashboardPage.openShop')} onPress={() => void push('/visit-store/shop')} />}
    />
  )
}
