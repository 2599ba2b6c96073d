import type { Account, EthnicityData, EthnicityResponse } from '../../api/accounts/account'
import type { ProfileDetails } from '../../api/accounts/account_repository'
import { EventOf } from '../../core/bloc'
import { birthdateText, parseBirthdate } from '../../core/server_date'
import type { FormStatus, Input } from './input'
import { Birthdate, BloodGroup, Ethnicity, Firstname, Gender, Height, Lastname, Phone, Weight } from './inputs'

const questions = {
  firstname: Firstname,
  lastname: Lastname,
  gender: Gender,
  birthdate: Birthdate,
  bloodGroup: BloodGroup,
  height: Height,
  weight: Weight,
  phone: Phone,
}
export type PersonQuestion = keyof typeof questions

/** What a form knows of the person whose profile it keeps or makes. */
type Person = Readonly<Record<PersonQuestion, Input<string | null>>> & {
  /** Ids of the choices, in the order in which they were made. */
  readonly ethnicity: readonly number[]
  readonly ethnicityText: Input<string | null>
}

export type PersonForm = Person & {
  readonly status: FormStatus
  /** What there is to choose from. */
  readonly ethnicityData: EthnicityResponse | null
}

/** What was typed or chosen, or what the servers know. */
type Answers = Readonly<Record<PersonQuestion, string | null>> & { readonly ethnicity: readonly EthnicityData[] }

/**
 * One field or several have a new answer. A form about a person takes it over in one line:
 * `this.on(PersonChanged, ({ answers }, emit) => emit(answered(answers)))`
 */
export class PersonChanged extends EventOf<{ readonly state: PersonForm }, { answers: Partial<Answers> }> {}

/** The form before anybody has touched it. */
export const nobody: Person = {
  firstname: Firstname.pure,
  lastname: Lastname.pure,
  gender: Gender.pure,
  birthdate: Birthdate.pure,
  bloodGroup: BloodGroup.pure,
  height: Height.pure,
  weight: Weight.pure,
  phone: Phone.pure,
  ethnicity: [],
  ethnicityText: Ethnicity.pure,
}

export function answered({ ethnicity, ...texts }: Partial<Answers>): Partial<Person> {
  const inputs = Object.entries(texts).map(([question, text]) => [
    question,
    questions[question as PersonQuestion].dirty(text),
  ])
  return {
    ...Object.fromEntries(inputs),
    ...(ethnicity && {
      ethnicity: ethnicity.flatMap(({ id }) => id ?? []),
      ethnicityText: Ethnicity.dirty(ethnicity.map(({ name }) => name).join(', ')),
    }),
  }
}

/** The form as the servers know the person. What they don't know is left to fill in. */
export function personOf(record: Account): Person {
  const { firstName, lastName, gender, birthDate, bloodGroup, height, weight, phone, ethnicity } = record
  const answers: Answers = {
    firstname: firstName ?? '',
    lastname: lastName ?? '',
    gender: gender ?? '',
    birthdate: birthDate ? birthdateText(birthDate) : '',
    bloodGroup,
    height: height === null ? '' : String(height),
    weight: weight === null ? '' : String(weight),
    phone: phone ?? '',
    ethnicity,
  }
  return { ...nobody, ...answered(answers) }
}

/** All that must be right before the form is sent: `statusOf(...inputsOf(this.state))`. */
export function inputsOf(person: Person, isBloodGroupAsked = true): readonly Input<string | null>[] {
  const { firstname, lastname, gender, birthdate, bloodGroup, height, weight, ethnicityText, phone } = person
  const others = [firstname, lastname, gender, birthdate, height, weight, ethnicityText, phone]
  return isBloodGroupAsked ? [...others, bloodGroup] : others
}

/** The answers as the servers take them. */
export function detailsOf(person: Person): Omit<ProfileDetails, 'biologicalSex'> {
  return {
    firstName: person.firstname.value,
    lastName: person.lastname.value,
    gender: person.gender.value,
    birthDate: parseBirthdate(person.birthdate.value ?? '') ?? null,
    bloodGroup: person.bloodGroup.value || null,
    height: numberIn(person.height.value),
    weight: numberIn(person.weight.value),
    phone: person.phone.value,
  }
}

export function numberIn(text: string | null): number | null {
  const number = Number(text || Number.NaN)
  return Number.isFinite(number) ? number : null
}
