import { StyleSheet } from 'react-native'
import { preferredLocales } from '../../../platform/device'
import { AppConfig, build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { copyText } from '../../../ui/copy_text'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'

/** For testers. A long press copies the IDs that support asks for. */
export function DebuggingInfo() {
  const copy = () => void copyText(userRepository.toClipboard(), 'Copied data to clipboard')
  return (
    <Tappable onLongPress={copy} style={styles.panel} testID="debugging_info">
      {facts().map(([name, value]) => (
        <Text key={name} kind="caption_2" color="textSoft" centered>
          {`${name}: ${value}`}
        </Text>
      ))}
    </Tappable>
  )
}

function facts(): readonly (readonly [name: string, value: unknown])[] {
  const user = userRepository
  const member = [
    ['memberId', user.memberId],
    ['profileId', user.profileId],
    ...(AppConfig.isCare ? [['careMemberId', user.careMemberId] as const] : []),
    ['kitId', user.kitId],
    ['kitCode', user.kitCode],
    ['partnerIds', `[${user.partnerIds.join(', ')}]`],
    ['isGuest', user.isGuest],
  ] as const
  return [
    ['Service Endpoint', build().BASE_URL],
    ['Locale Name', preferredLocales()[0]],
    ['Device Region', user.deviceRegion],
    ['Language', user.locale],
    ['User Country', user.country],
    ['Supported Countries', `[${user.countryCodes.join(', ')}]`],
    ['Currency', user.currency],
    ...(user.isGuest ? [['guestUUID', user.publicAccountId] as const] : member),
    ['isTracking', user.isTracking],
    ['os', user.deviceOs],
    ['device', user.deviceModel],
  ]
}

const styles = StyleSheet.create({ panel: { width: '100%' } })
