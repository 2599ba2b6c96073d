import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { showNotice } from '../../ui/dialogs/notice'
import { likes } from './likes'

/** Tells readers why a heart is as it was before their tap. */
export function useWordOfLostLikes(): void {
  const { t } = useTranslation()
  useEffect(() => likes().onTakenBack(() => showNotice(t('newsfeedPage.likeLost'))), [t])
}
