import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { CarePackageData } from '../../../api/care/package_catalog'
import type { CarePreConsultPackageData } from '../../../api/care/pre_consultation'
import { fromLanguageCode } from '../../../api/localized_text'
import { type Baht, inBaht } from '../../../core/money'
import { type CarePackage, carePackageNameText } from '../../../session/care_package'
import { Button } from '../../../ui/button'
import { bahtText } from '../../../ui/formats'
import { GradientText } from '../../../ui/gradient'
import { BulletList } from '../../../ui/lists'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { getCarePackageAsset, getPackageTextColors, inPackageLanguage } from '../../../ui/packages/package_styles'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { MostPopularLabel, WrapBanner } from './recommended_banner'

interface SelectPackageCardProps extends Pick<CarePackageData, 'detail'> {
  readonly carePackage: CarePackage
  /** Price per month of the longest plan. */
  readonly price: Baht | null
  readonly onSubscribe: () => void
  readonly onDetail: () => void
}

export function CareSelectPackageCard({ carePackage, detail, price, onSubscribe, onDetail }: SelectPackageCardProps) {
  const { t } = useTranslation()
  return (
    <WrapBanner isShown={detail?.isRecommended === true} carePackage={carePackage}>
      <OfferCard
        picture={<NetworkImage url={getCarePackageAsset(carePackage)} width={64} height={78} fit="contain" />}
        priceLabel={t('careComponent.packageSubscribeCard.startsForm')}
        price={price}
        onPress={onDetail}
        button={t('careComponent.packageSubscribeCard.button')}
        onButton={onSubscribe}
        testID={`careComponent.packageSubscribeCard.button.${carePackageNameText(carePackage).toLowerCase()}`}
      >
        {detail?.isMostPopular && <MostPopularLabel />}
        <CarePackageTitle carePackage={carePackage} fontSize={18} />
        {detail?.shortDescription && (
          <Text kind="footnote" color="textSoft">
            {inPackageLanguage(detail.shortDescription)}
          </Text>
        )}
        <Text kind="footnote" color="primary" style={styles.link}>
          {t('careComponent.packageSubscribeCard.moreDetails')}
        </Text>
      </OfferCard>
    </WrapBanner>
  )
}

interface ConsultPackageCardProps {
  readonly offer: CarePreConsultPackageData
  readonly onPressed: () => void
}

export function CareConsultPackageCard({ offer, onPressed }: ConsultPackageCardProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  return (
    <OfferCard
      picture={<Image source={require('../../../../assets/images/consult-package.png')} style={styles.consultation} />}
      price={inBaht(offer.price ?? 0)}
      onPress={onPressed}
      button={t('careComponent.consultPackageCard.button')}
      onButton={onPressed}
      testID="careComponent.consultPackageCard.button"
    >
      <GradientText kind="headline" gradient={getPackageTextColors('standard')}>
        {offer.title ?? ''}
      </GradientText>
      <BulletList items={fromLanguageCode(offer.description, language).split('\n')} textStyle={styles.bullet} hasDots />
    </OfferCard>
  )
}

interface OfferCardProps {
  readonly picture: ReactNode
  readonly priceLabel?: string
  readonly price: Baht | null
  readonly onPress: () => void
  readonly button: string
  readonly onButton: () => void
  readonly testID: string
  readonly children: ReactNode
}

function OfferCard({ picture, priceLabel, price, onPress, button, onButton, testID, children }: OfferCardProps) {
  return (
    <View style={styles.card}>
      <Tappable role="button" onPress={onPress} style={styles.offer}>
        {picture}
        <View style={styles.texts}>{children}</View>
        {price !== null && (
          <View style={styles.price}>
            {priceLabel && (
              <Text kind="caption" color="textSoft">
                {priceLabel}
              </Text>
            )}
            <Text kind="headline" color="accent">
              {bahtText(price)}
            </Text>
          </View>
        )}
      </Tappable>
      <Button label={button} onPress={onButton} testID={testID} />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: 12 },
  offer: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1, gap: 2 },
  price: { alignItems: 'flex-end' },
  link: { textDecorationLine: 'underline' },
  consultation: { width: 64, height: 75 },
  bullet: { fontSize: 13, lineHeight: 20, color: colors.textSoft },
})
