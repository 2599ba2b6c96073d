import { StyleSheet, View } from 'react-native'
import { useSession } from '../../../ui/bloc_hooks'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'

interface ProfileWithoutQuizProps {
  readonly welcome: string
  readonly message: string
}

export function ProfileWithoutQuiz({ welcome, message }: ProfileWithoutQuizProps) {
  const user = useSession(({ shortName, profileImage, fullname, profileId }) => ({
    shortName,
    profileImage,
    name: profileId === null ? '' : fullname,
  }))
  return (
    <View style={styles.profile}>
      <ProfileImage shortName={user.shortName} imageUrl={user.profileImage} size={88} fontSize={28} />
      <Text kind="headline" centered style={styles.welcome}>
        {welcome}{' '}
        <Text kind="headline" color="primary">
          {breakOnlyAtSpaces(user.name)}
        </Text>
      </Text>
      <Text kind="subheadline" color="textSoft" centered>
        {message}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  profile: { alignItems: 'center', marginBottom: space.l },
  welcome: { marginTop: space.m },
})
