import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, Easing, ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import type { VitaminDataPlan } from '../../../api/care/supplement_plan'
import type { PlainDay } from '../../../core/server_date'
import { Layer } from '../../../platform/layer'
import { CloseButtonWidget } from '../../../ui/close_button'
import { dateText } from '../../../ui/formats'
import { nativeDriver } from '../../../ui/motion'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, column, space } from '../../../ui/theme'
import { Intake } from '../cards/intake'
import { numberOfDay } from './schedule_day'

interface DayPanelProps {
  readonly day: PlainDay
  readonly plan: VitaminDataPlan | undefined
  readonly isOpen: boolean
  readonly onClose: () => void
}

/** Bottom panel with the supplements of the selected day. */
export function DayPanel({ day, plan, isOpen, onClose }: DayPanelProps) {
  const { t } = useTranslation()
  const height = useDayPanelHeight()
  const [visibility] = useState(() => new Animated.Value(isOpen ? 1 : 0))
  useEffect(() => {
    const toValue = isOpen ? 1 : 0
    Animated.timing(visibility, { toValue, duration: 300, easing: Easing.inOut(Easing.ease), ...nativeDriver }).start()
  }, [visibility, isOpen])
  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [height + space.m, 0] })
  return (
    <Animated.View style={[styles.panel, { height, transform: [{ translateY }] }]}>
      <Layer isInactive={!isOpen}>
        <ScrollView contentContainerStyle={styles.content} testID="day_panel">
          <View style={styles.title}>
            <Text kind="headline" color="primary" isHeader>
              {numberOfDay(plan)}
            </Text>
            <Text style={styles.date}>{`• ${dateText(day, 'dd MMM yy')}`}</Text>
            <CloseButtonWidget onPress={onClose} />
          </View>
          <Intake
            intake={plan}
            words={{
              morning: t('careCalendar.wording.morningIntake'),
              evening: t('careCalendar.wording.eveningIntake'),
              nothing: t('careCalendar.wording.noIntake'),
            }}
          />
        </ScrollView>
      </Layer>
    </Animated.View>
  )
}

export const useDayPanelHeight = (): number => 216 + useSafeAreaInsets().bottom

const styles = StyleSheet.create({
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0, ...AppBoxDecoration.bottomSheet },
  content: { ...column, padding: space.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  date: { flex: 1 },
})
