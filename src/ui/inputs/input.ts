import type appTexts from '../../../assets/translations/en/app.json'

/** What a form knows about one of its fields. */
export interface Input<Value extends string | null = string> {
  readonly value: Value
  /** Nobody has touched the field yet. */
  readonly isPure: boolean
  /** The key of the text that says what is wrong; null for a good value. An untouched field has one too. */
  readonly error: ValidationError | null
}
type Messages = typeof appTexts.validation
export type ValidationError =
  | `validation.${Exclude<keyof Messages, 'creditCard' | 'kitValidation'>}`
  | `validation.creditCard.${keyof Messages['creditCard']}`
  | `validation.kitValidation.${keyof Messages['kitValidation']}`

/** How far a form is: what its fields say, then what becomes of it once it is sent. */
export type FormStatus = InputsStatus | 'submissionInProgress' | 'submissionSuccess' | 'submissionFailure'
type InputsStatus = 'pure' | 'valid' | 'invalid'

/** A form in which one field was touched is invalid until all of them are good. */
export function statusOf(...inputs: readonly Input<string | null>[]): InputsStatus {
  if (inputs.every(({ isPure }) => isPure)) return 'pure'
  return inputs.every(({ error }) => error === null) ? 'valid' : 'invalid'
}

/** What a field says is wrong. An untouched one says nothing, unless its form was checked. */
export function errorToShow(
  { isPure, error }: Input<string | null>,
  status: FormStatus = isPure ? 'pure' : 'invalid',
): ValidationError | null {
  return status === 'pure' ? null : error
}

export type Rule = (value: string | null) => ValidationError | null

/**
 * Declares a kind of field: `pure` before anybody typed, `dirty` with what was typed or loaded. The first rule that
 * is broken gives the error.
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
