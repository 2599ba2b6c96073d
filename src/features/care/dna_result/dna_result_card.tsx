import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { DNAReportData, DNATopicData } from '../../../api/care/dna_summary'
import { fromLanguageCode } from '../../../api/localized_text'
import { GradientText } from '../../../ui/gradient'
import { Icon } from '../../../ui/icon'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, space } from '../../../ui/theme'

export function DNAResultCard({ report }: { readonly report: DNAReportData }) {
  const { t } = useTranslation()
  const language = useLanguage()
  const [isExpanded, setIsExpanded] = useState(false)
  const { name, description, icon, topics, canAccess } = report
  return (
    <View style={[styles.card, isExpanded && styles.expanded]}>
      <Tappable
        role="button"
        aria-expanded={isExpanded}
        onPress={() => setIsExpanded(!isExpanded)}
        style={styles.header}
      >
        <NetworkImage url={icon} width={36} height={36} fit="contain" />
        <View style={styles.texts}>
          <Text kind="headline" lines={1}>
            {name ?? ''}
          </Text>
          <Text kind="subheadline" color="textSoft" lines={2}>
            {fromLanguageCode(description, language)}
          </Text>
        </View>
        <Icon name={isExpanded ? 'up' : 'down'} color={colors.accent} />
      </Tappable>
      {isExpanded &&
        (canAccess && topics.length > 0 ? (
          topics.map((topic, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: topics have no ids, and never move
            <DnaTopicContentWidget key={index} topic={topic} />
          ))
        ) : (
          <Text color="textSoft" centered style={styles.nothing}>
            {t(canAccess ? 'careQuizShowDNAResultPage.noData' : 'careQuizShowDNAResultPage.cantAccess')}
          </Text>
        ))}
    </View>
  )
}

function DnaTopicContentWidget({ topic }: { readonly topic: DNATopicData }) {
  const language = useLanguage()
  const { name, result } = topic
  // Show both names, because Thai users may know the English name from other reports.
  const englishName = language === 'th' && name?.th && name.en
  return (
    <View style={styles.topic}>
      <View style={styles.texts}>
        <Text kind="callout">{fromLanguageCode(name, language)}</Text>
        {englishName && <Text kind="footnote" color="textSoft">{`(${englishName})`}</Text>}
      </View>
      <GradientText kind="button" gradient={['#6F3FA0', '#9C2F69', '#C4182F']} style={styles.result}>
        {fromLanguageCode(result, language)}
      </GradientText>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { borderRadius: 16, backgroundColor: '#F7F9FB' },
  expanded: { backgroundColor: '#D7EEEA' },
  header: { minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 12, padding: space.m },
  texts: { flex: 1 },
  topic: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginHorizontal: space.m,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderColor: '#BFDCD7',
  },
  result: { textAlign: 'right' },
  nothing: { padding: space.m, paddingTop: 0 },
})
