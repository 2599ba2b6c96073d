import { useTranslation } from 'react-i18next'
import type { ShippingAddressType } from '../../api/shop/address'
import { SegmentedControl } from '../forms/segmented_control'

interface ShippingTypeControlProps {
  /** What it is about, for a screen reader. */
  readonly label: string
  readonly chosen: ShippingAddressType
  readonly onChosen: (type: ShippingAddressType) => void
}

/** Whether the order is sent, or collected at a branch. */
export function ShippingTypeControl(control: ShippingTypeControlProps) {
  const { t } = useTranslation()
  return (
    <SegmentedControl
      {...control}
      segments={[
        { value: 'delivery', label: t('shippingType.delivery') },
        { value: 'inStorePickup', label: t('shippingType.inStorePickup') },
      ]}
    />
  )
}
