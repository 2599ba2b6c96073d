import { View } from 'react-native'
import { account } from '../../src/api/accounts/account'
import { readBody } from '../../src/api/reply'
import { Bloc } from '../../src/core/bloc'
import { useBloc } from '../../src/ui/bloc_hooks'
import { EmailWidget } from '../../src/ui/forms/person_fields'
import { PersonFormFields } from '../../src/ui/forms/person_form_fields'
import { Email } from '../../src/ui/inputs/inputs'
import {
  emptyPerson,
  inputsFromAnswers,
  PersonChanged,
  type PersonForm,
  personFromAccount,
} from '../../src/ui/inputs/person_form'
import { space } from '../../src/ui/theme'

const ethnicity = ['Thai', 'Chinese', 'Malay', 'Indian', 'Japanese', 'Korean'].map((name, index) => ({
  id: index + 1,
  name,
}))

class ExampleBloc extends Bloc<PersonForm> {
  constructor(state: Partial<PersonForm> = {}) {
    super({ ...emptyPerson, status: 'pure', ethnicityData: { ethnicity, min: 1, max: 2 }, ...state })
    this.on(PersonChanged, ({ answers }, emit) => emit(inputsFromAnswers(answers)))
  }
}

function Example({ state }: { readonly state?: Partial<PersonForm> }) {
  const bloc = useBloc(() => new ExampleBloc(state))
  return (
    <View style={{ padding: space.l, gap: space.m }}>
      <PersonFormFields bloc={bloc} testIDOf={(field) => `example_${field}Input`} />
    </View>
  )
}

export const Empty = () => <Example />
export const Incomplete = () => <Example state={{ status: 'invalid' }} />

const mali = readBody(account)({
  firstName: 'Phornthip Alexandra',
  lastName: 'Sirivadhanabhakdi-Montgomery',
  gender: 'female',
  birthDate: '1958-09-21',
  height: 155.5,
  weight: 58,
  ethnicity: [ethnicity[0], ethnicity[4]],
  phone: '0812345678',
})
export const Prefilled = () => <Example state={personFromAccount(mali)} />

export const FixedEmail = () => (
  <View style={{ padding: space.l }}>
    <EmailWidget
      input={Email.dirty('member@velmor.example')}
      status="pure"
      onChanged={() => {}}
      icon="lock"
      isDisabled
    />
  </View>
)
