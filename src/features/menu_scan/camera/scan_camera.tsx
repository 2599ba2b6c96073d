import { StatusBar } from 'expo-status-bar'
import i18next from 'i18next'
import type { LucideIcon } from 'lucide-react-native'
import Camera from 'lucide-react-native/icons/camera'
import CameraOff from 'lucide-react-native/icons/camera-off'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { discardPhoto, PhotoCamera, type Shutter } from '../../../platform/photo_camera'
import { logError } from '../../../telemetry/error_log'
import { Button } from '../../../ui/button'
import { showErrorAlert } from '../../../ui/dialogs/alerts'
import { push, type RouteResults, topPage } from '../../../ui/navigation/navigation'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { showScanMessage } from '../scan_message'
import { SetImageEvent, type VelmorScanBloc } from '../velmor_scan_bloc'
import { CameraControls } from './camera_controls'
import { ScanFrame } from './scan_frame'
import { cameraPicture, partInWindow, windowStyle } from './scan_window'

interface ScanCameraProps {
  readonly bloc: VelmorScanBloc
  readonly isInFront: boolean
  readonly onHint: () => void
}

export function ScanCamera({ bloc, isInFront, onHint }: ScanCameraProps) {
  const { t } = useTranslation()
  const screen = useWindowDimensions()
  const shutter = useRef<Shutter>(null)
  const [isReady, setIsReady] = useState(false)
  const isTakingPhoto = useRef(false)

  // Preload the preview page, so that it opens without delay.
  useEffect(() => void import('../preview/preview_image_page').catch(() => {}), [])

  async function takePicture(): Promise<void> {
    if (isTakingPhoto.current) return
    isTakingPhoto.current = true
    try {
      const photo = await shutter.current?.take((size) => partInWindow(size, screen))
      if (!photo) return
      const hasLeftCamera = topPage()?.route !== '/velmor-scan'
      if (hasLeftCamera) return discardPhoto(photo)
      bloc.add(new SetImageEvent({ croppedImage: { ...photo, name: `cropped_image_${Date.now()}.jpeg` } }))
    } catch (error) {
      void logError(error)
      return void showErrorAlert(t('velmorScan.photoFailedDescription'), t('velmorScan.photoFailed'))
    } finally {
      isTakingPhoto.current = false
    }
    showUploadError(await push('/preview-image', { isFromCamera: true }))
  }

  return (
    <View style={styles.page}>
      {isInFront && <StatusBar style="light" />}
      <View
        style={[
          styles.picture,
          { top: cameraPicture.top * screen.height, height: cameraPicture.height * screen.height },
        ]}
      >
        <PhotoCamera
          ref={shutter}
          isPaused={!isInFront}
          onReady={() => setIsReady(true)}
          whenStarting={
            <View style={styles.window}>
              <DNALoading />
            </View>
          }
          whenRefused={(allow) => (
            <NoCamera icon={Camera} text={t('velmorScan.cameraRefused')}>
              <Button label={t('barcodeScannerPage.allow')} onPress={allow} testID="scan_allow_camera" />
            </NoCamera>
          )}
          whenFailed={<NoCamera icon={CameraOff} text={t('velmorScan.cameraFailed')} />}
        />
      </View>
      <ScanFrame />
      <CameraControls bloc={bloc} onHint={onHint} onShutter={isReady ? () => void takePicture() : undefined} />
    </View>
  )
}

function showUploadError(error: RouteResults['/preview-image'] | undefined): void {
  const t = i18next.t
  if (error === 'limitExceeded')
    void showScanMessage(t('velmorScan.weAreProcessingTitle'), t('velmorScan.weAreProcessingSubtitle'))
  else if (error) void showScanMessage(t('velmorScan.somethingWentWrong'), t('velmorScan.pleaseTryAgainLater'))
}

interface NoCameraProps {
  readonly icon: LucideIcon
  readonly text: string
  readonly children?: ReactNode
}

function NoCamera({ icon: Icon, text, children }: NoCameraProps) {
  return (
    <View style={[styles.window, styles.noCamera]}>
      <Icon size={40} color={colors.onPrimary} aria-hidden />
      <Text color="onPrimary" centered>
        {text}
      </Text>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: '#000000' },
  picture: { position: 'absolute', left: 0, right: 0 },
  window: { position: 'absolute', ...windowStyle },
  noCamera: { alignItems: 'center', justifyContent: 'center', gap: space.m, padding: space.m, zIndex: 1 },
})
