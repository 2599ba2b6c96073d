import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { analyticsService } from '../../../platform/analytics_service'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { TextField } from '../../../ui/forms/text_field'
import { IconButton } from '../../../ui/icon_button'
import { scanCode } from '../../../ui/pictures/barcode_scanner_widget'
import { colors, column, space } from '../../../ui/theme'
import {
  ApplyDiscountCode,
  DiscountCodeChanged,
  type MarketplaceDiscountCodeBloc,
  ScannedDiscountCode,
} from './marketplace_discount_code_bloc'

interface DiscountCodeInputProps {
  readonly bloc: MarketplaceDiscountCodeBloc
  readonly errorText: string | null
}

export function DiscountCodeInput({ bloc, errorText }: DiscountCodeInputProps) {
  const { t } = useTranslation()
  const code = useBlocState(bloc, (state) => state.discountCode)
  const apply = () => bloc.add(new ApplyDiscountCode())
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextField
          label={t('marketplaceDiscountCodePage.description')}
          value={code}
          errorText={errorText}
          onChange={(discountCode) => bloc.add(new DiscountCodeChanged({ discountCode }))}
          filter={(typed) => typed.toUpperCase().slice(0, MAX_CODE_LENGTH)}
          kind="voucher"
          button={
            <IconButton
              icon="scan"
              label={t('marketplaceDiscountCodePage.scan')}
              color={colors.primary}
              onPress={() => void scan(bloc)}
            />
          }
          onSubmit={apply}
          testID="discount_code"
        />
      </View>
      <Button
        label={t('marketplaceDiscountCodePage.applyButton')}
        isDisabled={code.trim() === ''}
        onPress={apply}
        style={styles.button}
      />
    </View>
  )
}

async function scan(bloc: MarketplaceDiscountCodeBloc): Promise<void> {
  void analyticsRepository.logSelectDiscountPageTapScanQRCodeEvent()
  void analyticsService.logScreenView('barcode_scanner_page')
  const hint = i18next.t('marketplacePage.scanCouponDescription')
  const code = await scanCode({ formats: ['qr', 'code128'], hint })
  void analyticsService.logScreenView('marketplace/discount_code_page')
  if (code !== undefined) bloc.add(new ScannedDiscountCode({ discountCode: code.trim() }))
}

const MAX_CODE_LENGTH = 100

const styles = StyleSheet.create({
  row: {
    ...column,
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
    paddingTop: space.s,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
  },
  field: { flex: 1 },
  // Aligns the button with the text field.
  button: { marginTop: 31, alignSelf: 'flex-start', paddingHorizontal: space.m },
})
