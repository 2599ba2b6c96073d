import type { ReactNode } from 'react'
import { Image, ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { useNoticesAtBottom } from './dialogs/notice'
import { Icon } from './icon'
import { SystemBackHandler, useHasPageBelow } from './navigation/back_press'
import { OutcomeAnimation } from './pictures/outcome_animation'
import { Tappable } from './tappable'
import { Text } from './text'
import { colors, column, radius, space, touchTarget } from './theme'

interface ReceiptPageProps {
  readonly amount?: string
  readonly title: string
  readonly titleTestID?: string
  readonly time?: string
  readonly children: ReactNode
  readonly buttons: ReactNode
  readonly hasAnimation?: boolean
  /** Called by the system's back button if there is no previous page. */
  readonly home?: () => void
}

export function ReceiptPage({
  amount,
  title,
  titleTestID,
  time,
  children,
  buttons,
  hasAnimation,
  home,
}: ReceiptPageProps) {
  useNoticesAtBottom()
  const hasPageBelow = useHasPageBelow()
  const { top, bottom } = useSafeAreaInsets()
  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={[styles.content, { paddingTop: top + 40, paddingBottom: bottom + space.l }]}
    >
      {home && !hasPageBelow && <SystemBackHandler to={home} />}
      <Image source={leaves} resizeMode="cover" style={[styles.leaves, { top }]} />
      {hasAnimation ? (
        <OutcomeAnimation outcome="done" />
      ) : (
        <View style={styles.check}>
          <Icon name="check" size={36} color={colors.onPrimary} />
        </View>
      )}
      {amount && (
        <Text kind="large_title" color="onPrimary" centered>
          {amount}
        </Text>
      )}
      <Text kind="title_3" color="onPrimary" isHeader centered testID={titleTestID}>
        {title}
      </Text>
      {time && (
        <Text kind="subheadline" color="onPrimary" centered>
          {time}
        </Text>
      )}
      <View style={styles.card}>{children}</View>
      <View style={styles.buttons}>{buttons}</View>
    </ScrollView>
  )
}

interface ReceiptLinkProps {
  readonly label: string
  readonly onPress: () => void
  readonly testID?: string
}

export function ReceiptLink({ label, onPress, testID }: ReceiptLinkProps) {
  return (
    <Tappable role="button" onPress={onPress} testID={testID} style={styles.link}>
      <Text kind="button" color="onPrimary" centered style={styles.underlined}>
        {label}
      </Text>
    </Tappable>
  )
}

const leaves = require('../../assets/images/care-subscription-success-bg.png')
const contentWidth = { width: '100%', maxWidth: 450 } as const

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.primary },
  content: { ...column, flexGrow: 1, alignItems: 'center', paddingHorizontal: space.m },
  leaves: { position: 'absolute', left: '-5%', right: '-5%', width: 'auto', height: 160 },
  check: {
    width: 64,
    height: 64,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.m,
    backgroundColor: colors.accent,
  },
  card: {
    ...contentWidth,
    gap: 12,
    marginTop: space.l,
    padding: space.m,
    borderRadius: 16,
    backgroundColor: colors.surface,
  },
  buttons: { ...contentWidth, gap: space.s, marginTop: space.l },
  link: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  underlined: { textDecorationLine: 'underline' },
})
