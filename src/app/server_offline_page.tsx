import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import type { ServerStatus } from '../api/app/app_repository'
import { AppCheckServerStatus, authenticationBloc } from '../authentication/authentication_bloc'
import { onAppResumed } from '../platform/app_lifecycle'
import { Text } from '../ui/text'
import { colors, space } from '../ui/theme'

const pictures = {
  maintenance: require('../../assets/images/server_maintenance.png'),
  error: require('../../assets/images/server_error.png'),
}

/** Stands in for the whole app while the operator's service is down; it asks anew whenever the user comes back. */
export function ServerOfflinePage({ serverStatus }: { readonly serverStatus: ServerStatus }) {
  const { t } = useTranslation()
  const isMaintenance = serverStatus === 'MAINTENANCE'

  useEffect(() => onAppResumed(() => authenticationBloc().add(new AppCheckServerStatus())), [])

  return (
    <SafeAreaView style={styles.page}>
      <Image source={isMaintenance ? pictures.maintenance : pictures.error} style={styles.picture} alt="" />
      <Text kind="title_2" color="primary" isHeader centred>
        {isMaintenance ? t('serverOfflinePage.titleMaintenance') : t('serverOfflinePage.titleOffline')}
      </Text>
      <Text color="textSoft" centred>
        {isMaintenance ? t('serverOfflinePage.descriptionMaintenance') : t('serverOfflinePage.descriptionOffline')}
      </Text>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    padding: space.l,
    backgroundColor: colors.background,
  },
  picture: { width: 240, height: 200, marginBottom: space.m },
})
