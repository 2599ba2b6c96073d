import type { LucideIcon } from 'lucide-react-native'
import Camera from 'lucide-react-native/icons/camera'
import Images from 'lucide-react-native/icons/images'
import Trash from 'lucide-react-native/icons/trash-2'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { LocalFile } from '../../platform/file_upload'
import { otherApps } from '../../platform/other_apps'
import { type PhotoSource, pickPhoto } from '../../platform/photos'
import { logError } from '../../telemetry/error_log'
import { DialogContent } from '../dialogs/alerts'
import { type Close, showSheet } from '../dialogs/dialog_stack'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

interface PhotoSheetOptions {
  readonly title: string
  /** Identifies the photo, such as "comment 17". Needed if Android closes the app while the user takes the photo. */
  readonly purpose: string
  readonly canDelete?: boolean
}

type Result = LocalFile | 'delete'

export function showUploadImageDialog(options: PhotoSheetOptions): Promise<Result | undefined> {
  return showSheet<Result>((close) => <PhotoSheet {...options} close={close} />, { testID: 'photo_sheet' })
}

function PhotoSheet({ title, purpose, canDelete, close }: PhotoSheetOptions & { readonly close: Close<Result> }) {
  const { t } = useTranslation()
  const [status, setStatus] = useState<'idle' | 'loading' | 'refused' | 'failed'>('idle')

  async function pick(source: PhotoSource): Promise<void> {
    setStatus('loading')
    try {
      const photo = await pickPhoto(source, purpose)
      if (photo === 'refused') setStatus('refused')
      else close(photo ?? undefined)
    } catch (error) {
      void logError(error)
      setStatus('failed')
    }
  }

  if (status === 'refused') {
    return (
      <DialogContent
        title={t('option.uploadImage.noCamera')}
        buttons={[
          { label: t('dialog.cancelButton'), onPress: close },
          { label: t('option.uploadImage.openSettings'), onPress: () => otherApps.openSettings().then(() => close()) },
        ]}
      >
        <Text centered>{t('option.uploadImage.allowCamera')}</Text>
      </DialogContent>
    )
  }
  return (
    <DialogContent title={title}>
      {status === 'failed' && (
        <Text kind="subheadline" color="danger" centered>
          {t('option.uploadImage.failed')}
        </Text>
      )}
      <View>
        <Option icon={Images} label={t('option.uploadImage.takePhoto')} onPress={() => void pick('gallery')} />
        <Option icon={Camera} label={t('option.uploadImage.openCamera')} onPress={() => void pick('camera')} />
        {canDelete && (
          <Option icon={Trash} label={t('option.uploadImage.delete')} color="danger" onPress={() => close('delete')} />
        )}
        {status === 'loading' && (
          <View style={styles.overlay}>
            <ActivityIndicator color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
          </View>
        )}
      </View>
    </DialogContent>
  )
}

interface OptionProps {
  readonly icon: LucideIcon
  readonly label: string
  readonly color?: 'primary' | 'danger'
  readonly onPress: () => void
}

function Option({ icon: Drawing, label, color = 'primary', onPress }: OptionProps) {
  return (
    <Tappable role="button" onPress={onPress} style={styles.option}>
      <View style={[styles.icon, color === 'danger' && styles.danger]}>
        <Drawing size={22} color={colors[color]} aria-hidden />
      </View>
      <Text color={color === 'danger' ? 'danger' : 'text'}>{label}</Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  option: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: space.m, borderRadius: radius.m },
  icon: {
    width: touchTarget,
    height: touchTarget,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primarySoft,
  },
  danger: { backgroundColor: '#FBE9EC' },
  overlay: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFFCC',
  },
})
