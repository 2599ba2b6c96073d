import { Image } from 'expo-image'
import { useState } from 'react'
import type { CampaignData } from '../../../api/accounts/campaign'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { radius } from '../../../ui/theme'

/** Offers for new members, as the pictures that the operator has drawn. */
export function CampaignList({ campaigns }: { readonly campaigns: readonly CampaignData[] }) {
  return campaigns.map((campaign) => campaign.imageUrl && <CampaignPicture key={campaign.id} {...campaign} />)
}

function CampaignPicture({ id, name, imageUrl }: CampaignData) {
  const [shape, setShape] = useState(3)
  const [isMissing, setIsMissing] = useState(false)
  if (isMissing) return null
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
        onLoad={({ source }) => setShape(source.width / source.height || shape)}
        onError={() => setIsMissing(true)}
        style={{ width: '100%', aspectRatio: shape, borderRadius: radius.m }}
      />
    </Tappable>
  )
}
