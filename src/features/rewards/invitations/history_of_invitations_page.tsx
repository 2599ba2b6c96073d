import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Image, StyleSheet, View } from 'react-native'
import type { ReferralHistory } from '../../../api/rewards/referral'
import { numberFormat } from '../../../core/number_format'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { dateText } from '../../../ui/formats'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { pageContent, useRefreshControl } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { coinsText } from '../coins_text'
import { GetReferralHistory, ReferralHistoryBloc } from './referral_history_bloc'

export function HistoryOfInvitations() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ReferralHistoryBloc())
  const load = () => bloc.add(new GetReferralHistory())
  useEffect(() => bloc.add(new GetReferralHistory()), [bloc])
  const refreshControl = useRefreshControl(load)
  const { status, errorMessage, history } = useBlocState(bloc, (state) => state)
  return (
    <Page title={t('profilePage.referralHistory')}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <FlatList
            data={history?.referralList ?? []}
            keyExtractor={({ id }, index) => `${id ?? `at ${index}`}`}
            renderItem={({ item, index }) => <Friend friend={item} isFirst={index === 0} />}
            ListHeaderComponent={<Totals history={history} />}
            ListEmptyComponent={<NoInvitations />}
            ListFooterComponent={history?.referralList.length ? <TellYourFriends /> : null}
            refreshControl={refreshControl}
            contentContainerStyle={[pageContent, styles.content]}
            testID="friends"
          />
        )}
      </LoadedContent>
    </Page>
  )
}

function Totals({ history }: { readonly history: ReferralHistory | null }) {
  const { t } = useTranslation()
  const friends = history?.totalInviteFriends ?? 0
  return (
    <View style={styles.totals}>
      <Total
        label={t('profilePage.totalReferrals')}
        value={t('profilePage.people', { count: friends, number: numberFormat(friends) })}
      />
      <Total label={t('profilePage.totalCoins')} value={coinsText(history?.coinAmount ?? 0)} />
    </View>
  )
}

function Total({ label, value }: { readonly label: string; readonly value: string }) {
  return (
    <View style={styles.total}>
      <Text kind="subheadline" color="textSoft">
        {label}
      </Text>
      <Text kind="title_3" color="primary" shrinks>
        {value}
      </Text>
    </View>
  )
}

interface FriendProps {
  readonly friend: ReferralHistory['referralList'][number]
  readonly isFirst: boolean
}

function Friend({ friend, isFirst }: FriendProps) {
  if (!friend) return null
  const { name, amount, date } = friend
  return (
    <View style={[styles.friend, !isFirst && styles.divided]}>
      <View style={styles.name}>
        <Text>{breakOnlyAtSpaces(name ?? '')}</Text>
        {date && (
          <Text kind="footnote" color="textSoft">
            {dateText(date, 'dd MMM yy')}
          </Text>
        )}
      </View>
      <Text kind="button" color="primary">{`+${coinsText(amount ?? 0)}`}</Text>
    </View>
  )
}

function NoInvitations() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={<FriendsPicture />}
      title={t('profilePage.tellYourFriends')}
      text={t('profilePage.noInformation')}
      button={
        <Text color="textSoft" centered>
          {t('profilePage.DiscoverDNADetails')}
        </Text>
      }
    />
  )
}

function FriendsPicture() {
  return <Image source={require('../../../../assets/images/refer-friends.png')} alt="" style={styles.picture} />
}

function TellYourFriends() {
  const { t } = useTranslation()
  return (
    <View style={styles.ending}>
      <FriendsPicture />
      <Text kind="headline" centered>
        {t('profilePage.tellYourFriends')}
      </Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('profilePage.DiscoverDNADetails')}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  content: { gap: 0 },
  totals: { flexDirection: 'row', gap: 12, marginBottom: space.s },
  total: { flex: 1, padding: space.m, borderRadius: 16, backgroundColor: colors.primarySoft },
  friend: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: 12 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  name: { flex: 1 },
  ending: { alignItems: 'center', gap: space.xs, marginTop: 'auto', paddingTop: space.l },
  picture: { width: 210, height: 140, marginBottom: space.s },
})
