import { wholeNumberOf } from '../../core/number_format'
import { launchUrl } from '../../state/launch_url'
import { logError } from '../../telemetry/error_log'
import { push, pushNamed } from './navigation'

interface Target {
  /** The link from which the value was taken; its query holds the arguments of the route. */
  readonly uri?: URL
  /** The page to open outside. */
  readonly url?: string
}

/** Goes where a button that the server described leads. What the app does not know, or can't open, does nothing. */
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

/** Whole numbers arrive as such, everything else as text. */
function argumentsOf({ searchParams }: URL): Readonly<Record<string, string | number>> {
  return Object.fromEntries([...searchParams].map(([name, value]) => [name, wholeNumberOf(value) ?? value]))
}
