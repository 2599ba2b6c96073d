import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { getDatabase, setEngMode } from 'thai-address-universal'
import { namesInBangkok } from '../data/bangkok'

let addressFile: Promise<string> | undefined

export const calls = new Hono().get('/cdn/member/dist/json/address.json', compress(), async (c) => {
  addressFile ??= createAddressFile()
  return c.body(await addressFile, 200, { 'content-type': 'application/json' })
})

/** All places are in the same region, because `thai-address-universal` has no data about regions. */
const GEO_ID = 1

async function createAddressFile(): Promise<string> {
  // Load the places in English and in Thai. Both lists have the same order.
  await setEngMode(true)
  const english = getDatabase()
  await setEngMode(false)
  const provinces = new Places()
  const districts = new Places()
  const subDistricts = new Places()
  const zipcodes: object[] = []

  for (const [index, { province, district, sub_district, postal_code }] of getDatabase().entries()) {
    const inEnglish = (thai: string, name: string | undefined) =>
      (province === 'กรุงเทพมหานคร' && namesInBangkok[thai]) || name
    const PROVINCE_ID = provinces.idOf(province, (id) => ({
      PROVINCE_ID: id,
      GEO_ID,
      PROVINCE_CODE: String(id),
      PROVINCE_NAME: province,
      PROVINCE_NAME_EN: english[index]?.province,
    }))
    const DISTRICT_ID = districts.idOf(`${PROVINCE_ID} ${district}`, (id) => ({
      DISTRICT_ID: id,
      PROVINCE_ID,
      GEO_ID,
      DISTRICT_CODE: String(id),
      DISTRICT_NAME: district,
      DISTRICT_NAME_EN: inEnglish(district, english[index]?.district),
    }))
    const SUB_DISTRICT_ID = subDistricts.idOf(`${DISTRICT_ID} ${sub_district}`, (id) => ({
      SUB_DISTRICT_ID: id,
      DISTRICT_ID,
      PROVINCE_ID,
      GEO_ID,
      SUB_DISTRICT_CODE: String(id),
      SUB_DISTRICT_NAME: sub_district,
      SUB_DISTRICT_NAME_EN: inEnglish(sub_district, english[index]?.sub_district),
    }))
    zipcodes.push({
      SUB_DISTRICT_ID: String(SUB_DISTRICT_ID),
      DISTRICT_ID: String(DISTRICT_ID),
      PROVINCE_ID: String(PROVINCE_ID),
      ZIPCODE_ID: index + 1,
      SUB_DISTRICT_CODE: String(SUB_DISTRICT_ID),
      ZIPCODE: postal_code,
    })
  }
  const data = {
    provinces: provinces.all,
    districts: districts.all,
    subDistricts: subDistricts.all,
    zipcodes,
  }
  return JSON.stringify({ status: 'success', data, message: null, code: null })
}

class Places {
  readonly all: object[] = []
  private readonly idsByName = new Map<string, number>()

  idOf(name: string, describe: (id: number) => object): number {
    const existingId = this.idsByName.get(name)
    if (existingId) return existingId
    const id = this.all.length + 1
    this.idsByName.set(name, id)
    this.all.push(describe(id))
    return id
  }
}
