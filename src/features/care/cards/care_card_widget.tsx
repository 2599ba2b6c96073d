import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import type { CareCardButton, CareCardData, CareCardLabel } from '../../../api/care/card'
import { Badge } from '../../../ui/badge'
import { CardWithImageWidget } from '../../../ui/card_with_image'
import { CloseButtonWidget } from '../../../ui/close_button'
import { readableTextColor } from '../../../ui/contrast'
import { Markdown } from '../../../ui/markdown'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { colorOnWhite } from '../../../ui/server_color'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { CardButton } from './card_button'
import { CareCardFooter } from './card_footer'

interface CareCardWidgetProps {
  readonly card: CareCardData
  readonly onPress: (button: CareCardButton) => void
  readonly onClose: () => void
  /** Shows a dot on the button in the top corner. */
  readonly hasNews?: boolean
  readonly children?: ReactNode
}

export function CareCardWidget({ card, onPress, onClose, hasNews, children }: CareCardWidgetProps) {
  const { title, imageUrl, label, buttons } = card
  const buttonAt = (position: string) => buttons.find((button) => button.position === position)
  const corner = buttonAt('corner')
  const bottom = buttonAt('bottom')
  const footerButtons = buttons.filter(({ position }) => position === 'footer')
  return (
    <CardWithImageWidget
      image={imageUrl && <NetworkImage url={imageUrl} width={96} height={96} borderRadius={radius.m} />}
      footer={
        <>
          <CareCardFooter {...card} />
          {footerButtons.length > 0 && (
            <View style={styles.footerButtons}>
              {footerButtons.map((button, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: buttons have no names
                <CardButton key={index} button={button} defaultColor={colors.surface} onPress={() => onPress(button)} />
              ))}
            </View>
          )}
        </>
      }
      testID={`care_card_${card.kind}`}
    >
      <View style={[styles.top, !card.hasCloseButton && styles.wrapping]}>
        <View style={styles.title}>{title && <CardTitle title={title} />}</View>
        {card.hasCloseButton && <CloseButtonWidget onPress={onClose} iconSize={16} size={22} />}
        {corner && !card.hasCloseButton && (
          <View style={styles.corner}>
            <CardButton button={corner} defaultColor={colors.field} isSmall onPress={() => onPress(corner)} />
            {hasNews && <View style={styles.dot} testID="card_news" />}
          </View>
        )}
      </View>
      {card.description && <CardDescription {...card} />}
      {label?.text && <CardLabel {...label} text={label.text} />}
      {children}
      {bottom && (
        <View style={styles.bottom}>
          <CardButton button={bottom} defaultColor={colors.accent} onPress={() => onPress(bottom)} />
        </View>
      )}
    </CardWithImageWidget>
  )
}

function CardTitle({ title }: { readonly title: string }) {
  if (!title.startsWith('#')) {
    return (
      <Text kind="headline" isHeader>
        {title}
      </Text>
    )
  }
  return (
    <View accessible role="heading">
      <Markdown text={title.replaceAll('#', '').trim()} kind="headline" strongColor="accent" />
    </View>
  )
}

function CardDescription({ description, rawData }: CareCardData) {
  const { date } = Object(rawData?.availableDate)
  return (
    <Text kind="subheadline" color="textSoft">
      {typeof date === 'string' ? `${description}\n${date}` : description}
    </Text>
  )
}

function CardLabel({ text, textColor, backgroundColor }: CareCardLabel & { readonly text: string }) {
  const background = colorOnWhite(backgroundColor, colors.field)
  return (
    <Badge
      text={text}
      textColor={readableTextColor([background], colorOnWhite(textColor, colors.textSoft))}
      backgroundColor={background}
      style={styles.label}
    />
  )
}

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s, marginBottom: 2 },
  /** Moves the corner button below a long title. */
  wrapping: { flexWrap: 'wrap' },
  corner: { maxWidth: '100%' },
  // Phones ignore `flexBasis` when they wrap the row.
  title: { flexGrow: 1, flexShrink: 1, flexBasis: 120, minWidth: 120 },
  dot: {
    position: 'absolute',
    top: -3,
    right: -3,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: colors.accent,
  },
  label: { alignSelf: 'flex-start', marginTop: space.s },
  bottom: { marginTop: 12 },
  footerButtons: { marginTop: space.m, gap: space.s },
})
