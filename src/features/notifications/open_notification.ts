import { path } from '../../api/path'
import { absoluteAddress, build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { push } from '../../ui/navigation/navigation'
import type { Notification } from './notification_bloc'

export async function openNotification({ id, notificationId, data }: Notification): Promise<void> {
  if (!data) return
  if (id > 0) void analyticsRepository.logReadNotificationEvent(String(id))
  const { type, postId, productKey, productTitle } = data
  const url = data.url && absoluteAddress(data.url)
  const { kitCode, canUpgradePackage, locale } = userRepository
  if (type === 'NEWSFEED' && postId !== null) {
    await push('/feed', { id: String(postId), notificationId })
  } else if (productKey && productTitle && kitCode) {
    const report = build().BASE_API_URL + path`report/${productKey}/${kitCode}/${locale}`
    await push('/view-report', { url: report, title: productTitle, productKey })
  } else if (type === 'UPGRADE_PACKAGE' && canUpgradePackage) {
    await push('/upgrade-package')
  } else if (type === 'NAVIGATE' && data.path !== null) {
    await push('/link', { path: data.path })
  } else if (type === 'OPEN_BROWSER' && url) {
    await launchUrl(url)
  } else if (type === 'OPEN_WEBVIEW' && url) {
    await push('/webview', { url, title: data.title ?? undefined })
  }
}
