import MapPin from 'lucide-react-native/icons/map-pin'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { usePreloadedThaiAddresses } from '../../../ui/address/preload_thai_addresses'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { ListRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { coinsText } from '../coins_text'
import { confirmExchange } from './exchange_dialogs'
import { GetRewardById, OnCheckoutShippingAddressChanged, RedeemReward, RewardBloc } from './reward_bloc'
import { RewardPrice } from './reward_price'
import { useExchangeResult } from './use_exchange_result'

export function RewardCheckout({ id = 0 }: Routes['/reward-checkout-page']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RewardBloc(id, true))
  const load = () => bloc.add(new GetRewardById())
  useEffect(() => bloc.add(new GetRewardById()), [bloc])
  useExchangeResult(bloc)
  const { status, errorMessage, reward, shippingAddress } = useBlocState(bloc, (state) => state)
  usePreloadedThaiAddresses(status === 'success' && !shippingAddress)
  return (
    <Page title={t('velmorCoinsRedeem.checkout')} bottom={reward && <CheckoutBar bloc={bloc} reward={reward} />}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={reward}>
        {(loadedReward) => (
          <ScrollContent onRefresh={load}>
            <ShippingAddressRow bloc={bloc} />
            <RewardCard reward={loadedReward} />
            <Summary bloc={bloc} reward={loadedReward} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

async function chooseAddress(bloc: RewardBloc): Promise<void> {
  const { shippingAddress } = bloc.state
  const result = shippingAddress
    ? await push('/marketplace/address-selection', {
        selectedShippingAddressId: shippingAddress.id,
        shippingAddress: { ...shippingAddress, type: shippingAddress.shippingType },
        keepsRegion: true,
      })
    : await push('/shipping-address', { forceSetAsDefault: true, keepsRegion: true })
  if (!result) return
  bloc.add(result === 'noAddress' ? new GetRewardById() : new OnCheckoutShippingAddressChanged(result))
}

function ShippingAddressRow({ bloc }: { readonly bloc: RewardBloc }) {
  const { t } = useTranslation()
  const { fullName, phoneNumber, address } = useBlocState(bloc, ({ shippingAddress }) => shippingAddress) ?? {}
  return (
    <View style={styles.frame}>
      <ListRow
        picture={<MapPin size={24} color={colors.accent} aria-hidden />}
        label={address ? (fullName ?? '') : t('velmorCoinsRedeem.shippingAddress')}
        description={[phoneNumber, address].filter(Boolean).join('\n')}
        onPress={() => void chooseAddress(bloc)}
        testID="shipping_address"
      />
    </View>
  )
}

function RewardCard({ reward }: { readonly reward: Reward }) {
  return (
    <View style={[styles.card, styles.reward]}>
      <NetworkImage url={reward.images[0] ?? reward.image} width={96} height={96} borderRadius={radius.m} />
      <View style={styles.texts}>
        <Text kind="headline">{reward.title ?? ''}</Text>
        <RewardPrice reward={reward} kind="headline" />
      </View>
      <Text kind="subheadline" color="textSoft">
        x1
      </Text>
    </View>
  )
}

interface RewardProps {
  readonly bloc: RewardBloc
  readonly reward: Reward
}

function Summary({ bloc, reward: { coin } }: RewardProps) {
  const { t } = useTranslation()
  const coinAmount = useBlocState(bloc, (state) => state.coinAmount)
  if (coinAmount === null || coin === null) return null
  return (
    <View style={styles.card}>
      <Text kind="headline" isHeader>
        {t('velmorCoinsRedeem.redeemSummary')}
      </Text>
      <ValueRow label={t('velmorCoinsRedeem.currentBalance')} value={coinsText(coinAmount)} />
      <ValueRow label={t('velmorCoinsRedeem.coinsUsedForRedemption')} value={`-${coinsText(coin)}`} />
      <ValueRow label={t('velmorCoinsRedeem.remainingCoinBalance')} value={coinsText(coinAmount - coin)} isTotal />
    </View>
  )
}

function CheckoutBar({ bloc, reward }: RewardProps) {
  const { t } = useTranslation()
  const hasAddress = useBlocState(bloc, ({ shippingAddress }) => shippingAddress !== null)

  async function redeem(): Promise<void> {
    if (await confirmExchange(reward)) bloc.add(new RedeemReward({ coin: reward.coin }))
  }
  return (
    <View style={styles.next}>
      <View style={styles.texts}>
        <Text kind="footnote" color="textSoft">
          {t('velmorCoinsRedeem.totalRedeem')}
        </Text>
        <Text kind="title_3" shrinks>
          {coinsText(reward.coin ?? 0)}
        </Text>
      </View>
      <Button
        label={t(hasAddress ? 'velmorCoinsRedeem.redeem' : 'velmorCoinsRedeem.addShippingAddress')}
        kind="accent"
        isDisabled={!reward.canRedeem || reward.coin === null}
        onPress={() => void (hasAddress ? redeem() : chooseAddress(bloc))}
        style={styles.button}
        testID="redeem"
      />
    </View>
  )
}

const styles = StyleSheet.create({
  frame: AppBoxDecoration.card,
  card: { ...AppBoxDecoration.card, gap: space.s, padding: space.m },
  reward: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: space.xs },
  next: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  button: { minWidth: 160 },
})
