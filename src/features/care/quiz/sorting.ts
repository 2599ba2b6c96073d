import type { CareQuizAnswer } from '../../../api/care/quiz'

/** Returns the order of the previous answer or, if the choices have changed since then, the order from the server. */
export function sortedChoiceIds(
  choices: readonly { readonly choiceId: number }[],
  answer: CareQuizAnswer | undefined,
): readonly number[] {
  const ids = choices.map(({ choiceId }) => choiceId)
  const given = answer?.choiceIds ?? []
  return given.length === ids.length && ids.every((id) => given.includes(id)) ? given : ids
}

export function moved(ids: readonly number[], from: number, to: number): readonly number[] {
  const others = ids.filter((_, place) => place !== from)
  return [...others.slice(0, to), ...ids.slice(from, from + 1), ...others.slice(to)]
}
