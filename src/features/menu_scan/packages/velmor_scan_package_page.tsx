import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { push } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { useScan } from '../scan_navigation'
import { GetVelmorScanPackages, SelectedScanPlanEvent } from '../velmor_scan_bloc'
import { VelmorScanPackageWidget } from './velmor_scan_package_widget'

export function VelmorScanPackagePage() {
  const { t } = useTranslation()
  const bloc = useScan()
  const load = () => bloc.add(new GetVelmorScanPackages())
  useEffect(() => bloc.add(new GetVelmorScanPackages()), [bloc])
  const { status, errorMessage, packages, selected } = useBlocState(bloc, (state) => ({
    status: state.packagesStatus,
    errorMessage: state.errorMessage,
    packages: state.packages,
    selected: state.selectedPackage,
  }))
  return (
    <Page
      title={t('velmorScan.choosePackage')}
      bottom={
        <Button
          label={t('velmorScan.buy')}
          icon="forward"
          isDisabled={!selected}
          onPress={() => selected && void push('/velmor-scan-payment', { package: selected })}
          testID="scan_package_buy"
        />
      }
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <ScrollContent>
            <Text color="textSoft" centered>
              {t(packages.length > 0 ? 'velmorScan.addScansDescription' : 'velmorScan.noPackages')}
            </Text>
            <View role="radiogroup" style={{ gap: space.m }}>
              {packages.map((scanPackage, index) => (
                <VelmorScanPackageWidget
                  key={scanPackage.id ?? index}
                  scanPackage={scanPackage}
                  isSelected={scanPackage.id === selected?.id}
                  onPress={() => bloc.add(new SelectedScanPlanEvent({ package: scanPackage }))}
                />
              ))}
            </View>
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}
