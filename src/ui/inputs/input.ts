import type appTexts from '../../../assets/translations/en/app.json'

export interface Input<Value extends string | null = string> {
  readonly value: Value
  /** False after the user or the app has filled in the field. */
  readonly isPure: boolean
  /** Null if the value is valid. Use `errorToShow` to display errors. */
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
 * Returns the error that the field should show, or null if it should show none.
 *
 * @param status Status of the form. If set, the error stays hidden while the status is 'pure'. If omitted, the error
 * stays hidden until the user has changed this field.
 */
export function errorToShow(
  { isPure, error }: Input<string | null>,
  status: FormStatus = isPure ? 'pure' : 'invalid',
): ValidationError | null {
  return status === 'pure' ? null : error
}

export type Rule = (value: string | null) => ValidationError | null

/** Declares a type of input, such as `Email`. `Email.pure` is empty. `Email.dirty(value)` contains a value. */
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
