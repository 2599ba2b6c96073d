import { StyleSheet, View } from 'react-native'
import { type ConsentData, isMainConsent, isMainConsentGiven } from '../../api/accounts/consent'
import { fromThaiOrEnglish } from '../../api/localized_text'
import { Markdown } from '../markdown'
import { push } from '../navigation/navigation'
import { currentLanguage } from '../texts'
import { colors, space } from '../theme'
import { CheckboxRow } from './checkbox'

interface AcceptTermAndPrivacyPolicyProps {
  readonly consents: readonly ConsentData[]
  /** Keys of the accepted consents. */
  readonly accepted: readonly string[]
  readonly onChange: (accepted: readonly string[]) => void
}

/** Consents for a new account or a new kit. The main consent selects or clears all consents. */
export function AcceptTermAndPrivacyPolicyWidget({ consents, accepted, onChange }: AcceptTermAndPrivacyPolicyProps) {
  const main = consents.find(isMainConsent)
  const isAccepted = isMainConsentGiven(consents, accepted)
  return (
    <View style={styles.consents}>
      {main && (
        <View testID="registerPage.agreementCheckbox">
          <Consent
            consent={main}
            isTicked={isAccepted}
            onPress={() => onChange(isAccepted ? [] : consents.flatMap(({ key }) => key ?? []))}
          />
        </View>
      )}
      {main && consents.length > 1 && <View style={styles.divider} />}
      {consents
        .filter((consent) => !isMainConsent(consent))
        .map((consent) => (
          <Consent
            key={consent.key}
            consent={consent}
            isTicked={consent.key !== null && accepted.includes(consent.key)}
            isDisabled={!isAccepted}
            onPress={() => consent.key !== null && onChange(toggle(accepted, consent.key))}
          />
        ))}
    </View>
  )
}

interface ConsentProps {
  readonly consent: ConsentData
  readonly isTicked: boolean
  readonly isDisabled?: boolean
  readonly onPress: () => void
}

function Consent({ consent, isTicked, isDisabled, onPress }: ConsentProps) {
  const { registerDescriptionEn, registerDescriptionTh } = consent
  const text = fromThaiOrEnglish(currentLanguage(), registerDescriptionTh, registerDescriptionEn)
  return (
    <CheckboxRow
      label={withoutMarkdown(text)}
      isChecked={isTicked}
      onChange={isDisabled ? undefined : onPress}
      testID={`consent_${consent.key}`}
    >
      <Markdown text={text} kind="subheadline" color={isDisabled ? 'textSoft' : 'text'} anchors={anchors} />
    </CheckboxRow>
  )
}

const anchors = {
  '#privacy': () => void push('/privacy-policy'),
  '#terms-of-service': () => void push('/terms-of-service'),
}

function toggle(accepted: readonly string[], key: string): readonly string[] {
  return accepted.includes(key) ? accepted.filter((other) => other !== key) : [...accepted, key]
}

const withoutMarkdown = (text: string): string => text.replace(/\]\([^)]*\)|[[*_]/g, '')

const styles = StyleSheet.create({
  consents: { gap: space.xs },
  divider: { height: 1, marginHorizontal: space.l, marginVertical: space.xs, backgroundColor: colors.border },
})
