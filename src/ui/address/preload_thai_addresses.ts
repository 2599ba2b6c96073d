import { useEffect } from 'react'
import { preloadThaiAddresses } from '../../api/locations/shipping_address_repository'

/** Call this on the page before an address form, so that the form can offer the places without a delay. */
export function usePreloadedThaiAddresses(isNeeded = true): void {
  useEffect(() => {
    if (isNeeded) preloadThaiAddresses()
  }, [isNeeded])
}
