import { feedData } from '../../src/api/news/post'
import { readBody } from '../../src/api/reply'
import { feedsFromData } from '../../src/features/feed/feed'
import { FeedBloc } from '../../src/features/feed/feed_bloc'
import { FeedCardWidget } from '../../src/features/feed/feed_card'
import { build } from '../../src/session/build_settings'
import { useBloc } from '../../src/ui/bloc_hooks'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

const date = '2026-12-31T05:30:00Z'
const picture = new URL('/cdn/news/water.svg', build().VIDEO_PICTURES_URL).href

export const Picture = () => (
  <Card post={{ imageUrl: picture, isLiked: true, totalLikes: 1500, totalComments: 12_345 }} />
)
export const MissingPicture = () => <Card post={{ imageUrl: `${picture}x` }} />
export const Video = () => <Card post={{ youtubeId: 'stretch' }} />
export const WithoutReactions = () => <Card post={{ disableLikes: true, disableComments: true }} />
export const WithButton = () => (
  <Card post={{ navigationButton: { buttonText: 'ดูเพิ่มเติม', buttonTextEN: 'See more', navigateTarget: '/report' } }} />
)
export const Challenge = () => <Card post={{ type: 'CHALLENGE' }} />
export const ChallengeDone = () => <Card post={{ type: 'challenge', isAchieved: true, challengeDoneAt: date }} />
export const Survey = () => <Card post={{ type: 'survey' }} />
export const SurveyAnswered = () => <Card post={{ type: 'survey', isAnswered: true }} />

export const VideoPage = () => <Opened by={() => push('/feed', { id: '138' })} />
export const ChallengePage = () => <Opened by={() => push('/feed', { id: '139' })} />

function Card({ post }: { readonly post: object }) {
  const bloc = useBloc(() => new FeedBloc())
  const data = readBody(feedData)({
    id: 1,
    name: 'ดื่มน้ำวันละ 8 แก้วให้ครบ 7 วัน แล้วดูว่าผิวและพลังงานของคุณเปลี่ยนไปอย่างไร',
    nameEN: 'Drink eight glasses a day for a whole week, and see what your skin says',
    caption: 'ดื่มน้ำ',
    captionEN: 'Drink',
    shortDescription: 'ผิว สมอง และพลังงานของคุณจะขอบคุณ',
    shortDescriptionEN: 'Your skin, your head and your energy will thank you.',
    publishedDate: date,
    totalViews: 1,
    ...post,
  })
  return feedsFromData([data]).map((feed) => <FeedCardWidget key={feed.id} feed={feed} index={0} bloc={bloc} />)
}
