import { render, screen } from '@testing-library/react-native'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { careTexts } from '../texts'
import { ProgressSteps } from './progress_steps'

test('tells screen readers which steps are done', async () => {
  await showLanguage('en')
  await loadTexts(careTexts)
  render(<ProgressSteps progress={{ allSteps: ['Packed', 'On its way', 'Delivered'], currentStep: 'On its way' }} />)
  const labels = screen.getAllByRole('listitem').map(({ props }) => props['aria-label'])
  expect(labels).toEqual(['Packed, done', 'On its way', 'Delivered'])
})
