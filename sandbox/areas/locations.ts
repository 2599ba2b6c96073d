import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { textIn } from '../data/localized'
import { countryNames, international, type Location, locationOfCountry, locations } from '../data/locations'
import { success } from '../replies'
import { change } from '../world/changes'
import { partOfWorld } from '../world/parts'

const whereabouts = partOfWorld(() => ({
  /** Key of the location that the caller's address is taken for. */
  location: locations[0].key as (typeof locations)[number]['key'],
}))

/** From where somebody is served, in which currency and languages. */
export const calls = new Hono()
  .get('/api/location', (c) => {
    const picked = locations.find(({ key }) => key === c.req.header('user-country'))
    return success(c, shownIn(c, picked ?? findLocation(({ key }) => key === whereabouts.location)))
  })
  .get('/api/location/all', (c) =>
    success(
      c,
      locations.map((location) => shownIn(c, location)),
    ),
  )
  .get('/api/location/countries', (c) => {
    const countries = Object.entries(countryNames).map(([code, name]) => {
      const { key, currency } = locationOfCountry(code) ?? {}
      return [code, { countryName: textIn(c.req.header('language'), name), locationKey: key, currency }]
    })
    return success(c, Object.fromEntries(countries))
  })
  .get('/api/location/country/:code', (c) => {
    const code = c.req.param('code').toUpperCase()
    const location = findLocation(({ country_codes }) => country_codes.includes(code))
    return success(c, shownIn(c, location))
  })

export const changes = {
  /** Where callers are taken to be who have not picked a region: "TH", "INTER" … */
  location: change(v.picklist(locations.map(({ key }) => key)), (key) => {
    whereabouts.location = key
  }),
}

function findLocation(isWanted: (location: Location) => boolean): Location {
  return locations.find(isWanted) ?? international
}

function shownIn(c: Context, { name, ...location }: Location) {
  return { ...location, location_name: textIn(c.req.header('language'), name) }
}
