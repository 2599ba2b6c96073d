import { useContext } from 'react'
import { useTranslation } from 'react-i18next'
import { GetFeatureEnable } from '../../../state/dashboard_bloc'
import { useBlocState } from '../../../ui/bloc_hooks'
import { TabBannerContext, useDashboard, useTabController } from '../../../ui/dashboard_context'
import { KitNotFoundWidget } from '../../../ui/pages/kit_not_found_widget'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { TabActions } from '../../../ui/pages/tab_actions'
import { AppLogoWidget } from '../../../ui/pictures/logo'
import { Banners } from './banners'
import { IntroButtonWidget } from './intro_row'
import { ProfileWidget } from './profile_widget'
import { ReportFetched, reportController } from './report_bloc'
import { ReportList } from './report_list'

export function ReportPage() {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const bloc = useTabController(reportController)
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const isKitNotFound = useBlocState(bloc, (state) => state.isKitNotFound)

  function refresh(): void {
    bloc.add(new ReportFetched())
    dashboard.add(new GetFeatureEnable())
  }

  const top = (
    <>
      {useContext(TabBannerContext)}
      <Banners bloc={bloc} />
    </>
  )
  return (
    <Page title={t('reportPage.title')} start={<AppLogoWidget isBesideTitle />} actions={<TabActions />}>
      <ProfileWidget />
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new ReportFetched())}>
        {() =>
          isKitNotFound ? (
            <ScrollContent onRefresh={refresh}>
              {top}
              <IntroButtonWidget />
              <KitNotFoundWidget />
            </ScrollContent>
          ) : (
            <ReportList bloc={bloc} top={top} onRefresh={refresh} />
          )
        }
      </LoadedContent>
    </Page>
  )
}
