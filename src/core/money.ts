// The server sends some prices in baht and some in satang (1/100 baht). These types prevent mistakes.
export type Baht = number & { readonly unit?: 'baht' }
export type Satang = number & { readonly unit?: 'satang' }

export const inBaht = (amount: Satang): Baht => amount / 100

/** For prices that the server sends without a currency. */
export const DEFAULT_CURRENCY = 'THB'
