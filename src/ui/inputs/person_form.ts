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

type PersonInputs = Readonly<Record<PersonQuestion, Input<string | null>>> & {
  readonly ethnicity: readonly number[]
  readonly ethnicityText: Input<string | null>
}

export type PersonForm = PersonInputs & {
  readonly status: FormStatus
  readonly ethnicityData: EthnicityResponse | null
}

type PersonAnswers = Readonly<Record<PersonQuestion, string | null>> & { readonly ethnicity: readonly EthnicityData[] }

/** Sent when the user changes an answer. Handle this event with `inputsFromAnswers(answers)`. */
export class PersonChanged extends EventOf<{ readonly state: PersonForm }, { answers: Partial<PersonAnswers> }> {}

export const emptyPerson: PersonInputs = {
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

export function inputsFromAnswers({ ethnicity, ...texts }: Partial<PersonAnswers>): Partial<PersonInputs> {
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

export function personFromAccount(record: Account): PersonInputs {
  const { firstName, lastName, gender, birthDate, bloodGroup, height, weight, phone, ethnicity } = record
  const answers: PersonAnswers = {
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
  return { ...emptyPerson, ...inputsFromAnswers(answers) }
}

/** Returns the inputs that must be valid before the user can submit the form. */
export function inputsOf(person: PersonInputs, isBloodGroupAsked = true): readonly Input<string | null>[] {
  const { firstname, lastname, gender, birthdate, bloodGroup, height, weight, ethnicityText, phone } = person
  const inputs = [firstname, lastname, gender, birthdate, height, weight, ethnicityText, phone]
  return isBloodGroupAsked ? [...inputs, bloodGroup] : inputs
}

export function detailsOf(person: PersonInputs): Omit<ProfileDetails, 'biologicalSex'> {
  return {
    firstName: person.firstname.value,
    lastName: person.lastname.value,
    gender: person.gender.value,
    birthDate: parseBirthdate(person.birthdate.value ?? '') ?? null,
    bloodGroup: person.bloodGroup.value || null,
    height: parseNumber(person.height.value),
    weight: parseNumber(person.weight.value),
    phone: person.phone.value,
  }
}

export function parseNumber(text: string | null): number | null {
  const number = Number(text || Number.NaN)
  return Number.isFinite(number) ? number : null
}
