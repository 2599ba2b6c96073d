import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, Animated, PanResponder, StyleSheet, View, type ViewStyle } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { clamp } from '../../../core/clamp'
import { keepFocus } from '../../../platform/focus'
import { IconButton } from '../../../ui/icon_button'
import { useNativeDriver } from '../../../ui/motion'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, radius, space, touchTarget } from '../../../ui/theme'
import type { AnswerProps } from './care_quiz_question'
import { moved, sortedChoiceIds } from './sorting'

const HEIGHT = 2 * touchTarget
const PITCH = HEIGHT + 12

export function CareQuizSortingInputForm({ choices, answer, onChanged, onDrag }: AnswerProps) {
  const language = useLanguage()
  const [order, setOrder] = useState(() => sortedChoiceIds(choices, answer))
  /** Several drag events can arrive before React updates `order`. */
  const latest = useRef(order)
  /** The dragged choice, and the order before the drag. React keeps the views in this order until the drag ends. */
  const [held, setHeld] = useState<{ readonly id: number; readonly order: readonly number[] } | null>(null)

  function place(id: number, to: number) {
    latest.current = moved(latest.current, latest.current.indexOf(id), to)
    setOrder(latest.current)
  }
  const report = () => onChanged({ choiceIds: latest.current })
  function hold(id: number) {
    setHeld({ id, order })
    onDrag(true)
  }
  function letGo() {
    setHeld(null)
    onDrag(false)
    report()
  }
  return (
    <View style={{ height: order.length * PITCH }}>
      {(held?.order ?? order).map((id) => (
        <CareQuizSortedChoiceItem
          key={id}
          name={fromLanguageCode(choices.find(({ choiceId }) => choiceId === id)?.choiceBody, language)}
          position={order.indexOf(id)}
          last={order.length - 1}
          isHeld={held?.id === id}
          onHold={() => hold(id)}
          onPlace={(to) => place(id, to)}
          onLetGo={letGo}
          onStep={(to) => {
            keepFocus()
            place(id, to)
            report()
          }}
        />
      ))}
    </View>
  )
}

interface SortedChoiceProps {
  readonly name: string
  readonly position: number
  readonly last: number
  readonly isHeld: boolean
  readonly onHold: () => void
  readonly onPlace: (position: number) => void
  readonly onLetGo: () => void
  readonly onStep: (position: number) => void
}

function CareQuizSortedChoiceItem(item: SortedChoiceProps) {
  const { t } = useTranslation()
  const { name, position, last, isHeld, onStep } = item
  const [top] = useState(() => new Animated.Value(position * PITCH))
  useEffect(() => {
    if (!isHeld) Animated.timing(top, { toValue: position * PITCH, duration: 200, useNativeDriver }).start()
  }, [top, position, isHeld])

  const latest = useRef(item)
  latest.current = item
  const [drag] = useState(() => {
    let start = 0
    let place = 0
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      // A drag can also start on an arrow button.
      onMoveShouldSetPanResponder: (_, { dy }) => Math.abs(dy) > 4,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        place = latest.current.position
        start = place * PITCH
        latest.current.onHold()
      },
      onPanResponderMove: (_, { dy }) => {
        const { last, onPlace } = latest.current
        const now = clamp(start + dy, -PITCH / 4, (last + 0.25) * PITCH)
        top.setValue(now)
        const to = Math.round(clamp(now / PITCH, 0, last))
        if (to === place) return
        place = to
        onPlace(to)
      },
      onPanResponderRelease: () => latest.current.onLetGo(),
      onPanResponderTerminate: () => latest.current.onLetGo(),
    })
  })

  const spoken = { place: position + 1, choice: name }
  const step = (to: number) => () => {
    onStep(to)
    AccessibilityInfo.announceForAccessibility(`${to + 1}. ${name}`)
  }
  return (
    <Animated.View
      {...drag.panHandlers}
      style={[styles.card, dragging, isHeld && styles.held, { transform: [{ translateY: top }] }]}
      testID={`care_quiz_sorted_${position + 1}`}
    >
      <View style={styles.rank}>
        <Text kind="title_3" color="onPrimary">
          {position + 1}
        </Text>
      </View>
      <Text kind="callout" lines={3} style={styles.name}>
        {name}
      </Text>
      <View>
        <IconButton
          icon="up"
          label={t('careQuizPage.moveUp', spoken)}
          color={colors.textSoft}
          onPress={position === 0 ? undefined : step(position - 1)}
        />
        <IconButton
          icon="down"
          label={t('careQuizPage.moveDown', spoken)}
          color={colors.textSoft}
          onPress={position === last ? undefined : step(position + 1)}
        />
      </View>
    </Animated.View>
  )
}

/** Stops browsers from scrolling the page or selecting text during a drag. */
const dragging = { touchAction: 'none', userSelect: 'none' } as ViewStyle

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    position: 'absolute',
    left: 0,
    right: 0,
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 12,
    borderWidth: 2,
    borderColor: 'transparent',
  },
  held: { zIndex: 1, borderColor: colors.primary, backgroundColor: colors.primarySoft },
  rank: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.primary,
  },
  name: { flex: 1, paddingVertical: space.xs },
})
