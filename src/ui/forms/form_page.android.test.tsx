import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { useState } from 'react'
import { AccessibilityInfo } from 'react-native'
import { Button } from '../button'
import { FormContent, useFields } from './form_page'
import { TextField } from './text_field'

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('../../telemetry/error_log', () => ({ logError: jest.fn() }))

function AddressForm() {
  const fields = useFields()
  const [isSubmitted, setIsSubmitted] = useState(false)
  const submit = () => {
    setIsSubmitted(true)
    fields.scrollToFirstError()
  }
  return (
    <FormContent fields={fields}>
      <TextField label="City" value="" errorText={isSubmitted ? 'Please fill this in' : null} onChange={() => {}} />
      <Button label="Save" onPress={submit} />
    </FormContent>
  )
}

test('tells users of screen readers which field is missing', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility')
  render(<AddressForm />)
  fireEvent.press(screen.getByText('Save'))
  await waitFor(() => expect(announce).toHaveBeenCalledWith('City: Please fill this in'))
})
