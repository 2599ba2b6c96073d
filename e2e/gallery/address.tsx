import { View } from 'react-native'
import { TextField } from '../../src/ui/text_field'

export const Field = () => (
  <View style={{ padding: 16 }}>
    <TextField label="Name" value="" onChange={() => {}} />
  </View>
)
