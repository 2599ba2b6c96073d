import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { Account } from '../../../api/accounts/account'
import { birthdateText } from '../../../core/server_date'
import { AppConfig } from '../../../session/build_settings'
import { hasKitArrived } from '../../../session/kit_status'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'

export function PersonalData({ profile }: { readonly profile: Partial<Account> }) {
  const { t } = useTranslation()
  const { birthDate, bloodGroup, kitStatus, ethnicity } = profile
  const showsBloodGroup = hasKitArrived(kitStatus) && bloodGroup !== ''
  return (
    <View>
      <ListItem label={t('label.firstname')} value={profile.firstName} />
      <ListItem label={t('label.lastname')} value={profile.lastName} />
      <ListItem label={t(`label.biologysex.${AppConfig.appName}`)} value={useGenderText(profile.gender)} />
      <ListItem label={t('label.birthdate')} value={birthDate && birthdateText(birthDate)} />
      {showsBloodGroup && <ListItem label={t('label.bloodGroup')} value={bloodGroup ?? t('option.bloodGroup.null')} />}
      <ListItem label={t('label.height')} value={profile.height?.toString()} />
      <ListItem label={t('label.weight')} value={profile.weight?.toString()} />
      <ListItem label={t('label.ethnicity')} value={ethnicity?.map(({ name }) => name).join(', ')} />
      <ListItem label={t('label.phone')} value={profile.phone} />
      <ListItem label={t('label.email')} value={profile.username} />
    </View>
  )
}

function useGenderText(gender: string | null | undefined): string | null {
  const { t } = useTranslation()
  return gender === 'male' || gender === 'female' || gender === 'none' ? t(`option.${gender}`) : null
}

function ListItem({ label, value }: { readonly label: string; readonly value: string | null | undefined }) {
  return (
    <View style={styles.item}>
      <Text kind="subheadline" color="textSoft">
        {label}
      </Text>
      <Text>{value || '-'}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  item: { paddingVertical: space.s, borderBottomWidth: 1, borderColor: colors.border },
})
