import { Hono } from 'hono'
import { countries, locations } from '../data/locations'
import { type Area, Refusal, success } from '../replies'

export const locationArea: Area = (world) =>
  new Hono()
    .get('/api/location', (c) =>
      success(
        c,
        withFlagUrl(
          c.req.url,
          find(({ key }) => key === world.location),
        ),
      ),
    )
    .get('/api/location/all', (c) =>
      success(
        c,
        locations.map((location) => withFlagUrl(c.req.url, location)),
      ),
    )
    .get('/api/location/countries', (c) => success(c, countries))
    .get('/api/location/country/:code', (c) => {
      const code = c.req.param('code').toUpperCase()
      return success(
        c,
        withFlagUrl(
          c.req.url,
          find(({ country_codes }) => country_codes.includes(code)),
        ),
      )
    })

function find(isWanted: (location: (typeof locations)[number]) => boolean) {
  const location = locations.find(isWanted) ?? locations.find(({ key }) => key === 'INTER')
  if (!location) throw new Refusal('LOCATION_NOT_FOUND', 'We do not serve this country yet.')
  return location
}

function withFlagUrl(requestUrl: string, location: (typeof locations)[number]) {
  return { ...location, flag: new URL(location.flag, requestUrl).href }
}
