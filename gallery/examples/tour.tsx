import { useEffect } from 'react'
import { View } from 'react-native'
import { Button } from '../../src/ui/button'
import { showNotice } from '../../src/ui/dialogs/notice'
import { ShowCaseWidget, Showcase, useShowCase } from '../../src/ui/feature_tour/show_case_widget'
import { useLanguage } from '../../src/ui/texts'

const texts = {
  en: {
    title: 'Scan any menu',
    description: 'Take a photo, and we show you which dishes suit your genes.',
    closeText: 'Got it',
  },
  th: {
    title: 'สแกนเมนูได้เลย',
    description: 'แค่ถ่ายรูปเมนู เราจะบอกว่าจานไหนเหมาะกับยีนของคุณ',
    closeText: 'เข้าใจแล้ว',
  },
  'zh-HK': { title: '掃描任何餐牌', description: '拍張照片，就知道哪些菜式適合你的基因。', closeText: '知道了' },
}

export const TourOfThreeButtons = () => (
  <ShowCaseWidget onComplete={(index, key) => showNotice(`${index}: ${key}`)}>
    <ThreeButtons />
  </ShowCaseWidget>
)

function ThreeButtons() {
  const tour = useShowCase()
  useEffect(() => tour.startShowCase(['scan', 'shop', 'profile']), [tour])
  const hint = { ...texts[useLanguage()], onTargetTap: () => showNotice('target') }
  return (
    <View style={{ flex: 1, padding: 24, justifyContent: 'space-between' }}>
      <View style={{ alignItems: 'flex-end' }}>
        <Showcase {...hint} stepKey="shop" title={undefined}>
          <Button label="Shop" onPress={() => {}} />
        </Showcase>
      </View>
      <Showcase {...hint} stepKey="profile">
        <Button label="Profile" onPress={() => {}} />
      </Showcase>
      <View style={{ alignItems: 'center' }}>
        <Showcase {...hint} stepKey="scan">
          <Button label="Scan" onPress={() => {}} />
        </Showcase>
      </View>
    </View>
  )
}
