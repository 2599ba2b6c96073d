import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { Animated, Image, StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { leftToRight } from '../../../ui/gradient'
import { useFadeIn } from '../../../ui/motion'
import { getKitPackageImage, getPackageColors } from '../../../ui/packages/package_styles'
import { KitPackageBadge } from '../../../ui/packages/package_views'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { radius, space } from '../../../ui/theme'
import type { RegisterKitBloc } from './register_kit_bloc'

export function KitPackageWidget({ bloc }: { readonly bloc: RegisterKitBloc }) {
  const { kitData, isChecked } = useBlocState(bloc, (state) => ({
    kitData: state.kitData,
    isChecked: state.kitCheckStatus === 'success',
  }))
  return (
    <View style={styles.area}>
      {!isChecked && <Tube />}
      {isChecked && kitData?.packageId != null && (
        <KitPackage packageId={kitData.packageId} isPremium={kitData.isPremium === true} />
      )}
    </View>
  )
}

function Tube() {
  const { t } = useTranslation()
  const opacity = useFadeIn(200)
  return (
    <Animated.View style={[styles.content, { opacity }]}>
      <Image source={require('../../../../assets/images/tube.png')} style={styles.tube} />
      <Text kind="title_3" centered>
        {t('registerKitPage.enterYourKitId')}
      </Text>
    </Animated.View>
  )
}

function KitPackage({ packageId, isPremium }: { readonly packageId: number; readonly isPremium: boolean }) {
  const opacity = useFadeIn(200)
  return (
    <Animated.View style={{ opacity }}>
      <LinearGradient colors={getPackageColors(isPremium ? 'gold' : 'standard')} {...leftToRight} style={styles.frame}>
        <NetworkImage url={getKitPackageImage(packageId)} width={200} height={200} borderRadius={radius.m} />
      </LinearGradient>
      {isPremium && (
        <View style={styles.tag}>
          <KitPackageBadge isPremium label="PREMIUM" />
        </View>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  area: { height: 254, alignItems: 'center', justifyContent: 'center' },
  content: { alignItems: 'center', gap: space.m },
  tube: { width: 200, height: 160 },
  frame: { padding: 4, borderRadius: radius.m + 4 },
  tag: { position: 'absolute', left: -space.m, top: space.l },
})
