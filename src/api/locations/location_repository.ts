import { DioVelmorClient } from '../client'
import { fromKey, type Infer, int, listOf, mapOf, model, orNull, required, serverMoment, text } from '../fields'
import { path } from '../path'
import { eachIfReadable } from '../readable_fields'
import { type Reply, readReply } from '../reply'

/** A region. `key` is a country code, or "INTER" for the rest of the world. */
export const locationData = model({
  key: text,
  locationName: fromKey('location_name', text),
  currency: text,
  countryCodes: fromKey('country_codes', required(listOf(text))),
  flag: text,
  languages: required(listOf(model({ name: text, slug: text, locale: text }))),
  ...eachIfReadable({
    id: int,
    locationShortName: fromKey('location_short_name', text),
    createdAt: fromKey('created_at', serverMoment),
    updatedAt: fromKey('updated_at', serverMoment),
    sequence: int,
  }),
})
export type LocationData = Infer<typeof locationData>

/** A country to which the shop delivers. `locationKey` is the region of the country. */
export const countryData = model({ countryName: text, locationKey: text, currency: text })
export type CountryData = Infer<typeof countryData>

export class LocationRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** Returns the user's region, as detected by the server. */
  getLocation(): Promise<Reply<LocationData | null>> {
    return this.client.get('location').then(readReply(locationData))
  }

  getAllLocations(): Promise<Reply<readonly LocationData[]>> {
    return this.client.get('location/all').then(readReply(required(listOf(locationData))))
  }

  /** The keys of the map are country codes. */
  getCountries(): Promise<Reply<ReadonlyMap<string, CountryData> | null>> {
    return this.client.get('location/countries').then(readReply(orNull(mapOf(countryData))))
  }

  async getLocationByCountryCode(countryCode: string): Promise<Reply<LocationData | null>> {
    return this.client.get(path`location/country/${countryCode.toLowerCase()}`).then(readReply(locationData))
  }
}
