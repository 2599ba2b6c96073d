import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { CardWithImageWidget } from '../../../ui/card_with_image'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { ThaiTimeNote } from '../thai_time_note'
import { ConsultInstructions } from './consult_instructions'
import type { Consultation } from './consultation'

interface ConsultCardProps {
  readonly consultation: Consultation
  readonly onPressed: (action: NonNullable<Consultation['action']>) => void
  readonly onPrescription: () => void
}

export function ConsultCardWidget({ consultation, onPressed, onPrescription }: ConsultCardProps) {
  const { t } = useTranslation()
  const { status, details, isPrescribed, action, hasInstructions } = consultation
  const { key, picture } = looks[status]
  const canReschedule = status === 'APPROVED' && action === 'reschedule'
  return (
    <CardWithImageWidget
      image={picture && <Image source={picture} style={styles.picture} />}
      footer={hasInstructions && <Instructions />}
      testID="consult_card"
    >
      <Text kind="headline" isHeader>
        {t(`careComponent.consultCard.${key}.title`)}
      </Text>
      {key === 'initial' && (
        <Text kind="subheadline" color="textSoft">
          {t(`careComponent.consultCard.${isPrescribed ? 'prescribed' : key}.description`)}
        </Text>
      )}
      {details?.date && key !== 'initial' && key !== 'followup' && (
        <>
          <Text kind="subheadline" color="textSoft">
            {`${details.date}, ${details.startAt ?? ''} - ${details.endAt ?? ''}`}
          </Text>
          <ThaiTimeNote />
        </>
      )}
      {key !== 'initial' && <Status look={isPrescribed ? 'prescribed' : key} />}
      {isPrescribed && (
        <Button
          label={t('careSettingPage.prescriptionButton')}
          kind="outlined"
          onPress={onPrescription}
          style={styles.button}
        />
      )}
      <Button
        label={t(`careComponent.consultCard.${canReschedule ? 'rescheduleButton' : (`${key}.button` as const)}`)}
        kind={action === 'reschedule' ? 'outlined' : 'accent'}
        isDisabled={action === null}
        onPress={() => action && onPressed(action)}
        style={styles.button}
        testID="consult_button"
      />
    </CardWithImageWidget>
  )
}

function Status({ look }: { readonly look: keyof typeof badges }) {
  const { t } = useTranslation()
  return <Badge text={t(`careComponent.consultCard.${look}.status`)} {...badges[look]} style={styles.badge} />
}

function Instructions() {
  const { t } = useTranslation()
  const prefix = 'careComponent.consultCard.approved'
  return (
    <ConsultInstructions
      whenToJoin={[
        t(`${prefix}.footerDescription.text1`),
        t(`${prefix}.footerDescription.text2`),
        t(`${prefix}.footerDescription.text3`),
      ]}
      whatToPrepare={[t(`${prefix}.footerInstruction.text1`), t(`${prefix}.footerInstruction.text2`)]}
    />
  )
}

const videoCall = require('../../../../assets/images/google-meet-image.png')

const looks = {
  INITIAL: { key: 'initial', picture: require('../../../../assets/images/consult-your-doctor.png') },
  PENDING: { key: 'pending', picture: videoCall },
  APPROVED: { key: 'approved', picture: videoCall },
  DECLINED: { key: 'declined', picture: videoCall },
  FOLLOWUP: { key: 'followup', picture: null },
} as const satisfies Record<Consultation['status'], object>

const badges = {
  pending: { textColor: '#7A5F00', backgroundColor: '#FBF3D9' },
  approved: { textColor: colors.primary, backgroundColor: colors.primarySoft },
  declined: { textColor: colors.danger, backgroundColor: '#FDE8EA' },
  followup: { textColor: colors.textSoft, backgroundColor: colors.field },
  prescribed: { textColor: colors.primary, backgroundColor: colors.field },
} as const

const styles = StyleSheet.create({
  picture: { width: 96, height: 96 },
  badge: { alignSelf: 'flex-start', marginTop: space.s },
  button: { marginTop: 12, paddingHorizontal: space.s },
})
