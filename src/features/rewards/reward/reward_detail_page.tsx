import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { numberFormat } from '../../../core/number_format'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CollapsibleSection, SectionGap } from '../../../ui/collapsible_section'
import { BulletList } from '../../../ui/lists'
import { Markdown } from '../../../ui/markdown'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { ImageSlider } from '../../../ui/pictures/image_slider'
import { Text } from '../../../ui/text'
import { colors, space, textStyles } from '../../../ui/theme'
import { missingCoins } from '../reward_values'
import { confirmExchange } from './exchange_dialogs'
import { GetRewardById, PriceLoaded, RedeemReward, RewardBloc } from './reward_bloc'
import { RewardPrice } from './reward_price'
import { useExchangeResult } from './use_exchange_result'

export function RewardDetail({ id = 0 }: Routes['/reward-detail-page']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RewardBloc(id, false))
  const load = () => bloc.add(new GetRewardById())
  useEffect(() => bloc.add(new GetRewardById()), [bloc])
  useExchangeResult(bloc)
  const { status, errorMessage, reward, coinAmount } = useBlocState(bloc, (state) => state)

  async function redeem(selected: Reward): Promise<void> {
    if (selected.type === 'GOODS') {
      await push('/reward-checkout-page', { id })
      bloc.add(new PriceLoaded()) // the balance may have changed
    } else if (await confirmExchange(selected)) bloc.add(new RedeemReward({ coin: selected.coin }))
  }
  const missing = reward ? missingCoins(reward, coinAmount) : 0
  return (
    <Page
      title={t('velmorCoinsRedeem.reward')}
      bottom={
        reward && (
          <Button
            label={
              missing > 0
                ? t('velmorCoinsRedeem.needAnotherCoins', { coins: numberFormat(missing) })
                : t('velmorCoinsRedeem.redeem')
            }
            kind="accent"
            isDisabled={!reward.canRedeem || reward.coin === null}
            onPress={() => void redeem(reward)}
            testID="redeem"
          />
        )
      }
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={reward}>
        {(loadedReward) => (
          <ScrollContent onRefresh={load} style={styles.content}>
            <About reward={loadedReward} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function About({ reward }: { readonly reward: Reward }) {
  const { t } = useTranslation()
  const { type, title, image, images, description, conditions } = reward
  const headingOfConditions = type === 'GOODS' ? 'conditionsForEligibility' : 'termsAndConditions'
  return (
    <>
      <ImageSlider urls={images.length > 0 ? images : [image ?? '']} />
      <View style={styles.head}>
        <Text kind="title_2" isHeader>
          {title ?? ''}
        </Text>
        <RewardPrice reward={reward} kind="title_2" />
      </View>
      {description && (
        <>
          <SectionGap />
          <CollapsibleSection title={t('velmorCoinsRedeem.details')} initiallyExpanded>
            <Markdown text={description.replaceAll('::nl::', '\n')} kind="callout" color="textSoft" />
          </CollapsibleSection>
        </>
      )}
      {conditions.length > 0 && (
        <>
          <SectionGap />
          <CollapsibleSection title={t(`velmorCoinsRedeem.${headingOfConditions}`)} initiallyExpanded>
            <BulletList items={conditions} isNumbered textStyle={styles.condition} spacing={space.xs} />
          </CollapsibleSection>
        </>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  content: { gap: 0, padding: 0 },
  head: { gap: 12, padding: space.m },
  condition: { ...textStyles.callout, color: colors.textSoft },
})
