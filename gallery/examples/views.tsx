import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { ApiStatus } from '../../src/api/reply'
import { Button } from '../../src/ui/button'
import { CardWithImageWidget } from '../../src/ui/card_with_image'
import { CloseButtonWidget } from '../../src/ui/close_button'
import { ContactLineWidget } from '../../src/ui/contact_line'
import { CurrencyWidget } from '../../src/ui/currency'
import { CheckboxRow, RoundCheckbox } from '../../src/ui/forms/checkbox'
import { ChoiceBox } from '../../src/ui/forms/choice_box'
import { SwitchRow } from '../../src/ui/forms/switch_row'
import { TextField } from '../../src/ui/forms/text_field'
import { AppGradientButtonWidget, GradientText } from '../../src/ui/gradient'
import { Icon } from '../../src/ui/icon'
import { BulletList, UnorderedListItem } from '../../src/ui/lists'
import { getCarePackageAsset, getPackageColors, getPackageTextColors } from '../../src/ui/packages/package_styles'
import { LoadedContent } from '../../src/ui/pages/loaded_content'
import { ScrollContent } from '../../src/ui/pages/scroll_content'
import { AppImageWidget } from '../../src/ui/pictures/app_image'
import { ColorFilterGrey } from '../../src/ui/pictures/color_filter_grey'
import { DNALoading } from '../../src/ui/pictures/dna_loading'
import { AppLogoWidget } from '../../src/ui/pictures/logo'
import { ProfileImage, profileImageWidget } from '../../src/ui/pictures/profile_image'
import { ChoiceList, ChoiceRow, ListRow } from '../../src/ui/row'
import { StepperProgressBarWidget } from '../../src/ui/stepper_progress_bar'
import { Text } from '../../src/ui/text'
import { space, textStyles } from '../../src/ui/theme'
import { VelmorDividerWidget } from '../../src/ui/velmor_divider'

export const Buttons = () => (
  <Column>
    <Button label="Continue" onPress={noop} />
    <Button label="Continue" onPress={noop} isDisabled />
    <Button label="Continue" onPress={noop} missing="consent" />
    <Button label="Continue" onPress={noop} isBusy />
    <Button label="Pay ฿ 99" kind="accent" onPress={noop} isSpending />
    <Button label="Buy a kit" kind="outlined" onPress={noop} />
    <Button label="Use a coupon" kind="accentOutlined" onPress={noop} />
    <Button label="Not now" kind="secondary" onPress={noop} />
    <Button label="Delete the account" kind="danger" onPress={noop} />
    {packages.map((name) => (
      <AppGradientButtonWidget key={name} label={name} gradient={getPackageColors(name)} onPressed={noop} />
    ))}
    <CloseButtonWidget onPress={noop} />
    <ContactLineWidget />
    <VelmorDividerWidget />
    <RoundCheckbox label="Ticked" isChecked onChange={noop} />
    <CheckboxRow label="Not ticked, with a text that goes on for more than a line" isChecked={false} onChange={noop} />
  </Column>
)

export const Rows = () => (
  <View>
    <ListRow label="Payment history" picture={<Icon name="calendar" />} onPress={noop} />
    <ListRow
      label="Kanya Wongsakul"
      description="88 Rama IX Road, Huai Khwang, Bangkok 10310"
      end={<Text color="primary">Default</Text>}
      onPress={noop}
    />
    <ChoiceList>
      <ChoiceRow label="Thailand" description="Prices in baht" isChosen onPress={noop} />
      <ChoiceRow label="Hong Kong" isChosen={false} onPress={noop} />
    </ChoiceList>
    <SwitchRow label="Use as my default address" isOn onChange={noop} />
    <SwitchRow label="Send me news" isOn={false} onChange={noop} />
    <SwitchRow label="Locked" isOn isLocked onChange={noop} />
    <ChoiceBox role="checkbox" label="Ticked" isChosen onPress={noop} />
    <ChoiceBox role="checkbox" label="Not ticked" isChosen={false} onPress={noop} />
    <ChoiceBox role="checkbox" label="Not to be ticked" isChosen={false} isDisabled onPress={noop} />
  </View>
)

