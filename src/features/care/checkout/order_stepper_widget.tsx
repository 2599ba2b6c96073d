import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import type { useFields } from '../../../ui/forms/form_page'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { type CareSubscriptionBloc, CareSubscriptionGoPage } from './care_subscription_bloc'
import { type SubscriptionPage, subscriptionPages } from './subscription_steps'

interface OrderStepperProps {
  readonly bloc: CareSubscriptionBloc
  /** Fields of the address form. */
  readonly fields: ReturnType<typeof useFields>
}

export function OrderStepperWidget({ bloc, fields }: OrderStepperProps) {
  const page = useBlocState(bloc, (state) => state.page)
  const open = (step: SubscriptionPage) => {
    const go = () => bloc.add(new CareSubscriptionGoPage({ page: step }))
    if (step === 'payment') fields.submit(go)
    else go()
  }
  return (
    <View role="tablist" style={styles.steps}>
      {subscriptionPages.map((step, index) => (
        <Fragment key={step}>
          {index > 0 && <View style={styles.line} />}
          <Step step={step} current={page} onPress={() => open(step)} />
        </Fragment>
      ))}
    </View>
  )
}

interface StepProps {
  readonly step: SubscriptionPage
  readonly current: SubscriptionPage
  readonly onPress: () => void
}

function Step({ step, current, onPress }: StepProps) {
  const { t } = useTranslation()
  const index = subscriptionPages.indexOf(step)
  const isDone = index < subscriptionPages.indexOf(current)
  const isCurrent = step === current
  return (
    <Tappable
      role="tab"
      aria-label={t(`careSubscriptionPage.${step}.title`)}
      aria-selected={isCurrent}
      onPress={onPress}
      testID={`order_step_${step}`}
      style={styles.step}
    >
      <View style={[styles.disc, isDone && styles.done, isCurrent && styles.current]}>
        {isDone ? (
          <Icon name="check" size={18} color={colors.primary} />
        ) : (
          <Text kind="button" color={isCurrent ? 'onPrimary' : 'textSoft'}>
            {index + 1}
          </Text>
        )}
      </View>
    </Tappable>
  )
}

const DISC = 32

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', paddingBottom: space.xs },
  step: { width: touchTarget, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: DISC,
    height: DISC,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.field,
  },
  done: { backgroundColor: colors.primarySoft },
  current: { backgroundColor: colors.primary },
  // The negative margin extends the line up to the discs.
  line: { width: DISC, height: 1, marginHorizontal: (DISC - touchTarget) / 2, backgroundColor: colors.border },
})
