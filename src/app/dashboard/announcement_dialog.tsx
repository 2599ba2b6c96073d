import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fromLanguageCode, labelFromLanguageCode } from '../../api/localized_text'
import type { Announcement } from '../../api/notifications/announcement'
import { languageCodeOf } from '../../core/language'
import { launchIfChat } from '../../state/launch_url'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { CloseButtonWidget } from '../../ui/close_button'
import { type Close, showDialog } from '../../ui/dialogs/dialog_stack'
import { AppGradientButtonWidget } from '../../ui/gradient'
import { onNavigateTo } from '../../ui/navigation/server_navigation'
import { DNALoading } from '../../ui/pictures/dna_loading'
import { NetworkImage } from '../../ui/pictures/network_image'
import { serverColor } from '../../ui/server_color'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colors, radius, space } from '../../ui/theme'
import { sessionHeaders } from '../../ui/web_page/web_page_request'
import { WebPageView } from '../../ui/web_page/web_page_view'
import { announcementParameters } from './announcement_parameters'

type Action = NonNullable<Announcement['action']>
type ServerButton = NonNullable<Action['button']>

/** Resolves to false if the announcement has no content. */
export async function showAnnouncementDialog(announcement: Announcement, onLinkOpened: () => void): Promise<boolean> {
  void analyticsRepository.logEvent('view_announcement_dialog', announcementParameters(announcement))
  const { action } = announcement
  if (!action) return false
  await showDialog((close) => <AnnouncementDialog {...{ announcement, action, onLinkOpened, close }} />, {
    isDismissible: 'byBackButton',
    isBare: true,
    testID: 'announcement_dialog',
  })
  return true
}

interface AnnouncementDialogProps {
  readonly announcement: Announcement
  readonly action: Action
  readonly onLinkOpened: () => void
  readonly close: Close<unknown>
}

function AnnouncementDialog({ announcement, action, onLinkOpened, close }: AnnouncementDialogProps) {
  const { type, url, imageUrl, title, button } = action
  const { t } = useTranslation()
  const language = useLanguage()
  const inLanguage = (texts: Action['title']) => labelFromLanguageCode(texts, language)
  const route = fromLanguageCode(button?.route, language)
  const picture = type === 'image' && inLanguage(imageUrl)

  function follow(event: string, target: string | null): void {
    void analyticsRepository.logEvent(event, { ...announcementParameters(announcement), url: target })
    if (!route) return
    onLinkOpened()
    void onNavigateTo(route, button?.type ?? 'route', { url: route })
  }

  return (
    <View style={styles.dialog}>
      <View style={styles.close}>
        <CloseButtonWidget size={36} onPress={close} />
      </View>
      {picture ? (
        <Poster
          url={picture}
          label={inLanguage(title) || t('push.newMessage')}
          onPress={() => follow('tap_announcement_dialog', picture)}
        />
      ) : (
        <AnnouncementWebPage url={url} />
      )}
      {button && (
        <ActionButton
          label={inLanguage(button.text)}
          look={button.style}
          onPress={() => (route ? follow('tap_announcement_dialog_button', url) : close())}
        />
      )}
    </View>
  )
}

interface PosterProps {
  readonly url: string
  readonly label: string
  readonly onPress: () => void
}

function Poster({ url, label, onPress }: PosterProps) {
  const [ratio, setRatio] = useState(1)
  const maxHeight = useWindowDimensions().height * 0.65
  return (
    <Tappable
      role="button"
      aria-label={label}
      onPress={onPress}
      // Phones apply `aspectRatio` before `maxWidth`, so they also need `maxHeight`.
      style={{ width: '100%', maxWidth: maxHeight * ratio, maxHeight, aspectRatio: ratio }}
    >
      <NetworkImage
        url={url}
        width="100%"
        height="100%"
        borderRadius={radius.l}
        placeholder={<DNALoading />}
        onRatio={setRatio}
      />
    </Tappable>
  )
}

function AnnouncementWebPage({ url }: { readonly url: string | null }) {
  const { height } = useWindowDimensions()
  const language = languageCodeOf(useLanguage())
  const [headers] = useState(() => {
    const availableHeaders = { ...sessionHeaders(), language }
    return Object.fromEntries(announcementHeaderNames.map((name) => [name, availableHeaders[name]]))
  })
  return (
    <View style={[styles.page, { height: height * 0.7 }]}>
      {url && (
        <WebPageView
          url={url}
          headers={headers}
          language={language}
          canOpenOtherApps={false}
          interceptNavigation={launchIfChat}
        />
      )}
    </View>
  )
}

const announcementHeaderNames = [
  'x-access-token',
  'member-profile-id',
  'tracking-enabled',
  'app-version',
  'app-name',
  'language',
] as const

interface ActionButtonProps {
  readonly label: string
  readonly look: ServerButton['style']
  readonly onPress: () => void
}

function ActionButton({ label, look, onPress }: ActionButtonProps) {
  const [first, second = first, ...others] = (look?.buttonColors ?? []).flatMap((hex) => serverColor(hex, '') || [])
  const color = serverColor(look?.textColor, first ? NEAR_WHITE : colors.text)
  const fontSize = look?.fontSize ?? 18
  return (
    <View style={styles.button}>
      <AppGradientButtonWidget
        label={label}
        gradient={[first ?? NEAR_WHITE, second ?? NEAR_WHITE, ...others]}
        onPressed={onPress}
        borderRadius={radius.round}
        height={Math.max(48, fontSize * 2)}
      >
        <Text kind="button" centered style={{ color, fontSize, lineHeight: fontSize * 1.5 }}>
          {label}
        </Text>
      </AppGradientButtonWidget>
    </View>
  )
}

const NEAR_WHITE = '#FFFFFFFA'

const styles = StyleSheet.create({
  dialog: { alignItems: 'center', gap: space.m },
  close: { alignSelf: 'flex-end' },
  button: { minWidth: 200 },
  page: { width: '100%', borderRadius: radius.l, overflow: 'hidden', backgroundColor: colors.surface },
})
