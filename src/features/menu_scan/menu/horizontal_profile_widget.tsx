import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { capitalize, fullNameOf } from '../../../core/text_format'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { attempt } from '../../../telemetry/error_log'
import { useSession } from '../../../ui/bloc_hooks'
import { popWith, push } from '../../../ui/navigation/navigation'
import { KitPackageBadge } from '../../../ui/packages/package_views'
import { SignInButton, SwitchProfileBarWidget } from '../../../ui/pages/app_bar_actions'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'

export function HorizontalProfileWidget() {
  const { t } = useTranslation()
  const { name, isPremium, isGuest, ...photo } = useSession((user) => ({
    name: fullNameOf(capitalize(user.firstName), capitalize(user.lastName)),
    shortName: user.shortName,
    imageUrl: user.profileImage,
    isPremium: user.isPremium,
    isGuest: user.isGuest,
  }))
  const [packageName, setPackageName] = useState<string | null>(null)
  useEffect(() => {
    void attempt(loadCurrentProfile).then((profile) => setPackageName(profile?.packageName ?? null))
  }, [])

  async function switchProfile(): Promise<void> {
    const hasSwitched = await push('/switch-profile', { from: '/personalized-menu' })
    if (hasSwitched) popWith('/personalized-menu', true)
  }
  return (
    <View style={styles.card}>
      <ProfileImage {...photo} size={52} />
      <View style={styles.person}>
        <Text kind="headline" lines={2} testID="scan_person">
          {isGuest ? t('greeting.nameOfGuest') : breakOnlyAtSpaces(name)}
        </Text>
        {packageName && <KitPackageBadge label={packageName} isPremium={isPremium} />}
      </View>
      {isGuest ? (
        <SignInButton />
      ) : (
        <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} onPress={() => void switchProfile()} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    paddingRight: space.xs,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  person: { flex: 1, gap: 2 },
})
