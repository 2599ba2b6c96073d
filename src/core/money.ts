/*
 * The servers write some prices in baht, others in hundredths of them. The compiler refuses one where the other is
 * meant; a plain number may be either.
 */
export type Baht = number & { readonly unit?: 'baht' }
export type Satang = number & { readonly unit?: 'satang' }

export const inBaht = (amount: Satang): Baht => amount / 100
