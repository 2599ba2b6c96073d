import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import type { CampaignBannerData } from '../api/campaigns/campaign_banner'
import { fromLanguageCode, labelFromLanguageCode } from '../api/localized_text'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError } from '../telemetry/error_log'
import { push, pushNamed } from './navigation/navigation'
import { NetworkImage } from './pictures/network_image'
import { Tappable } from './tappable'
import { currentLanguage, useLanguage } from './texts'
import { radius } from './theme'

interface BannerPictureProps {
  readonly picture: string
  /** Fills the space beside `picture` on wide screens. */
  readonly backgroundPicture: string
  readonly label: string
  readonly onPress?: () => void
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
}

export function BannerPicture({ picture, backgroundPicture, label, onPress, style, testID }: BannerPictureProps) {
  return (
    <Tappable
      role={onPress ? 'button' : 'img'}
      aria-label={label}
      disabled={!onPress}
      onPress={onPress}
      testID={testID}
      style={[styles.banner, style]}
    >
      <View style={StyleSheet.absoluteFill}>
        <NetworkImage url={backgroundPicture} width="100%" height="100%" placeholder={null} whenFailed={null} />
      </View>
      <NetworkImage url={picture} width="100%" height="100%" fit="contain" placeholder={null} whenFailed={null} />
    </Tappable>
  )
}

interface CampaignBannerProps extends Pick<BannerPictureProps, 'style'> {
  readonly banner: CampaignBannerData
}

export function CampaignBanner({ banner, style }: CampaignBannerProps) {
  const language = useLanguage()
  return (
    <BannerPicture
      picture={labelFromLanguageCode(banner.bannerUrl, language)}
      backgroundPicture={labelFromLanguageCode(banner.bannerBgUrl, language)}
      label={labelFromLanguageCode(banner.webviewTitle, language)}
      onPress={() => openCampaign(banner).catch(logError)}
      style={style}
      testID="campaign_banner"
    />
  )
}

async function openCampaign(banner: CampaignBannerData): Promise<void> {
  const { campaignType, webviewUrl, webviewTitle, hasButton, buttonGotoPage, buttonLabel } = banner
  const logTap = () =>
    void analyticsRepository.logEvent('tap_campaign_banner', {
      campaign_type: `CampaignBannerType.${campaignType}`,
      campaign_title: webviewTitle?.en,
      campaign_url: webviewUrl,
    })
  if (campaignType === 'deeplink' && buttonGotoPage) {
    logTap()
    await pushNamed(buttonGotoPage, banner.buttonGotoPageArgs)
  } else if (campaignType === 'webview' && webviewUrl) {
    logTap()
    const label = labelFromLanguageCode(buttonLabel, currentLanguage())
    await push('/webview', {
      url: webviewUrl,
      title: fromLanguageCode(webviewTitle, currentLanguage()),
      bottomAction: hasButton ? { route: buttonGotoPage ?? '', label } : undefined,
    })
  }
}

const styles = StyleSheet.create({ banner: { height: 80, borderRadius: radius.m, overflow: 'hidden' } })
