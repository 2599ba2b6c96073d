import { showCareDetailModal } from '../../src/features/care/sheets/care_detail_modal'
import { showCheckInSuccessDialog } from '../../src/features/care/sheets/check_in_success_dialog'
import { showConsultMeetingModal, showGoogleMeetModal } from '../../src/features/care/sheets/meeting_modal'
import { showRenewConfirmationModal } from '../../src/features/care/sheets/renew_confirmation_modal'
import { showRescheduleConfirmationModal } from '../../src/features/care/sheets/reschedule_confirmation_modal'
import { showSkipConsultModal, showSkipConsultSuccessModal } from '../../src/features/care/sheets/skip_consult_modal'
import { showTutorialDialog } from '../../src/features/care/tutorial/tutorial_dialog'
import { build } from '../../src/session/build_settings'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Renew = () => <Opened by={openRenew} />
const openRenew = () => showRenewConfirmationModal({ onPressed: (close) => close() })
export const Resubscribe = () => <Opened by={openResubscribe} />
const openResubscribe = () =>
  showRenewConfirmationModal({
    yourPlan: '12-month plan',
    packagePrice: '45,990.50 THB/12 months',
    nextBillingDate: '15 Jan 2028',
    isRecurring: false,
    onPressed: (close) => close(),
  })
export const SkipConsult = () => <Opened by={showSkipConsultModal} />
export const SkippedConsult = () => <Opened by={showSkipConsultSuccessModal} />
export const Reschedule = () => <Opened by={showRescheduleConfirmationModal} />
export const CheckedIn = () => <Opened by={showCheckInSuccessDialog} />
export const OnlySurvey = () => <Opened by={openSurvey} />
const openSurvey = () => push('/care-appointment', { onlySurvey: true })

/** Shows the tutorial, or only a message if the user has already finished the tutorial. */
export const TutorialOnce = () => <Opened by={() => showTutorialDialog({ openFromHeaderButton: false })} />

export const PackageDetail = () => <Opened by={openDetail} />
const openDetail = () =>
  showCareDetailModal({
    carePackage: 'gold',
    price: 3990,
    description: [
      ['dna', 'Premium DNA test included', 'รวมชุดตรวจ DNA พรีเมียม'],
      ['blend', 'Up to 12 nutrients, packed by day', 'สารอาหารสูงสุด 12 ชนิด แยกซองตามวัน'],
      ['doctor', 'A doctor follows up every three months, by video or on the phone', 'แพทย์ติดตามผลทุก 3 เดือน'],
    ].map(([icon, textEn = '', textTh = '']) => ({
      icon: `${build().CDN_URL}/care/icons/${icon}.svg`,
      textEn,
      textTh,
    })),
    button: { label: 'OK', onPressed: (close) => close() },
  })

export const Meeting = () => <Opened by={openMeeting} />
const openMeeting = () =>
  showConsultMeetingModal({
    title: 'Your consultation starts soon',
    description: 'Find a quiet place, and have your list of medicines at hand.',
    logo: `${build().CDN_URL}/care/icons/zoom.svg`,
    app: 'Zoom',
    meetingLink: 'https://zoom.example/j/8841203377',
    doctorInfo: { name: 'Dr. Pimchanok Rattanakul', image: `${build().CDN_URL}/care/doctors/pimchanok.png` },
    buttonText: null,
  })
export const MeetingWithoutLink = () => <Opened by={openWithoutLink} />
const openWithoutLink = () =>
  showGoogleMeetModal({
    consultId: 1,
    status: 'APPROVED',
    startAt: null,
    endAt: null,
    date: null,
    scheduleDate: null,
    isArchive: false,
    meetingLink: null,
    doctorInfo: { name: 'นพ. ศุภวิชญ์ เกียรติกำจรวงศ์ไพบูลย์', image: 'http://localhost:1/missing.png' },
  })
