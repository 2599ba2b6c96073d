import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, Animated, PanResponder, StyleSheet, View, type ViewStyle } from 'react-native'
import { labelFromLanguageCode } from '../../../api/localized_text'
import { clamp } from '../../../core/clamp'
import { keepFocus } from '../../../platform/focus'
import { IconButton } from '../../../ui/icon_button'
import { nativeDriver } from '../../../ui/motion'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, radius, space, touchTarget } from '../../../ui/theme'
import type { AnswerProps } from './care_quiz_question'
import { moved, sortedChoiceIds } from './sorting'

const CARD_HEIGHT = 2 * touchTarget
const ROW_HEIGHT = CARD_HEIGHT + 12

export function CareQuizSortingInputForm({ choices, answer, onChanged, onDrag }: AnswerProps) {
  const language = useLanguage()
  const [order, setOrder] = useState(() => sortedChoiceIds(choices, answer))
  /** Several drag events can arrive before React updates `order`. */
  const latestOrder = useRef(order)
  /** During a drag, the views stay in `initialOrder`, because reordering them could interrupt the drag. */
  const [drag, setDrag] = useState<{ readonly id: number; readonly initialOrder: readonly number[] } | null>(null)

  function moveTo(id: number, to: number) {
    latestOrder.current = moved(latestOrder.current, latestOrder.current.indexOf(id), to)
    setOrder(latestOrder.current)
  }
  const reportOrder = () => onChanged({ choiceIds: latestOrder.current })
  function startDrag(id: number) {
    setDrag({ id, initialOrder: order })
    onDrag(true)
  }
  function endDrag() {
    setDrag(null)
    onDrag(false)
    reportOrder()
  }
  return (
    <View style={{ height: order.length * ROW_HEIGHT }}>
      {(drag?.initialOrder ?? order).map((id) => (
        <CareQuizSortedChoiceItem
          key={id}
          name={labelFromLanguageCode(choices.find(({ choiceId }) => choiceId === id)?.choiceBody, language)}
          position={order.indexOf(id)}
          last={order.length - 1}
          isDragged={drag?.id === id}
          onDragStart={() => startDrag(id)}
          onDragTo={(to) => moveTo(id, to)}
          onDragEnd={endDrag}
          onArrowPress={(to) => {
            keepFocus()
            moveTo(id, to)
            reportOrder()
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
  readonly isDragged: boolean
  readonly onDragStart: () => void
  readonly onDragTo: (position: number) => void
  readonly onDragEnd: () => void
  readonly onArrowPress: (position: number) => void
}

function CareQuizSortedChoiceItem(item: SortedChoiceProps) {
  const { t } = useTranslation()
  const { name, position, last, isDragged, onArrowPress } = item
  const [top] = useState(() => new Animated.Value(position * ROW_HEIGHT))
  useEffect(() => {
    if (!isDragged) Animated.timing(top, { toValue: position * ROW_HEIGHT, duration: 200, ...nativeDriver }).start()
  }, [top, position, isDragged])

  const latestItem = useRef(item)
  latestItem.current = item
  const [dragResponder] = useState(() => {
    let start = 0
    let draggedTo = 0
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      // Allows drags that start on an arrow button.
      onMoveShouldSetPanResponder: (_, { dy }) => Math.abs(dy) > 4,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        draggedTo = latestItem.current.position
        start = draggedTo * ROW_HEIGHT
        latestItem.current.onDragStart()
      },
      onPanResponderMove: (_, { dy }) => {
        const { last, onDragTo } = latestItem.current
        const offset = clamp(start + dy, -ROW_HEIGHT / 4, (last + 0.25) * ROW_HEIGHT)
        top.setValue(offset)
        const to = Math.round(clamp(offset / ROW_HEIGHT, 0, last))
        if (to === draggedTo) return
        draggedTo = to
        onDragTo(to)
      },
      onPanResponderRelease: () => latestItem.current.onDragEnd(),
      onPanResponderTerminate: () => latestItem.current.onDragEnd(),
    })
  })

  const spoken = { place: position + 1, choice: name }
  const moveWithArrow = (to: number) => () => {
    onArrowPress(to)
    AccessibilityInfo.announceForAccessibility(`${to + 1}. ${name}`)
  }
  return (
    <Animated.View
      {...dragResponder.panHandlers}
      style={[styles.card, dragSurface, isDragged && styles.dragged, { transform: [{ translateY: top }] }]}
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
          onPress={position === 0 ? undefined : moveWithArrow(position - 1)}
        />
        <IconButton
          icon="down"
          label={t('careQuizPage.moveDown', spoken)}
          color={colors.textSoft}
          onPress={position === last ? undefined : moveWithArrow(position + 1)}
        />
      </View>
    </Animated.View>
  )
}

/** Stops browsers from scrolling the page or selecting text during a drag. */
const dragSurface = { touchAction: 'none', userSelect: 'none' } as ViewStyle

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    position: 'absolute',
    left: 0,
    right: 0,
    height: CARD_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 12,
    borderWidth: 2,
    borderColor: 'transparent',
  },
  dragged: { zIndex: 1, borderColor: colors.primary, backgroundColor: colors.primarySoft },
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
