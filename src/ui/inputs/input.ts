import type appTexts from '../../../assets/translations/en/app.json'

/** Value of a form field, with the result of its validation. */
export interface Input<Value extends string | null = string> {
  readonly value: Value
  /** True until the user edits the field, or the app fills it with saved data. */
  readonly isPure: boolean
  /**
   * Translation key of the error, or null if the value is valid. A required field has an error even before the first
   * edit. Use `errorToShow` to display errors only after an edit.
   */
  readonly error: ValidationError | null
}
type Messages = typeof appTexts.validation
export type ValidationError =
  | `validation.${Exclude<keyof Messages, 'creditCard' | 'kitValidation'>}`
  | `validation.creditCard.${keyof Messages['creditCard']}`
  | `validation.kitValidation.${keyof Messages['kitValidation']}`

export type FormStatus = InputsStatus | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
type InputsStatus = 'pure' | 'valid' | 'invalid'

export function statusOf(...inputs: readonly Input<string | null>[]): InputsStatus {
  if (inputs.every(({ isPure }) => isPure)) return 'pure'
  return inputs.every(({ error }) => error === null) ? 'valid' : 'invalid'
}

/**
 * Returns the error to show below a field. Without `status`, the field shows no error until the user edits it. If you
 * pass the status of the form, all fields show their errors as soon as this status is no longer 'pure'.
 */
export function errorToShow(
  { isPure, error }: Input<string | null>,
  status: FormStatus = isPure ? 'pure' : 'invalid',
): ValidationError | null {
  return status === 'pure' ? null : error
}

export type Rule = (value: string | null) => ValidationError | null

/**
 * Declares a type of input, such as `Email`. `Email.pure` is the empty input before the first edit, and
 * `Email.dirty(value)` creates an input with a typed or saved value. The error comes from the first broken rule.
 */
export function input(...rules: readonly Rule[]) {
  const errorOf = (value: string | null) => {
    for (const rule of rules) {
      const error = rule(value)
      if (error) return error
    }
    return null
  }
  const pure: Input = { value: '', isPure: true, error: errorOf('') }
  return {
    pure,
    dirty: <Value extends string | null>(value: Value): Input<Value> => ({
      value,
      isPure: false,
      error: errorOf(value),
    }),
  }
}
