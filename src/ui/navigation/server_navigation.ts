import { parseWholeNumber } from '../../core/number_format'
import { launchUrl } from '../../state/launch_url'
import { logError } from '../../telemetry/error_log'
import { push, pushNamed } from './navigation'

interface Target {
  readonly uri?: URL
  readonly url?: string
}

export async function onNavigateTo(value: string, type: string, { uri, url }: Target = {}): Promise<void> {
  try {
    switch (type.toLowerCase()) {
      case 'navigate':
        await push('/link', { path: value })
        break
      case 'open_browser':
        if (url !== undefined) await launchUrl(url)
        break
      case 'route':
        await pushNamed(value)
        break
      case 'route_with_arguments':
        if (uri) await pushNamed(value, argumentsOf(uri))
    }
  } catch (error) {
    void logError(error)
  }
}

function argumentsOf({ searchParams }: URL): Readonly<Record<string, string | number>> {
  return Object.fromEntries([...searchParams].map(([name, value]) => [name, parseWholeNumber(value) ?? value]))
}
