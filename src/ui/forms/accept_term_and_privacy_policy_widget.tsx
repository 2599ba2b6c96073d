import { StyleSheet, View } from 'react-native'
import { type ConsentData, isMainConsent, isMainConsentGiven } from '../../api/accounts/consent'
import { fromThaiOrEnglish } from '../../api/localized_text'
import type { FormStatus } from '../inputs/input'
import { Markdown } from '../markdown'
import { push } from '../navigation/navigation'
import { useLanguage } from '../texts'
import { colors, space } from '../theme'
import { CheckboxRow } from './checkbox'

interface AcceptTermAndPrivacyPolicyProps {
  readonly consents: readonly ConsentData[]
  /** Keys of the accepted consents. */
  readonly accepted: readonly string[]
  readonly onChange: (accepted: readonly string[]) => void
  /** Status of the form. Missing consents are marked after the user has submitted the form. */
  readonly status: FormStatus
  /** By default, only the main consent is required. */
  readonly needsAll?: boolean
}

/** Consents for a new account or a new kit. The main consent selects or clears all consents. */
export function AcceptTermAndPrivacyPolicyWidget({
  consents,
  accepted,
  onChange,
  status,
  needsAll = false,
}: AcceptTermAndPrivacyPolicyProps) {
  const main = consents.find(isMainConsent)
  const isAccepted = isMainConsentGiven(consents, accepted)
  return (
    <View style={styles.consents}>
      {main && (
        <View testID="registerPage.agreementCheckbox">
          <Consent
            consent={main}
            isTicked={isAccepted}
            isMissing={status !== 'pure' && !isAccepted}
            onPress={() => onChange(isAccepted ? [] : consents.flatMap(({ key }) => key ?? []))}
          />
        </View>
      )}
      {main && consents.length > 1 && <View style={styles.divider} />}
      {consents
        .filter((consent) => !isMainConsent(consent))
        .map((consent) => {
          const isTicked = consent.key !== null && accepted.includes(consent.key)
          return (
            <Consent
              key={consent.key}
              consent={consent}
              isTicked={isTicked}
              isMissing={status !== 'pure' && needsAll && isAccepted && !isTicked}
              isDisabled={!isAccepted}
              onPress={() => consent.key !== null && onChange(toggle(accepted, consent.key))}
            />
          )
        })}
    </View>
  )
}

interface ConsentProps {
  readonly consent: ConsentData
  readonly isTicked: boolean
  readonly isMissing: boolean
  readonly isDisabled?: boolean
  readonly onPress: () => void
}

function Consent({ consent, isTicked, isMissing, isDisabled, onPress }: ConsentProps) {
  const { registerDescriptionEn, registerDescriptionTh } = consent
  const text = fromThaiOrEnglish(useLanguage(), registerDescriptionTh, registerDescriptionEn)
  const color = isDisabled ? 'textSoft' : 'text'
  return (
    <CheckboxRow
      label={withoutMarkdown(text)}
      isChecked={isTicked}
      onChange={isDisabled ? undefined : onPress}
      error={isMissing ? 'validation.consentRequired' : null}
      testID={`consent_${consent.key}`}
    >
      <Markdown text={text} kind="subheadline" color={color} strongColor={color} anchors={anchors} />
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
