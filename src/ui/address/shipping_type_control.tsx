import { useTranslation } from 'react-i18next'
import type { ShippingAddressType } from '../../api/shop/address'
import { SegmentedControl } from '../forms/segmented_control'

interface ShippingTypeControlProps {
  readonly label: string
  readonly chosen: ShippingAddressType
  readonly onChosen: (type: ShippingAddressType) => void
}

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
