import { useIsFocused } from '@react-navigation/native'
import i18next from 'i18next'
import { useEffect } from 'react'
import { wait } from '../../../core/wait'
import { discardPhoto } from '../../../platform/photo_camera'
import { sharedPrefs } from '../../../session/shared_prefs'
import { useBloc, useBlocListener } from '../../../ui/bloc_hooks'
import { usePageBack } from '../../../ui/navigation/back_press'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { beginScan } from '../scan_flow'
import { showScanMessage } from '../scan_message'
import { closeCamera } from '../scan_navigation'
import { FetchEvent, VelmorScanBloc } from '../velmor_scan_bloc'
import { ScanCamera } from './scan_camera'
import { showTutorialDialog } from './tutorial_dialog'

/** Camera page of the menu scan. The next pages of the scan use the same bloc. */
export function VelmorScanPage({ fromDeepLink = false, selectedPackage = false, privacyData }: Routes['/velmor-scan']) {
  const bloc = useBloc(() => {
    const scan = new VelmorScanBloc()
    beginScan(scan, fromDeepLink)
    return scan
  })
  const isInFront = useIsFocused()
  // Reload the number of scans, because it may have changed on the other pages.
  useEffect(() => {
    if (isInFront) bloc.add(new FetchEvent())
  }, [isInFront, bloc])
  useBlocListener(bloc, (before, now) => {
    if (before.status === now.status || now.status !== 'failure' || !isInFront) return
    void showLoadFailure().then(() => fromDeepLink && closeCamera())
  })

  useBlocListener(bloc, ({ croppedImage: old }, { croppedImage }) => {
    if (old && old !== croppedImage) discardPhoto(old)
  })
  useEffect(
    () => () => {
      if (bloc.state.croppedImage) discardPhoto(bloc.state.croppedImage)
    },
    [bloc],
  )

  const opensPackages = fromDeepLink && selectedPackage
  useEffect(() => {
    if (opensPackages) void wait(300).then(() => bloc.isClosed || push('/velmor-scan-package'))
    else if (privacyData && !sharedPrefs.values.isAcceptTutorialVelmorScan) void showTutorialDialog(privacyData)
  }, [privacyData, opensPackages, bloc])
  usePageBack(() => {
    closeCamera()
    return true
  })
  return <ScanCamera bloc={bloc} isInFront={isInFront} onHint={() => void showTutorialDialog(privacyData)} />
}

function showLoadFailure(): Promise<void> {
  const t = i18next.t
  const title = t('alertDialog.somethingWentWrong')
  return showScanMessage(title, t('settingChangePassword.PleaseTryAgainLater'), t('dialog.closeButton'))
}
