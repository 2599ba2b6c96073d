import Heart from 'lucide-react-native/icons/heart-handshake'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Icon } from '../../../ui/icon'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { type RegisterKitBloc, SelectUsingChanged } from './register_kit_bloc'

export function SelectUsingWidget({ bloc }: { readonly bloc: RegisterKitBloc }) {
  const { t } = useTranslation()
  const { selectUsing, hasMainKit } = useBlocState(bloc, (state) => ({
    selectUsing: state.selectUsing,
    hasMainKit: state.hasMainKit,
  }))
  const options = [
    {
      value: 'itMe',
      label: t('registerKitPage.registerKitOptionBtn1'),
      note: hasMainKit ? t('registerKitPage.hasKit') : undefined,
      testID: 'registerKitPage_selectUsingAsMainKit_radioButton',
    },
    {
      value: 'other',
      label: t('registerKitPage.registerKitOptionBtn2'),
      note: undefined,
      testID: 'registerKitPage_selectUsingAsOtherKit_radioButton',
    },
  ] as const
  return (
    <View style={styles.question}>
      <Text kind="headline" isHeader>
        {t('registerKitPage.whoseKit')}
      </Text>
      <View role="radiogroup" aria-label={t('registerKitPage.whoseKit')} style={styles.options}>
        {options.map(({ value, label, note, testID }) => {
          const isChosen = value === selectUsing
          const color = isChosen ? 'primary' : 'textSoft'
          return (
            <Tappable
              key={value}
              role="radio"
              aria-label={note ? `${label}, ${note}` : label}
              aria-checked={isChosen}
              disabled={Boolean(note)}
              onPress={() => bloc.add(new SelectUsingChanged({ selectedUsing: value }))}
              testID={testID}
              style={[styles.option, isChosen && styles.chosen, note && styles.disabled]}
            >
              {value === 'itMe' ? <Icon name="person" color={colors[color]} /> : <Heart color={colors[color]} />}
              <Text kind="headline" color={isChosen ? 'primary' : 'text'} centered>
                {label}
              </Text>
              {note && (
                <Text kind="footnote" color="textSoft" centered>
                  {note}
                </Text>
              )}
            </Tappable>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  question: { gap: 12 },
  options: { flexDirection: 'row', gap: 12 },
  option: {
    flex: 1,
    minHeight: 92,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    padding: space.s,
    borderRadius: radius.m,
    borderWidth: 2,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  chosen: { borderColor: colors.primary, backgroundColor: colors.primarySoft },
  disabled: { backgroundColor: colors.field, borderColor: colors.field },
})
