import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import { useSession } from '../../ui/bloc_hooks'
import { SignInButton, SwitchProfileBarWidget } from '../../ui/pages/app_bar_actions'
import { ProfileImage } from '../../ui/pictures/profile_image'
import { Text } from '../../ui/text'
import { column, space } from '../../ui/theme'
import { breakOnlyAtSpaces } from '../../ui/whole_words'

export function SubscriptionPageHeader() {
  const { shortName, profileImage, isPremium, fullname, isGuest } = useSession(
    ({ shortName, profileImage, isPremium, fullname, isGuest }) => {
      return { shortName, profileImage, isPremium, fullname, isGuest }
    },
  )
  const { t } = useTranslation()
  return (
    <View style={styles.profile}>
      <ProfileImage size={32} fontSize={13} shortName={shortName} imageUrl={profileImage} isPremium={isPremium} />
      <Text kind="button" lines={2} style={styles.name}>
        {isGuest ? t('greeting.nameOfGuest') : breakOnlyAtSpaces(fullname)}
      </Text>
      {isGuest ? <SignInButton /> : <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} />}
    </View>
  )
}

const styles = StyleSheet.create({
  profile: {
    ...column,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  name: { flex: 1 },
})
