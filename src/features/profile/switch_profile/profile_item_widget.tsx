import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { versionedPhotoUrl } from '../../../api/accounts/account'
import { fullNameOf } from '../../../core/text_format'
import { AppConfig } from '../../../session/build_settings'
import { useSession } from '../../../ui/bloc_hooks'
import { Icon } from '../../../ui/icon'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { PackageTags } from './package_tags'
import type { Profile } from './switch_profile_bloc'

interface ProfileItemProps {
  readonly profile: Profile
  readonly index: number
  readonly isDisabled?: boolean
  readonly onPress: () => void
}

export function ProfileItemWidget({ profile, index, isDisabled = false, onPress }: ProfileItemProps) {
  const { t } = useTranslation()
  const { firstName, lastName, shortName, isPremium, kitCode, unreadNotifications } = profile
  const isSelected = useSession((user) => user.profileId === profile.profileId)
  const testID = `switchProfilePage_profileItem_${index}`
  return (
    <View testID={`switchProfilePage.profileItem.${index}`}>
      <Tappable
        role="button"
        disabled={isDisabled}
        onPress={onPress}
        testID={testID}
        style={[styles.card, isSelected && styles.selected, isDisabled && styles.disabled]}
      >
        <View>
          <ProfileImage shortName={shortName} imageUrl={versionedPhotoUrl(profile)} size={52} isPremium={isPremium} />
          {unreadNotifications > 0 && (
            <View style={styles.badge} aria-label={t('switchProfilePage.unread', { count: unreadNotifications })}>
              <Text kind="badge" color="onPrimary">
                {unreadNotifications}
              </Text>
            </View>
          )}
        </View>
        <View style={styles.texts}>
          <View style={styles.nameLine}>
            <Text kind="headline" lines={2} style={styles.name} testID={`${testID}_fullname`}>
              {breakOnlyAtSpaces(fullNameOf(firstName, lastName))}
            </Text>
            {isSelected && (
              <View style={styles.chip}>
                <Icon name="check" size={14} color={colors.primary} />
                <Text kind="caption_bold" color="primary">
                  {t('switchProfilePage.selected')}
                </Text>
              </View>
            )}
          </View>
          {AppConfig.isCare ? (
            <PackageTags profile={profile} />
          ) : kitCode ? (
            <Text kind="subheadline" color="textSoft" testID={`${testID}_kitId`}>
              {t('profilePage.kitId', { kitCode })}
            </Text>
          ) : (
            <Text kind="subheadline" color="accent" testID={`${testID}_notRegisteredLabel`}>
              {t('switchProfilePage.noKitRegistered')}
            </Text>
          )}
        </View>
      </Tappable>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderWidth: 1.5,
    borderColor: 'transparent',
  },
  selected: { borderColor: colors.primary },
  disabled: { opacity: 0.45 },
  badge: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    minWidth: 20,
    height: 20,
    paddingHorizontal: 5,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colors.surface,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.danger,
  },
  texts: { flex: 1, gap: 2 },
  nameLine: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: space.s },
  name: { flexShrink: 1 },
  chip: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingTop: space.xs },
})
