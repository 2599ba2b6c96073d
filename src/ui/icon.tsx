import type { LucideIcon } from 'lucide-react-native'
import ArrowLeft from 'lucide-react-native/icons/arrow-left'
import Bell from 'lucide-react-native/icons/bell'
import Calendar from 'lucide-react-native/icons/calendar'
import Check from 'lucide-react-native/icons/check'
import ChevronDown from 'lucide-react-native/icons/chevron-down'
import ChevronLeft from 'lucide-react-native/icons/chevron-left'
import ChevronRight from 'lucide-react-native/icons/chevron-right'
import ChevronUp from 'lucide-react-native/icons/chevron-up'
import Eye from 'lucide-react-native/icons/eye'
import EyeOff from 'lucide-react-native/icons/eye-off'
import Globe from 'lucide-react-native/icons/globe'
import ImageOff from 'lucide-react-native/icons/image-off'
import Lock from 'lucide-react-native/icons/lock'
import ScanBarcode from 'lucide-react-native/icons/scan-barcode'
import Search from 'lucide-react-native/icons/search'
import User from 'lucide-react-native/icons/user'
import X from 'lucide-react-native/icons/x'
import { colors } from './theme'

/** Icons that many screens use. Import other icons directly from Lucide. */
const icons = {
  back: ArrowLeft,
  bell: Bell,
  calendar: Calendar,
  check: Check,
  close: X,
  down: ChevronDown,
  forward: ChevronRight,
  globe: Globe,
  hide: EyeOff,
  lock: Lock,
  noPicture: ImageOff,
  person: User,
  previous: ChevronLeft,
  scan: ScanBarcode,
  search: Search,
  show: Eye,
  up: ChevronUp,
} satisfies Record<string, LucideIcon>

interface IconProps {
  readonly name: keyof typeof icons
  readonly size?: number
  readonly color?: string
}

/** Screen readers skip icons, so a button with an icon needs a label. */
export function Icon({ name, size = 24, color = colors.text }: IconProps) {
  const Drawing = icons[name]
  return <Drawing size={size} color={color} aria-hidden />
}
