import { Image } from 'expo-image'
import { useState } from 'react'
import type { CampaignData } from '../../../api/accounts/campaign'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { radius } from '../../../ui/theme'

export function CampaignList({ campaigns }: { readonly campaigns: readonly CampaignData[] }) {
  return campaigns.map((campaign) => campaign.imageUrl && <CampaignPicture key={campaign.id} {...campaign} />)
}

function CampaignPicture({ id, name, imageUrl }: CampaignData) {
  const [aspectRatio, setAspectRatio] = useState(3)
  const [hasFailed, setHasFailed] = useState(false)
  if (hasFailed) return null
  return (
    <Tappable
      role="button"
      aria-label={name ?? undefined}
      onPress={() => push('/register', { campaignId: id, signUpMethod: 'login_page' })}
      testID={`campaign_${id}`}
    >
      <Image
        source={imageUrl}
        accessibilityLabel=""
        onLoad={({ source }) => setAspectRatio(source.width / source.height || aspectRatio)}
        onError={() => setHasFailed(true)}
        style={{ width: '100%', aspectRatio, borderRadius: radius.m }}
      />
    </Tappable>
  )
}
