import { useTranslation } from 'react-i18next'
import type { VelmorScanPackage } from '../../../api/menu_scan/scan_package'
import { GradientText } from '../../../ui/gradient'
import { colorOnWhite } from '../../../ui/server_color'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'

export function PackageTitle({ detail }: { readonly detail: VelmorScanPackage['packageDetail'] }) {
  const { t } = useTranslation()
  const name = detail?.description ?? t('velmorScan.somethingWentWrong')
  const [first = colors.primary, second, ...others] = (detail?.colors ?? []).map((color) =>
    colorOnWhite(color, colors.primary),
  )
  if (!second) {
    return (
      <Text kind="title_2" style={{ color: first }}>
        {name}
      </Text>
    )
  }
  return (
    <GradientText kind="title_2" gradient={[first, second, ...others]}>
      {name}
    </GradientText>
  )
}