export function PullToRefresh() {
  const [loads, setLoads] = useState(0)
  return (
    <ScrollContent onRefresh={() => setLoads(loads + 1)} testID="pull_to_refresh">
      <Text>{loads === 0 ? 'Pull down to refresh' : 'Refreshed'}</Text>
    </ScrollContent>
  )
}

export function Reloading() {
  const [status, setStatus] = useState<ApiStatus>('success')
  useEffect(() => setStatus('inProgress'), [])
  return (
    <LoadedContent status={status} errorMessage="" onReload={noop}>
      {() => <Rows />}
    </LoadedContent>
  )
}

export const Texts = () => (
  <Column>
    {textKindsWithoutFixedColor.map((kind) => (
      <Text key={kind} kind={kind}>
        {`${kind}: Velmor กี่ปีที่ผ่านมา 你好`}
      </Text>
    ))}
    <GradientText kind="title_2" gradient={getPackageTextColors('gold')}>
      {'CARE Gold, in a text that is painted with a gradient'}
    </GradientText>
    <CurrencyWidget amount={1234567} />
    <BulletList items={['Eat more greens', 'Sleep before eleven, also at the weekend and on holidays', '']} />
    <BulletList items={['First', 'Second']} isNumbered spacing={space.s} />
    <BulletList items={['With a dot']} hasDots textStyle={{ color: '#0A827A' }} />
    <UnorderedListItem text="An item of an unordered list that is long enough for a second line" />
  </Column>
)

export const Pictures = () => (
  <Column>
    <AppLogoWidget />
    <View style={styles.row}>
      <ProfileImage size={80} shortName="AB" />
      <ProfileImage size={80} shortName="AB" isPremium />
      <ProfileImage size={80} isPremium />
      <ProfileImage size={80} imageUrl={getCarePackageAsset('gold')} isPremium />
    </View>
    <View style={styles.row}>
      {profileImageWidget(getCarePackageAsset('gold'), 80)}
      <ProfileImage size={80} imageUrl="http://localhost:1/missing.png" />
      <AppImageWidget url={getCarePackageAsset('silver')} width={80} height={80} />
      <ColorFilterGrey isGrey>
        <AppImageWidget url={getCarePackageAsset('silver')} width={80} height={80} />
      </ColorFilterGrey>
    </View>
    <CardWithImageWidget image={<AppImageWidget url={getCarePackageAsset('standard')} width={96} height={96} />}>
      <Text kind="headline">A card</Text>
      <Text>with a picture on its left</Text>
    </CardWithImageWidget>
    <StepperProgressBarWidget height={12} allCycle={4} currentCycle={1} />
    <DNALoading />
  </Column>
)

export const Fields = () => (
  <Column>
    <TextField label="First name" value="" hint="As in your passport" onChange={noop} />
    <TextField label="Email" value="mali" error="validation.email" onChange={noop} />
    <TextField label="Password" value="secret" isMasked onMaskPressed={noop} onChange={noop} />
    <TextField label="Comment" value={'Two\nlines'} isMultiline onChange={noop} />
    <TextField label="Kit" value="VM12345" isDisabled onChange={noop} />
  </Column>
)

const Column = ({ children }: { readonly children: ReactNode }) => <View style={styles.column}>{children}</View>

const noop = () => {}
const packages = ['standard', 'silver', 'gold'] as const
const textKindsWithoutFixedColor = (Object.keys(textStyles) as (keyof typeof textStyles)[]).filter(
  (kind) => !('color' in textStyles[kind]),
)

const styles = StyleSheet.create({
  column: { padding: space.m, gap: space.m },
  row: { flexDirection: 'row', gap: space.s },
})
