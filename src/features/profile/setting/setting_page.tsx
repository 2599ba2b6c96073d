import type { LucideIcon } from 'lucide-react-native'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { ListRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { DebuggingInfo } from './debugging_info'
import { chooseEntries, type Entry, entries } from './entries'
import { SettingBackground } from './setting_background'

export function SettingPage() {
  const { t } = useTranslation()
  // Keep the initial entries, so that they do not change during a sign-out.
  const [{ account, support }] = useState(chooseEntries)
  return (
    <Page title={t('settingPage.header')}>
      <SettingBackground />
      <ScrollContent>
        <SettingCardWidget title={t('settingPage.header')} entries={account} />
        <SettingCardWidget title={t('settingPage.menu.support')} entries={support} />
        <SettingCardWidget entries={['logOut']} />
        <Text kind="footnote" color="textSoft" centered testID="app_version">
          {`${userRepository.appVersion} (${userRepository.buildNumber})`}
        </Text>
        {AppConfig.isStaging && <DebuggingInfo />}
      </ScrollContent>
    </Page>
  )
}

interface SettingCardProps {
  readonly title?: string
  readonly entries: readonly Entry[]
}

function SettingCardWidget({ title, entries: entryNames }: SettingCardProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.card}>
      {title && (
        <Text kind="headline" isHeader style={styles.title}>
          {title}
        </Text>
      )}
      {entryNames.map((name) => {
        const { icon, label, open } = entries[name]
        return (
          <ListRow
            key={name}
            label={t(label)}
            picture={<EntryIcon icon={icon} />}
            onPress={open}
            testID={`settingPage.${name}`}
          />
        )
      })}
    </View>
  )
}

function EntryIcon({ icon: Drawing }: { readonly icon: LucideIcon }) {
  return (
    <View style={styles.icon}>
      <Drawing size={20} color={colors.primary} aria-hidden />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, paddingVertical: space.s },
  title: { paddingHorizontal: space.m, paddingTop: space.s, paddingBottom: space.xs },
  icon: {
    width: 36,
    height: 36,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primarySoft,
  },
})
