import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { textIn } from '../data/localized'
import { countryNames, international, type Location, locationOfCountry, locations } from '../data/locations'
import { requestLanguage, success } from '../replies'
import { change } from '../world/changes'
import { resettableState } from '../world/resettable_state'

const state = resettableState(() => ({
  location: locations[0].key as (typeof locations)[number]['key'],
}))

export const calls = new Hono()
  .get('/api/location', (c) => {
    const selected = locations.find(({ key }) => key === c.req.header('user-country'))
    return success(c, locationRecord(c, selected ?? findLocation(({ key }) => key === state.location)))
  })
  .get('/api/location/all', (c) =>
    success(
      c,
      locations.map((location) => locationRecord(c, location)),
    ),
  )
  .get('/api/location/countries', (c) => {
    const countries = Object.entries(countryNames).map(([code, name]) => {
      const { key, currency } = locationOfCountry(code) ?? {}
      return [code, { countryName: textIn(requestLanguage(c), name), locationKey: key, currency }]
    })
    return success(c, Object.fromEntries(countries))
  })
  .get('/api/location/country/:code', (c) => {
    const code = c.req.param('code').toUpperCase()
    const location = findLocation(({ country_codes }) => country_codes.includes(code))
    return success(c, locationRecord(c, location))
  })

export const changes = {
  /** Default region, such as "TH". */
  location: change(v.picklist(locations.map(({ key }) => key)), (key) => {
    state.location = key
  }),
}

function findLocation(matches: (location: Location) => boolean): Location {
  return locations.find(matches) ?? international
}

function locationRecord(c: Context, { name, ...location }: Location) {
  return { ...location, location_name: textIn(requestLanguage(c), name) }
}
