/*
 * Builds a short DNA summary of four reports, each with a translated name, a description and
 * topics rated high, normal or low. The `report` helper turns compact topic pairs into objects
 * while the module loads. The ratings repeat those in `findings.ts`, so a change has to be made in
 * both places to keep them in step.
 */
import { localized } from './localized'

/**
 * The three ratings must stay above `dnaSummary`, which reads them while the module loads.
 */
const high = localized('High', 'สูง', '高')
const normal = localized('Normal', 'ปกติ', '正常')
const low = localized('Low', 'ต่ำ', '低')

export const dnaSummary = [
  report(
    'nutrition',
    localized('Nutrition', 'โภชนาการ', '營養'),
    localized('How your body uses vitamins', 'ร่างกายของคุณใช้วิตามินอย่างไร', '身體如何運用維他命'),
    [
      [localized('Vitamin D need', 'ความต้องการวิตามินดี', '維他命 D 需求'), high],
      [localized('Vitamin B12 need', 'ความต้องการวิตามินบี 12', '維他命 B12 需求'), normal],
      [localized('Iron need', 'ความต้องการธาตุเหล็ก', '鐵質需求'), low],
    ],
  ),
  report(
    'sleep',
    localized('Sleep', 'การนอนหลับ', '睡眠'),
    localized('Your natural rhythm', 'จังหวะการนอนตามธรรมชาติของคุณ', '你的自然作息'),
    [
      [localized('Sleep depth', 'ความลึกของการนอน', '睡眠深度'), normal],
      [localized('Caffeine sensitivity', 'ความไวต่อคาเฟอีน', '咖啡因敏感度'), high],
    ],
  ),
  report(
    'fitness',
    localized('Fitness', 'การออกกำลังกาย', '運動'),
    localized('Which training suits you', 'การออกกำลังกายที่เหมาะกับคุณ', '適合你的運動'),
    [
      [localized('Endurance', 'ความทนทาน', '耐力'), high],
      [localized('Recovery', 'การฟื้นตัว', '復原能力'), normal],
    ],
  ),
  report(
    'skin',
    localized('Skin', 'ผิวพรรณ', '皮膚'),
    localized('What your skin asks for', 'สิ่งที่ผิวของคุณต้องการ', '皮膚的需要'),
    [[localized('Sun sensitivity', 'ความไวต่อแสงแดด', '陽光敏感度'), normal]],
  ),
]

export const premiumReports = ['skin']

type Text = ReturnType<typeof localized>

/**
 * A function declaration can be called above its own line, as `dnaSummary` does. The key also
 * names the icon: `sleep` gives `/cdn/reports/sleep.svg`.
 */
function report(key: string, name: Text, description: Text, topics: [name: Text, result: Text][]) {
  return {
    key,
    name,
    description,
    icon: `/cdn/reports/${key}.svg`,
    topics: topics.map(([topic, result]) => ({ name: topic, result })),
  }
}
