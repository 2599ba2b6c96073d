import type { ReactNode } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { Text } from '../text'
import { space } from '../theme'

interface EmptyContentProps {
  readonly picture?: ReactNode
  readonly title?: string
  readonly text: string
  readonly button?: ReactNode
}

export function EmptyContent({ picture = <OpenBox />, title, text, button }: EmptyContentProps) {
  return (
    <View style={styles.content}>
      {picture}
      {title && (
        <Text kind="title_3" isHeader centered>
          {title}
        </Text>
      )}
      <Text color="textSoft" centered>
        {text}
      </Text>
      {button}
    </View>
  )
}

function OpenBox() {
  return <Image source={require('../../../assets/images/order-page-empty.png')} alt="" style={styles.box} />
}

const styles = StyleSheet.create({
  box: { width: 225, height: 195 },
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    paddingVertical: space.xxl,
    paddingHorizontal: space.l,
  },
})
