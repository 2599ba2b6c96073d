import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { showNotice } from '../../ui/dialogs/notice'
import { likes } from './likes'

export function useRevertedLikeNotice(): void {
  const { t } = useTranslation()
  useEffect(() => likes().onReverted(() => showNotice(t('newsfeedPage.likeLost'))), [t])
}
