import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useSession } from '../../../ui/bloc_hooks'
import { push } from '../../../ui/navigation/navigation'
import { SignInButton, SwitchProfileBarWidget } from '../../../ui/pages/app_bar_actions'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { column, space, touchTarget } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'

export function ProfileWidget() {
  const { t } = useTranslation()
  const isGuest = useSession((user) => user.isGuest)
  const { name, ...photo } = useSession(({ fullname, shortName, profileImage, isPremium }) => ({
    name: fullname.trim(),
    shortName,
    imageUrl: profileImage,
    isPremium,
  }))
  const person = (
    <>
      <ProfileImage {...photo} size={touchTarget} />
      <Text kind="headline" lines={2} style={styles.name} testID="reportPage_fullname">
        {isGuest ? t('greeting.nameOfGuest') : breakOnlyAtSpaces(name)}
      </Text>
    </>
  )
  if (!isGuest) {
    return (
      <View style={styles.row}>
        <View style={styles.person}>{person}</View>
        <View testID="reportPage_switchProfileButton">
          <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} />
        </View>
      </View>
    )
  }
  return (
    <View style={styles.row}>
      <Tappable
        role="button"
        onPress={() => void push('/register', { signUpMethod: 'report_page' })}
        style={styles.person}
      >
        {person}
      </Tappable>
      <SignInButton />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    ...column,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingLeft: space.m,
    paddingRight: space.s,
    paddingBottom: space.s,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
})
