import { Hono } from 'hono'
import { countries, locations } from '../data/locations'
import { type Area, success } from '../replies'

/** From where somebody is served, in which currency and languages. */
export const locationArea: Area = (world) =>
  new Hono()
    .get('/api/location', (c) =>
      success(
        c,
        findLocation(({ key }) => key === world.location),
      ),
    )
    .get('/api/location/all', (c) => success(c, locations))
    .get('/api/location/countries', (c) => success(c, countries))
    .get('/api/location/country/:code', (c) => {
      const code = c.req.param('code').toUpperCase()
      return success(
        c,
        findLocation(({ country_codes }) => country_codes.includes(code)),
      )
    })

/** Countries without a location of their own belong to the international one. */
function findLocation(isWanted: (location: (typeof locations)[number]) => boolean) {
  return locations.find(isWanted) ?? locations.find(({ key }) => key === 'INTER')
}
