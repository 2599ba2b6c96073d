import type { ComponentProps } from 'react'
import { SystemBack, useHasPageBelow } from '../../ui/navigation/back_press'
import { pop, replaceAll } from '../../ui/navigation/navigation'
import { Page } from '../../ui/pages/page'

/** A page about a post. Those whom a notification or a link has led there find the feed behind it. */
export function PostPage({ children, ...page }: Omit<ComponentProps<typeof Page>, 'onBack'>) {
  const hasPageBelow = useHasPageBelow()
  return (
    <Page {...page} onBack={hasPageBelow ? pop : openFeed}>
      {!hasPageBelow && <SystemBack to={openFeed} />}
      {children}
    </Page>
  )
}

const openFeed = () => replaceAll('/dashboard', { tab: 'feed' })
