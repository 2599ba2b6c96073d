import type { CareQuizAnswer } from '../../../api/care/quiz'

/**
 * Sorts the choices as in the user's previous answer. If this answer is missing or contains other choices, keeps the
 * order from the server.
 */
export function sortedChoiceIds(
  choices: readonly { readonly choiceId: number }[],
  answer: CareQuizAnswer | undefined,
): readonly number[] {
  const ids = choices.map(({ choiceId }) => choiceId)
  const previousOrder = answer?.choiceIds ?? []
  return previousOrder.length === ids.length && ids.every((id) => previousOrder.includes(id)) ? previousOrder : ids
}

export function moved(ids: readonly number[], from: number, to: number): readonly number[] {
  const others = ids.filter((_, index) => index !== from)
  return [...others.slice(0, to), ...ids.slice(from, from + 1), ...others.slice(to)]
}
