/*
 * The server sends some prices in baht and others in satang (1/100 baht). The compiler rejects a `Satang` where a
 * `Baht` is expected, and vice versa. It accepts a plain number for both.
 */
export type Baht = number & { readonly unit?: 'baht' }
export type Satang = number & { readonly unit?: 'satang' }

export const inBaht = (amount: Satang): Baht => amount / 100
