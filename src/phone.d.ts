/*
 * Functions that exist on phones, but neither in ES2022 nor in the types of React Native. Before you add one, make sure
 * that it works on a phone.
 */

declare function atob(data: string): string
declare function btoa(data: string): string

declare class TextEncoder {
  encode(text: string): Uint8Array<ArrayBuffer>
}

/** Replaces the type of React Native, which lacks `canParse`. For this, `tsconfig.json` must list this file first. */
declare var URL: {
  new (url: string | URL, base?: string | URL): URL
  canParse(url: string | URL, base?: string | URL): boolean
}

interface Node {
  compareDocumentPosition(other: Node): number
}

interface PhoneArray<Item> {
  findLast<Match extends Item>(isMatch: (item: Item, index: number) => item is Match): Match | undefined
  findLast(isMatch: (item: Item, index: number) => unknown): Item | undefined
  findLastIndex(isMatch: (item: Item, index: number) => unknown): number
  toReversed(): Item[]
  with(index: number, item: Item): Item[]
}
interface Array<T> extends PhoneArray<T> {}
interface ReadonlyArray<T> extends PhoneArray<T> {}
