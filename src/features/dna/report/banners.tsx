import { StyleSheet } from 'react-native'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { BannerPicture, CampaignBanner } from '../../../ui/campaign_banner'
import { push } from '../../../ui/navigation/navigation'
import { PremiumBanner } from '../../../ui/packages/package_views'
import { Tappable } from '../../../ui/tappable'
import { radius, touchTarget } from '../../../ui/theme'
import type { ReportBloc } from './report_bloc'

/** Shows the banner of the partner who sold the kit, or the campaign banner if there is no partner. */
export function Banners({ bloc }: { readonly bloc: ReportBloc }) {
  const partner = useBlocState(bloc, (state) => state.partnerData)
  const campaign = useBlocState(bloc, (state) => state.campaignBannerData)
  const isUpgradeOffered = useSession((user) => user.canUpgradePackage && user.kitId !== null)
  const upgrade = isUpgradeOffered ? () => void push('/upgrade-package') : undefined
  return (
    <>
      {partner?.bannerUrl && partner.bannerBgUrl ? (
        <BannerPicture
          picture={partner.bannerUrl}
          backgroundPicture={partner.bannerBgUrl}
          label={partner.partnerName ?? ''}
          onPress={upgrade}
          testID="partner_banner"
        />
      ) : (
        campaign && <CampaignBanner banner={campaign} />
      )}
      {upgrade && (
        <Tappable role="button" onPress={upgrade} style={styles.upgrade} testID="reportPage_upgradeBanner">
          <PremiumBanner height={touchTarget} />
        </Tappable>
      )}
    </>
  )
}

const styles = StyleSheet.create({ upgrade: { borderRadius: radius.m, overflow: 'hidden' } })
