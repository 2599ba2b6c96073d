import Copy from 'lucide-react-native/icons/copy'
import Video from 'lucide-react-native/icons/video'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { ConsultNowCardMeetingModalData } from '../../../api/care/card'
import type { CareConsultStatusData } from '../../../api/care/subscription'
import { launchUrl } from '../../../state/launch_url'
import { copyText } from '../../../ui/copy_text'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'

interface Meeting {
  readonly title: string | null
  readonly description: string | null
  readonly doctor: { readonly name: string | null; readonly image: string | null } | null
  /** Video call service, such as Google Meet. */
  readonly service: { readonly name: string; readonly logo: ReactNode } | null
  readonly link: string | null
}

const testID = 'meeting_sheet'

/** Shows the link to a video call with the doctor. The data comes from a Care card. */
export function showConsultMeetingModal(meeting: ConsultNowCardMeetingModalData): Promise<void> {
  const { title, description, doctorInfo, logo, app, meetingLink } = meeting
  const service = logo ? { name: app ?? '', logo: <NetworkImage url={logo} {...logoSize} whenFailed={null} /> } : null
  const view = { title, description, doctor: doctorInfo, service, link: meetingLink }
  return showSheet<void>((close) => <MeetingView {...view} close={close} />, { testID })
}

/** Shows the link to a video call with the doctor. The data comes from the subscription. */
export function showGoogleMeetModal(consultation: CareConsultStatusData): Promise<void> {
  return showSheet<void>((close) => <GoogleMeet {...consultation} close={close} />, { testID })
}

function GoogleMeet({ doctorInfo, meetingLink, close }: CareConsultStatusData & { readonly close: () => void }) {
  const { t } = useTranslation()
  return (
    <MeetingView
      title={doctorInfo?.name ? t('carePage.googleMeetModal.title') : null}
      description={t('carePage.googleMeetModal.description')}
      doctor={doctorInfo}
      service={{ name: 'Google Meet', logo: <Video size={20} color={colors.primary} aria-hidden /> }}
      link={meetingLink}
      close={close}
    />
  )
}

function MeetingView({ title, description, doctor, service, link, close }: Meeting & { readonly close: () => void }) {
  const { t } = useTranslation()
  const join = { label: t('carePage.googleMeetModal.openLinkButton'), testID: 'open_meeting' }
  return (
    <DialogContent
      title={title ?? t('carePage.googleMeetModal.openInApp')}
      buttons={[
        { label: t('dialog.closeButton'), kind: 'secondary', onPress: close },
        ...(link ? [{ ...join, onPress: () => void launchUrl(link) }] : []),
      ]}
    >
      <View style={styles.content}>
        {doctor?.image && (
          <NetworkImage
            url={doctor.image}
            width={PICTURE}
            height={PICTURE}
            borderRadius={PICTURE / 2}
            whenFailed={
              <Image source={require('../../../../assets/images/doctor-default.png')} style={styles.doctor} />
            }
          />
        )}
        {doctor?.name && (
          <Text kind="title_2" color="primary" centered>
            {breakOnlyAtSpaces(doctor.name)}
          </Text>
        )}
        {service && (
          <View style={styles.service}>
            {service.logo}
            <Text kind="button">{service.name}</Text>
          </View>
        )}
        {description && (
          <Text color="textSoft" centered>
            {description}
          </Text>
        )}
      </View>
      {link && (
        <Tappable
          role="button"
          aria-label={`${t('carePage.googleMeetModal.copyLink')}: ${link}`}
          onPress={() => void copyText(link, t('carePage.googleMeetModal.copied'))}
          style={styles.link}
          testID="meeting_link"
        >
          <Text kind="callout" color="primary" lines={1} style={styles.address}>
            {link}
          </Text>
          <Copy size={16} color={colors.primary} style={styles.icon} aria-hidden />
        </Tappable>
      )}
    </DialogContent>
  )
}

const PICTURE = 160
const logoSize = { width: 20, height: 20 }

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.s },
  doctor: { width: PICTURE, height: PICTURE },
  service: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  link: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
  },
  address: { flexShrink: 1, textDecorationLine: 'underline' },
  icon: { flexShrink: 0 },
})
