import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { shouldShowBanner } from '../../../api/shop/flash_sale'
import { useBlocState } from '../../../ui/bloc_hooks'
import { CampaignBanner } from '../../../ui/campaign_banner'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { ACTION_BAR_HEIGHT, MarketplaceActionBar } from './marketplace_action_bar'
import { type MarketplaceBloc, MarketplaceCouponScanned } from './marketplace_bloc'

interface MarketplaceHeaderProps {
  readonly bloc: MarketplaceBloc
  readonly hasCoupons: boolean
}

export function MarketplaceHeader({ bloc, hasCoupons }: MarketplaceHeaderProps) {
  const hasBanner = useBlocState(bloc, ({ flashSalesStatus, banners, products }) =>
    Boolean((flashSalesStatus && shouldShowBanner(flashSalesStatus)) || (banners.length > 0 && products.length > 0)),
  )
  return (
    <View>
      {hasBanner && <Banner bloc={bloc} />}
      {hasCoupons && (
        <View style={hasBanner ? styles.onEdge : styles.alone}>
          <MarketplaceActionBar onScanned={(url) => bloc.add(new MarketplaceCouponScanned({ url }))} />
        </View>
      )}
    </View>
  )
}

function Banner({ bloc }: { readonly bloc: MarketplaceBloc }) {
  const language = useLanguage()
  const sale = useBlocState(bloc, ({ flashSalesStatus }) => flashSalesStatus)
  const campaign = useBlocState(bloc, ({ banners }) => banners[0])
  const { width } = useWindowDimensions()
  const height = Math.min(width / 2, width > 768 ? 300 : 190)
  if (sale && shouldShowBanner(sale)) {
    const url = fromLanguageCode(sale.bannerUrl, language)
    return <NetworkImage url={url} width="100%" height={height} placeholder={null} whenFailed={null} />
  }
  return campaign && <CampaignBanner banner={campaign} style={{ height, borderRadius: 0 }} />
}

const styles = StyleSheet.create({
  onEdge: { marginTop: -ACTION_BAR_HEIGHT / 2 },
  alone: { paddingVertical: space.s },
})
