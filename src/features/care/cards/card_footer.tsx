import { StyleSheet, View } from 'react-native'
import type { CareCardData } from '../../../api/care/card'
import { build } from '../../../session/build_settings'
import { launchUrl } from '../../../state/launch_url'
import { Text, TextLink } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { ConsultInstructions } from '../home/consult_instructions'

export function CareCardFooter({ footer, wording }: Pick<CareCardData, 'footer' | 'wording'>) {
  const word = (name: string) => wording.get(name) ?? ''
  switch (footer?.type) {
    case 'consult-footer-instruction':
      return (
        <ConsultInstructions
          whenToJoin={[word('buttonToConsult'), word('hours'), word('priorSession')]}
          whatToPrepare={[word('signIn'), word('readyToConsult')]}
        />
      )
    case 'consult-footer-zoom-instruction':
      return (
        <View style={styles.footer}>
          <Text kind="footnote" style={styles.title}>
            {word('preparing')}
          </Text>
          <Text kind="footnote" color="textSoft">
            {word('checkInstallation')}{' '}
            <TextLink
              kind="footnote"
              onPress={() => void launchUrl(wording.get('zoomPlayStoreLink') ?? build().ZOOM_URL)}
            >
              {word('downloadZoom')}
            </TextLink>
          </Text>
        </View>
      )
    default:
      return null
  }
}

const styles = StyleSheet.create({
  footer: { marginTop: space.m, paddingTop: 12, borderTopWidth: 1, borderColor: colors.border },
  title: { fontWeight: '600' },
})
