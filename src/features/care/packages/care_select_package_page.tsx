import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CarePackageData } from '../../../api/care/package_catalog'
import type { LoadState } from '../../../api/load_and_send'
import { build } from '../../../session/build_settings'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showExitConfirmation } from '../../../ui/dialogs/confirmations'
import { useHasPageBelow, usePageBack } from '../../../ui/navigation/back_press'
import { pop, push, type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { showCareDetailModal } from '../sheets/care_detail_modal'
import { CareSelectPackageBloc, CareSelectPackageLoaded, type CareSelectPackageState } from './care_select_package_bloc'
import { CareConsultPackageCard, CareSelectPackageCard } from './offer_cards'
import { showSelectPlanModal } from './select_plan_modal'

export function CareSelectPackagePage({ from }: Routes['/care-select-package']) {
  const { t } = useTranslation()
  const profileId = useSession((user) => user.profileId)
  const hasPageBelow = useHasPageBelow()
  async function goBack() {
    if (from === '/care/quiz' && !(await showExitConfirmation())) return
    if (hasPageBelow) pop()
    else replaceAll('/dashboard')
  }
  usePageBack(() => {
    void goBack()
    return true
  })

  return (
    <Page title={t('careSelectPackagePage.title')} onBack={() => void goBack()}>
      {/* The key reloads the offers when the profile changes. */}
      <Offers key={profileId} />
    </Page>
  )
}

function Offers() {
  const bloc = useBloc(() => new CareSelectPackageBloc())
  const { status, errorMessage, ...offers } = useBlocState(bloc, (state) => state)
  useEffect(() => bloc.add(new CareSelectPackageLoaded()), [bloc])
  return (
    <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new CareSelectPackageLoaded())}>
      {() => <CareSelectPackagePageView {...offers} />}
    </LoadedContent>
  )
}

function CareSelectPackagePageView({ packages, consultPackage }: Omit<CareSelectPackageState, keyof LoadState>) {
  const { t } = useTranslation()
  const consultation = consultPackage?.packageKey
  return (
    <ScrollContent style={styles.content}>
      <AllPackages />
      <View style={styles.heading}>
        <Text kind="title_3" isHeader style={styles.title}>
          {t('careSelectPackagePage.selectPackage')}
        </Text>
        <Button
          kind="secondary"
          label={t('careSelectPackagePage.redeemCodeButton')}
          onPress={() => push('/care/redeem-activation-code')}
          style={styles.redeem}
          testID="careSelectPackagePage.redeemCodeButton"
        />
      </View>
      {[...packages].reverse().map((item) => (
        <PackageOffer key={item.name} item={item} />
      ))}
      {consultPackage && consultation && (
        <CareConsultPackageCard
          offer={consultPackage}
          onPressed={() => push('/care-consul-payment', { packageKey: consultation })}
        />
      )}
    </ScrollContent>
  )
}

function PackageOffer({ item }: { readonly item: CarePackageData }) {
  const { t } = useTranslation()
  const { name, detail, cycle: plans } = item
  if (!name || plans.length === 0) return null
  const price = plans.at(-1)?.detail?.pricePerCycle ?? null
  const choosePlan = () =>
    void showSelectPlanModal({
      carePackage: name,
      plans,
      onSelected: (selectedCycle) => push('/care-subscription', { selectedPackage: item, selectedCycle }),
    })
  const showDetail = () =>
    void showCareDetailModal({
      carePackage: name,
      description: detail?.description ?? [],
      price,
      button: {
        label: t('careSelectPackagePage.subscribeButton'),
        onPressed: (close) => {
          close()
          choosePlan()
        },
      },
    })
  return (
    <CareSelectPackageCard
      carePackage={name}
      detail={detail}
      price={price}
      onSubscribe={choosePlan}
      onDetail={showDetail}
    />
  )
}

function AllPackages() {
  return (
    <View style={styles.picture}>
      <NetworkImage url={`${build().CDN_URL}/care/dist/packages/care-all-packages.webp`} width="100%" height={220} />
    </View>
  )
}

const styles = StyleSheet.create({
  content: { paddingTop: 0 },
  picture: { marginHorizontal: -space.m },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  title: { flexShrink: 1 },
  redeem: { minHeight: 44, paddingHorizontal: 0 },
})
