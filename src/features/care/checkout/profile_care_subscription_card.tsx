/*
 * Draws a selectable card for one person, with the current or former subscription beside the one
 * that the chosen plan would bring. If an obstacle exists, the card can't be tapped, and the
 * reason takes the place of the new plan. Selection is held by the parent: the card shows it and
 * reports taps. The helpers below work out the new period and the text of the reason from the
 * profile, the plan and the obstacle.
 */
import i18next from 'i18next'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareMemberProfile } from '../../../api/care/registration'
import { fullNameOf } from '../../../core/text_format'
import type { CarePackage } from '../../../session/care_package'
import { usePreferences } from '../../../ui/bloc_hooks'
import { periodInFull } from '../../../ui/formats'
import { Icon } from '../../../ui/icon'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { hasEnded } from '../home/membership'
import { getSubscriptionPeriod } from '../subscription_period'
import { nextPeriod } from '../summary/service_period'
import { actionFor, type CarePlan, type getDisableStatus } from './subscription_steps'

interface ProfileCardProps {
  readonly index: number
  readonly profile: CareMemberProfile
  readonly plan: CarePlan
  /** Why the profile can't be selected. Null if it can. */
  readonly obstacle: Obstacle | null
  readonly isSelected: boolean
  readonly onTap: () => void
}
/**
 * Derived from the function that finds the obstacles, so a new kind of obstacle is accepted here
 * too. It then needs a text of its own, because reasonText uses the obstacle as the last part of a
 * translation key.
 */
type Obstacle = NonNullable<ReturnType<typeof getDisableStatus>>

export function ProfileCareSubscriptionCard({ index, profile, plan, obstacle, isSelected, onTap }: ProfileCardProps) {
  const { t } = useTranslation()
  // Renamed because the plan has a cycle too: that one is a count, while this preference is the
  // length that is multiplied by it.
  const { cycle: daysOfCycle } = usePreferences()
  const { firstName, lastName, shortName, profileImage, isPremium, billingStartDate, billingEndDate } = profile
  const name = fullNameOf(firstName, lastName)
  return (
    <Tappable
      role="radio"
      aria-checked={isSelected}
      disabled={obstacle !== null}
      onPress={onTap}
      testID={`careSubscriptionPage.profileCard.${index}`}
      style={[styles.card, isSelected && styles.selected, obstacle !== null && styles.disabled]}
    >
      <View style={styles.person}>
        <ProfileImage shortName={shortName} imageUrl={profileImage} size={40} isPremium={isPremium} />
        <Text kind="headline" lines={1} style={styles.name}>
          {name}
        </Text>
        {obstacle === null && <Mark isSelected={isSelected} />}
      </View>
      <View style={styles.plans}>
        <SubscriptionPlan
          title={t(
            `careSubscriptionPage.selectProfile.profileCard.${hasEnded(billingEndDate) ? 'formerPackage' : 'currentPackage'}`,
          )}
          carePackage={profile.currentPackage}
          cycle={profile.cycleNo}
          period={billingStartDate && billingEndDate ? periodInFull(billingStartDate, billingEndDate) : ''}
        />
        <View style={styles.line} />
        {obstacle === null ? (
          <SubscriptionPlan
            title={t('careSubscriptionPage.selectProfile.profileCard.newPackage')}
            isNew
            carePackage={plan.carePackage}
            cycle={plan.cycle}
            period={newPeriodText(profile, plan, daysOfCycle)}
          />
        ) : (
          <Column>
            <Text kind="footnote" color="accent">
              {reasonText(profile, obstacle)}
            </Text>
          </Column>
        )}
      </View>
    </Tappable>
  )
}

/**
 * Shows the selection to the eye; for assistive technology, the role and aria-checked of the card
 * do this. A card with an obstacle has no mark at all.
 */
function Mark({ isSelected }: { readonly isSelected: boolean }) {
  return (
    <View style={[styles.mark, isSelected && styles.marked]}>
      {isSelected && <Icon name="check" size={16} color={colors.onPrimary} />}
    </View>
  )
}

