import type { ExpoConfig } from 'expo/config'

/*
 * What a build is: a flavour (VELMOR_APP=dna|care) in an environment (VELMOR_ENVIRONMENT=STAGING|PRODUCTION).
 * Keys are never part of the source: they come from the variables of the machine that builds.
 */

const flavours = {
  dna: { name: 'Velmor', slug: 'velmor', scheme: 'velmordna', id: 'com.velmor.dna' },
  care: { name: 'Velmor Care', slug: 'velmor-care', scheme: 'velmorcare', id: 'com.velmor.care' },
}

const environments = {
  PRODUCTION: {
    BASE_URL: 'https://member.velmor.example',
    BASE_CARE_URL: 'https://care.velmor.example',
    VELMOR_SHOP_WWW_URL: 'https://www.velmor.example',
    STATUS_PAGE_URL: 'https://status.velmor.example/',
    CDN_URL: 'https://cdn.velmor.example',
    CARD_VAULT_URL: 'https://vault.payments.example',
    ANALYTICS_ENABLED: true,
  },
  STAGING: {
    BASE_URL: 'https://member.test.velmor.example',
    BASE_CARE_URL: 'https://care.test.velmor.example',
    VELMOR_SHOP_WWW_URL: 'https://www.test.velmor.example',
    STATUS_PAGE_URL: 'https://status.test.velmor.example/',
    CDN_URL: 'https://cdn.test.velmor.example',
    CARD_VAULT_URL: 'https://vault.payments.example',
    ANALYTICS_ENABLED: false,
  },
}

const APP_NAME = oneOf(flavours, 'VELMOR_APP')
const environment = oneOf(environments, 'VELMOR_ENVIRONMENT')
const flavour = flavours[APP_NAME]
const hosts = environments[environment]

const config: ExpoConfig = {
  name: environment === 'PRODUCTION' ? flavour.name : `${flavour.name} (test)`,
  slug: flavour.slug,
  scheme: flavour.scheme,
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  platforms: ['android', 'ios', 'web'],
  web: { output: 'single', bundler: 'metro' },
  extra: {
    build: {
      environment,
      APP_NAME,
      ...hosts,
      BASE_API_URL: `${hosts.BASE_URL}/api/`,
      LINE_URL: 'https://line.me/R/ti/p/@velmor',
      OMISE_PUBLIC_KEY: fromBuildMachine('OMISE_PUBLIC_KEY'),
      LOG_GROUP_NAME_ERROR: `/app/velmor${APP_NAME}/${environment.toLowerCase()}/error`,
    },
  },
}

export default config

function oneOf<Choices extends object>(choices: Choices, variable: string): keyof Choices {
  const chosen = fromBuildMachine(variable)
  if (chosen in choices) return chosen as keyof Choices
  throw new Error(`${variable} is "${chosen}", but must be one of ${Object.keys(choices).join(', ')}`)
}

function fromBuildMachine(variable: string): string {
  const value = process.env[variable]
  if (!value) throw new Error(`Set ${variable} for this build (CONTRIBUTING.md lists all variables)`)
  return value
}
