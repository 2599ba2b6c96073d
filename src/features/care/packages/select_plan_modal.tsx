import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CarePackageCycle, CarePackageData } from '../../../api/care/package_catalog'
import type { CarePackage } from '../../../session/care_package'
import { usePreferences } from '../../../ui/bloc_hooks'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { bahtText } from '../../../ui/formats'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import { getSubscriptionPeriod } from '../subscription_period'
import { WrapBanner } from './recommended_banner'

interface SelectPlanProps {
  readonly carePackage: CarePackage
  readonly plans: CarePackageData['cycle']
  /** `cycle` is the number of months. */
  readonly onSelected: (cycle: number) => void
}

export function showSelectPlanModal(choice: SelectPlanProps): Promise<void> {
  return showSheet<void>(() => <SelectPlanModal {...choice} />, { testID: 'select_plan_sheet' })
}

function SelectPlanModal({ carePackage, plans, onSelected }: SelectPlanProps) {
  const { t } = useTranslation()
  const { title, description } = useExplanation()
  return (
    <DialogContent>
      <CarePackageTitle carePackage={carePackage} fontSize={20} />
      <View style={styles.explanation}>
        <Text kind="subheadline" color="accent" style={styles.bold}>
          {title}
        </Text>
        <Text kind="footnote" color="textSoft">
          {description}
        </Text>
      </View>
      <Text kind="headline" isHeader>
        {t('careComponent.selectPlanModal.chooseYourPlan')}
      </Text>
      <View style={styles.plans}>
        {plans.map((plan) => (
          <SelectPlanCard key={plan.cycle} carePackage={carePackage} plan={plan} onSelected={onSelected} />
        ))}
      </View>
    </DialogContent>
  )
}

/** Explains what a cycle is. Uses the texts from the server if possible. */
function useExplanation() {
  const { t } = useTranslation()
  const texts = usePreferences()
  const { title, description } = {
    en: { title: texts.titleEN, description: texts.descriptionEN },
    th: { title: texts.titleTH, description: texts.descriptionTH },
    'zh-HK': { title: texts.titleHK, description: texts.descriptionHK },
  }[useLanguage()]
  return {
    title: title ?? t('careComponent.selectPlanModal.title'),
    description: description ?? t('careComponent.selectPlanModal.description'),
  }
}

interface SelectPlanCardProps extends Pick<SelectPlanProps, 'carePackage' | 'onSelected'> {
  readonly plan: CarePackageCycle
}

function SelectPlanCard({ carePackage, plan, onSelected }: SelectPlanCardProps) {
  const { t } = useTranslation()
  const { cycle: daysOfCycle } = usePreferences()
  const { cycle, price, subscriptionPeriod, detail } = plan
  if (cycle === null) return null
  const { listedPrice = null, pricePerCycle = null } = detail ?? {}
  const saving = listedPrice !== null && price !== null ? listedPrice - price : 0
  return (
    <WrapBanner
      isShown={detail?.recommendedFlag === true}
      carePackage={carePackage}
      borderRadius={radius.m}
      style={styles.card}
    >
      <Tappable
        role="button"
        disabled={price === null}
        onPress={() => onSelected(cycle)}
        testID={`selectPlanModal.card.${cycle}`}
        style={[styles.plan, detail?.isMostPopular && styles.popular, price === null && styles.withoutPrice]}
      >
        <View>
          <Text kind="headline">{getSubscriptionPeriod(cycle)}</Text>
          <Text kind="caption" color="textSoft">
            {t('careComponent.selectPlanModal.days', { count: cycle * daysOfCycle })}
          </Text>
        </View>
        {pricePerCycle !== null && (
          <Text kind="title_3" color="accent" shrinks>
            {bahtText(pricePerCycle)}
            <Text kind="footnote" color="accent">{`/${t('month')}`}</Text>
          </Text>
        )}
        {pricePerCycle !== null && listedPrice !== null && price !== null && price !== pricePerCycle && (
          <Text kind="caption" style={[styles.pill, styles.sum]}>{`${bahtText(pricePerCycle)} x ${cycle}`}</Text>
        )}
        {price !== null && (
          <View style={styles.prices}>
            {saving > 0 && (
              <Text kind="caption" color="textSoft" style={styles.listed}>
                {bahtText(price + saving)}
              </Text>
            )}
            <Text kind="button" color="accent">
              {bahtText(price)}
            </Text>
          </View>
        )}
        {saving > 0 && (
          <Text kind="caption" color="primary" shrinks style={[styles.pill, styles.saving]}>
            {t('careComponent.selectPlanModal.saveUpTo', { price: bahtText(saving) })}
          </Text>
        )}
        {subscriptionPeriod && (
          <View style={styles.period}>
            <Text kind="caption" color="textSoft">
              {t('careComponent.selectPlanModal.subscriptionPeriod')}
            </Text>
            <Text kind="caption_bold">{subscriptionPeriod}</Text>
          </View>
        )}
      </Tappable>
    </WrapBanner>
  )
}

const styles = StyleSheet.create({
  explanation: {
    gap: space.xs,
    paddingVertical: 12,
    marginBottom: space.s,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  bold: { fontWeight: '600' },
  plans: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  card: { width: '48%' },
  plan: {
    flexGrow: 1,
    gap: space.xs,
    padding: 12,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colors.field,
    backgroundColor: colors.field,
  },
  popular: { borderColor: colors.primary },
  withoutPrice: { opacity: 0.5 },
  pill: { alignSelf: 'flex-start', paddingHorizontal: space.s, borderRadius: radius.round, overflow: 'hidden' },
  sum: { backgroundColor: '#FFE5D6' },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
  listed: { textDecorationLine: 'line-through' },
  saving: { backgroundColor: colors.primarySoft },
  period: { flexGrow: 1, justifyContent: 'flex-end' },
})
