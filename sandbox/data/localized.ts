/** A text as the operator's servers send it. */
export interface Localized {
  readonly EN: string
  readonly TH: string
  readonly zh_HK: string
}

export function localized(EN: string, TH: string, zh_HK: string): Localized {
  return { EN, TH, zh_HK }
}