interface SubscriptionPlanProps {
  readonly title: string
  readonly isNew?: boolean
  readonly carePackage: CarePackage | null
  /**
   * Null leaves out the line with the length.
   */
  readonly cycle: number | null
  /**
   * An empty string leaves out the line with the dates, for example if one of the two billing
   * dates is missing.
   */
  readonly period: string
}

/**
 * Without a package, the text for no subscription replaces the whole content below the title, so a
 * cycle or period that was passed in is not shown.
 */
function SubscriptionPlan({ title, isNew, carePackage, cycle, period }: SubscriptionPlanProps) {
  const { t } = useTranslation()
  return (
    <Column>
      <Text kind="footnote" color={isNew ? 'accent' : 'textSoft'}>
        {title}
      </Text>
      {carePackage ? (
        <>
          <CarePackageLabel carePackage={carePackage} />
          {cycle !== null && <Text kind="subheadline">{getSubscriptionPeriod(cycle)}</Text>}
          {period !== '' && (
            <Text kind="caption" color="textSoft">
              {period}
            </Text>
          )}
        </>
      ) : (
        <Text kind="subheadline" color="textSoft">
          {t('careSubscriptionPage.selectProfile.noSubscription')}
        </Text>
      )}
    </Column>
  )
}

/**
 * Both sides of the card use this, so they share the width equally, whether the right one holds a
 * plan or a reason.
 */
const Column = ({ children }: { readonly children: ReactNode }) => <View style={styles.column}>{children}</View>

/**
 * Finds the dates for the new plan in three steps, and their order matters: the later ones assume
 * that there is a current package.
 */
function newPeriodText(profile: CareMemberProfile, plan: CarePlan, daysOfCycle: number) {
  const { currentPackage, billingStartDate, billingEndDate } = profile
  // With no package there is no period to continue, so the plan's own text is used. An empty text
  // hides the line.
  if (!currentPackage) return plan.subscriptionPeriod ?? ''
  // An immediate upgrade keeps the dates of the current period, as only the package changes within
  // it. Both dates must be known; otherwise the calculation below is used.
  if (actionFor(profile, plan) === 'upgradeNow' && billingStartDate && billingEndDate) {
    return periodInFull(billingStartDate, billingEndDate)
  }
  // Any other change follows the current period. If the preference is 30 and the plan's cycle is
  // 3, the length passed on is 90.
  return periodInFull(...nextPeriod(billingEndDate, daysOfCycle * plan.cycle))
}

/** Uses a general text if the app has no text for the server's reason. */
function reasonText(profile: CareMemberProfile, obstacle: Obstacle): string {
  const texts = 'careSubscriptionPage.selectProfile.profileCard'
  // The server's message counts for this one obstacle. For the others, the null makes a key that
  // ends in ".null", which normally has no text, so the obstacle's own text is used.
  const reason = obstacle === 'notAvailable' ? profile.canPurchaseNewSubscriptionMessage : null
  const key = `${texts}.${reason}`
  // The test is needed because i18next returns the key itself if a text is missing, and the
  // customer would see that. The cast merely satisfies the typed keys: at run time, the key can
  // end in whatever the server sent.
  return i18next.exists(key) ? i18next.t(key as `${typeof texts}.notAvailable`) : i18next.t(`${texts}.${obstacle}`)
}

/**
 * In the card's style list, the disabled style comes after the selected one and sets the same two
 * colors, so it wins if both apply.
 */
const styles = StyleSheet.create({
  card: {
    marginBottom: 12,
    padding: 12,
    gap: 12,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.field,
    backgroundColor: colors.field,
  },
  selected: { borderColor: colors.primary, backgroundColor: colors.primarySoft },
  disabled: { borderColor: colors.border, backgroundColor: colors.surface },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
  mark: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 1.5,
    borderColor: colors.textSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
  marked: { borderColor: colors.primary, backgroundColor: colors.primary },
  plans: { flexDirection: 'row', gap: 12 },
  line: { width: 1, backgroundColor: colors.border },
  column: { flex: 1, gap: space.xs, alignItems: 'flex-start' },
})
