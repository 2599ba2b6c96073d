import type appTexts from '../../../assets/translations/en/app.json'

/** Value of a form field, with the result of its validation. */
export interface Input<Value extends string | null = string> {
  readonly value: Value
  /** True until the user or loaded data sets the value. */
  readonly isPure: boolean
  /** Translation key, or null if the value is valid. Also set for pure inputs, so show it with `errorToShow`. */
  readonly error: ValidationError | null
}
type Messages = typeof appTexts.validation
export type ValidationError =
  | `validation.${Exclude<keyof Messages, 'creditCard' | 'kitValidation'>}`
  | `validation.creditCard.${keyof Messages['creditCard']}`
  | `validation.kitValidation.${keyof Messages['kitValidation']}`

export type FormStatus = InputsStatus | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
type InputsStatus = 'pure' | 'valid' | 'invalid'

/** Returns 'pure' until a field changes. After that, the form is valid only if all of its fields are. */
export function statusOf(...inputs: readonly Input<string | null>[]): InputsStatus {
  if (inputs.every(({ isPure }) => isPure)) return 'pure'
  return inputs.every(({ error }) => error === null) ? 'valid' : 'invalid'
}

/**
 * Returns the error to show below a field. Without `status`, the error appears after the field was edited. If `status`
 * is the status of the form, all fields show their errors as soon as the form is no longer 'pure'.
 */
export function errorToShow(
  { isPure, error }: Input<string | null>,
  status: FormStatus = isPure ? 'pure' : 'invalid',
): ValidationError | null {
  return status === 'pure' ? null : error
}

export type Rule = (value: string | null) => ValidationError | null

/**
 * Declares a type of input. `pure` is the untouched, empty input, and `dirty` creates an input with a typed or loaded
 * value. The first broken rule determines the error.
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
