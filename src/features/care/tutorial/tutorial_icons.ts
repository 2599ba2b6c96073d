import type { LucideIcon } from 'lucide-react-native'
import CalendarHeart from 'lucide-react-native/icons/calendar-heart'
import HeartPulse from 'lucide-react-native/icons/heart-pulse'
import Moon from 'lucide-react-native/icons/moon'
import Newspaper from 'lucide-react-native/icons/newspaper'
import Sun from 'lucide-react-native/icons/sun'
import UserRound from 'lucide-react-native/icons/user-round'

/** Icons of the app that the server can use in the tutorial. The file names come from the server. */
export const tutorialIcons: Readonly<Record<string, LucideIcon>> = {
  'assets/icons/morning_icon.svg': Sun,
  'assets/icons/evening_icom.svg': Moon,
  'assets/icons/tab_icon_feeds.svg': Newspaper,
  'assets/icons/tab_icon_care.svg': HeartPulse,
  'assets/icons/tab_icon_subscription.svg': CalendarHeart,
  'assets/icons/tab_icon_profile.svg': UserRound,
}
