import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { EthnicityData } from '../../api/accounts/account'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'
import { DialogContent } from './alerts'
import { type Close, showDialog } from './dialog_stack'

interface EthnicityDialogProps {
  readonly ethnicities: readonly EthnicityData[]
  readonly selected: ReadonlySet<number>
  readonly max: number
  /** Called after every change. The cancel button restores the initial selection. */
  readonly onChange: (selected: ReadonlySet<number>) => void
}

export function showEthnicityDialog(properties: EthnicityDialogProps): Promise<void> {
  return showDialog((close) => <EthnicityDialog {...properties} close={close} />, { testID: 'ethnicity_dialog' })
}

function EthnicityDialog({
  ethnicities,
  selected,
  max,
  onChange,
  close,
}: EthnicityDialogProps & { readonly close: Close<void> }) {
  const { t } = useTranslation()
  const [selection, setSelection] = useState(selected)

  function toggle(id: number): void {
    const newSelection = new Set(selection)
    if (!newSelection.delete(id)) newSelection.add(id)
    setSelection(newSelection)
    onChange(newSelection)
  }
  function cancel(): void {
    if (selection !== selected) onChange(selected)
    close()
  }

  return (
    <DialogContent
      title={t('label.ethnicity')}
      buttons={[
        { label: t('dialog.cancelButton'), onPress: cancel },
        { label: t('dialog.confirmButton'), onPress: close },
      ]}
    >
      <View style={styles.chips}>
        {ethnicities.map(({ id, name }, index) => {
          const isChosen = id !== null && selection.has(id)
          const isFull = !isChosen && selection.size >= max
          const press = id === null || isFull ? undefined : () => toggle(id)
          return (
            <Tappable
              key={id ?? `without id ${index}`}
              role="checkbox"
              aria-label={name ?? '-'}
              aria-checked={isChosen}
              disabled={!press}
              onPress={press}
              style={[styles.chip, isChosen && styles.chosen, isFull && styles.full]}
            >
              <Text kind="callout" color={isChosen ? 'onPrimary' : 'primary'} centered>
                {name ?? '-'}
              </Text>
            </Tappable>
          )
        })}
      </View>
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10, paddingTop: space.s },
  chip: {
    minHeight: touchTarget,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colors.primary,
  },
  chosen: { backgroundColor: colors.primary },
  full: { opacity: 0.4 },
})
