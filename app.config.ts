import { resolve } from 'node:path'
import type { ExpoConfig } from 'expo/config'
import { withAppDelegate, withGradleProperties, withMainActivity } from 'expo/config-plugins'
import linkTopics from './src/app/link_topics.json'

/*
 * Settings of Expo and of the native projects. Never write a key into this file. The build reads all keys from
 * environment variables, which docs/release_builds.md lists.
 */

const flavors = {
  dna: {
    name: 'Velmor',
    slug: 'velmor',
    scheme: 'velmordna',
    id: 'com.velmor.dna',
    iconBackground: '#0B6E69',
    logo: './assets/images/full-logo-color.png',
  },
  care: {
    name: 'Velmor Care',
    slug: 'velmor-care',
    scheme: 'velmorcare',
    id: 'com.velmor.care',
    iconBackground: '#FF7A59',
    logo: './assets/images/care-logo.png',
  },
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

const APP_NAME = readChoice('VELMOR_APP', flavors)
const environment = readChoice('VELMOR_ENVIRONMENT', environments)
const buildNumber = readVariable('VELMOR_BUILD_NUMBER')
const flavor = flavors[APP_NAME]
const hosts = environments[environment]
/** Build settings that connect the app to the local sandbox. `scripts/dev.mjs` sets them. */
const sandboxSettings = environment === 'STAGING' && process.env.VELMOR_BUILD && JSON.parse(process.env.VELMOR_BUILD)
const knownTopics = Object.entries(linkTopics).flatMap(([topic, apps]) => (apps.includes(APP_NAME) ? topic : []))
const ownTopics = ['redirect', ...knownTopics]
/** The company's websites, and the topics of the links that open the app. All other pages open in the browser. */
const linkedSites =
  APP_NAME === 'dna'
    ? [{ host: new URL(hosts.BASE_URL).host, topics: ownTopics }]
    : [
        { host: new URL(hosts.BASE_CARE_URL).host, topics: ownTopics },
        { host: new URL(hosts.BASE_URL).host, topics: ['verify-account', 'reset-password'] },
      ]

// iOS shows the following texts when it asks the user for a permission.
const trackingReason = {
  en: 'It helps us show you offers that suit you, and see which of our ads work.',
  th: 'ช่วยให้เราแนะนำข้อเสนอที่เหมาะกับคุณ และรู้ว่าโฆษณาใดของเราได้ผล',
  'zh-HK': '讓我們為你推介合適的優惠，並了解哪些廣告有效。',
}

const cameraReason = {
  en: 'It reads the code on your kit and on coupons, and photographs menus and what else you want to add.',
  th: 'ใช้อ่านโค้ดบนชุดตรวจและคูปอง ถ่ายเมนูอาหาร และรูปที่คุณต้องการเพิ่ม',
  'zh-HK': '用於讀取檢測套裝及優惠券上的條碼，以及拍攝餐牌和你加入的相片。',
}

const photosReason = {
  en: 'So that you can choose a photo, for your profile for example.',
  th: 'เพื่อให้คุณเลือกรูปได้ เช่น รูปโปรไฟล์',
  'zh-HK': '讓你選擇相片，例如用作個人檔案照片。',
}

/** Data that the app sends to the company's servers, in Apple's terms. Libraries declare their own data. */
const collectedData = [
  'Name',
  'EmailAddress',
  'PhoneNumber',
  'PhysicalAddress',
  'PaymentInfo',
  'PurchaseHistory',
  'Health',
  'SensitiveInfo', // DNA and ethnicities
  'PhotosorVideos',
  'OtherUserContent', // comments
  'UserID',
  'DeviceID',
  'ProductInteraction',
  'OtherDiagnosticData',
  'OtherDataTypes', // date of birth and gender
]

const fonts = {
  questrial: './node_modules/@expo-google-fonts/questrial/400Regular/Questrial_400Regular.ttf',
  prompt: './node_modules/@expo-google-fonts/prompt/400Regular/Prompt_400Regular.ttf',
  promptSemiBold: './node_modules/@expo-google-fonts/prompt/600SemiBold/Prompt_600SemiBold.ttf',
}

const config: ExpoConfig = {
  name: environment === 'PRODUCTION' ? flavor.name : `${flavor.name} (test)`,
  slug: flavor.slug,
  scheme: flavor.scheme,
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  backgroundColor: '#FFFFFF',
  icon: `./assets/brand/icon_${APP_NAME}.png`,
  platforms: ['android', 'ios', 'web'],
  web: { output: 'single', bundler: 'metro', favicon: `./assets/brand/icon_${APP_NAME}.png` },
  locales: Object.fromEntries(
    (['en', 'th', 'zh-HK'] as const).map((language) => [
      language,
      {
        ios: {
          NSUserTrackingUsageDescription: trackingReason[language],
          NSCameraUsageDescription: cameraReason[language],
          NSPhotoLibraryUsageDescription: photosReason[language],
        },
      },
    ]),
  ),
  android: {
    package: flavor.id,
    versionCode: Number(buildNumber),
    permissions: ['android.permission.POST_NOTIFICATIONS'],
    googleServicesFile: readVariable('GOOGLE_SERVICES_JSON'),
    // Android backups would copy the user's session to other phones.
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: `./assets/brand/foreground_${APP_NAME}.png`,
      backgroundColor: flavor.iconBackground,
    },
    // The app doesn't need these permissions, but some packages request them. Don't block WRITE_EXTERNAL_STORAGE,
    // because the camera needs it on Android 9.
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.READ_PHONE_STATE',
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.USE_BIOMETRIC',
      'android.permission.USE_FINGERPRINT',
      'android.permission.ACCESS_ADSERVICES_AD_ID',
      'android.permission.ACCESS_ADSERVICES_ATTRIBUTION',
      'android.permission.ACCESS_ADSERVICES_CUSTOM_AUDIENCE',
      'android.permission.ACCESS_ADSERVICES_TOPICS',
      'com.google.android.gms.permission.AD_ID',
    ],
    intentFilters: linkedSites.map(({ host, topics }) => ({
      action: 'VIEW',
      autoVerify: true,
      category: ['BROWSABLE', 'DEFAULT'],
      data: topics.flatMap(pathPatterns).map((pathPattern) => ({ scheme: 'https', host, pathPattern })),
    })),
  },
  ios: {
    bundleIdentifier: flavor.id,
    buildNumber,
    appleTeamId: process.env.APPLE_TEAM_ID,
    googleServicesFile: readVariable('GOOGLE_SERVICE_INFO_PLIST'),
    // `webcredentials` lets the password manager use the same passwords for the app and the website.
    associatedDomains: linkedSites.flatMap(({ host }) => [`applinks:${host}`, `webcredentials:${host}`]),
    config: { usesNonExemptEncryption: false },
    entitlements: { 'aps-environment': 'production' },
    privacyManifests: {
      NSPrivacyCollectedDataTypes: collectedData.map((type) => ({
        NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
        NSPrivacyCollectedDataTypeLinked: true,
        NSPrivacyCollectedDataTypeTracking: false,
        NSPrivacyCollectedDataTypePurposes: [
          `NSPrivacyCollectedDataTypePurpose${type === 'ProductInteraction' ? 'Analytics' : 'AppFunctionality'}`,
        ],
      })),
    },
    infoPlist: { CFBundleAllowMixedLocalizations: true, UIBackgroundModes: ['remote-notification'] },
  },
  plugins: [
    [
      'expo-build-properties',
      {
        ios: { useFrameworks: 'static', forceStaticLinking: ['RNFBApp'] },
        android: {
          // Allows the app to find the phone app and the email app.
          manifestQueries: {
            intent: ['tel', 'mailto'].map((scheme) => ({ action: 'VIEW', data: { scheme } })),
          },
        },
      },
    ],
    // The Swift Package Manager (SPM) can't install Firebase, because `useFrameworks` is 'static'.
    ['@react-native-firebase/app', { ios: { disableSPM: true } }],
    ['@react-native-firebase/analytics', { ios: { withoutAdIdSupport: true } }],
    '@react-native-firebase/crashlytics',
    [
      'react-native-fbsdk-next',
      {
        appID: readVariable('FACEBOOK_APP_ID'),
        clientToken: readVariable('FACEBOOK_CLIENT_TOKEN'),
        displayName: flavor.name,
        scheme: `fb${readVariable('FACEBOOK_APP_ID')}`,
        isAutoInitEnabled: true,
        autoLogAppEventsEnabled: hosts.ANALYTICS_ENABLED,
        advertiserIDCollectionEnabled: false,
        iosUserTrackingPermission: trackingReason.en,
      },
    ],
    ['expo-tracking-transparency', { userTrackingPermission: trackingReason.en }],
    ['expo-secure-store', { faceIDPermission: false, configureAndroidBackup: false }],
    // `SplashPage` replaces this splash screen. Both must show the logo in the same size.
    ['expo-splash-screen', { image: flavor.logo, imageWidth: 180, backgroundColor: '#FFFFFF' }],
    ['expo-localization', { supportedLocales: ['en', 'th', 'zh-HK'] }],
    ['expo-notifications', { icon: './assets/brand/notification.png', color: '#0A827A' }],
    // Must be after 'expo-notifications', from which it takes the icon and the color. Otherwise Gradle fails, because
    // two packages set the color.
    '@react-native-firebase/messaging',
    'expo-screen-orientation',
    [
      'expo-image-picker',
      { cameraPermission: cameraReason.en, photosPermission: photosReason.en, microphonePermission: false },
    ],
    ['expo-camera', { cameraPermission: cameraReason.en, microphonePermission: false, recordAudioAndroid: false }],
    [
      'expo-font',
      {
        android: {
          fonts: [
            { fontFamily: 'Questrial', fontDefinitions: [{ path: fonts.questrial, weight: 400 }] },
            {
              fontFamily: 'Prompt',
              fontDefinitions: [
                { path: fonts.prompt, weight: 400 },
                { path: fonts.promptSemiBold, weight: 600 },
              ],
            },
          ],
        },
        ios: { fonts: Object.values(fonts) },
      },
    ],
    'expo-sqlite',
  ],
  extra: {
    build: sandboxSettings || {
      environment,
      APP_NAME,
      ...hosts,
      BASE_API_URL: `${hosts.BASE_URL}/api/`,
      INDONESIA_STORE_URL: `${hosts.VELMOR_SHOP_WWW_URL}/shop/`,
      LINE_URL: 'https://line.me/R/ti/p/@velmor',
      SUPPORT_PHONE: '+6620000000',
      SOCIAL_PAGE_URL: 'https://www.facebook.com/velmor',
      SOCIAL_APP_URL: 'fb://page/velmor',
      // This YouTube site sets no cookies before the user plays a video.
      VIDEO_URL: 'https://www.youtube-nocookie.com',
      VIDEO_PICTURES_URL: 'https://i.ytimg.com/vi',
      DOCUMENT_URL: 'https://document.invalid/',
      EDGE_TO_EDGE_CATEGORIES: ['Velmor DNA', 'Velmor Care'],
      APP_STORE_URL: `https://apps.apple.com/app/id${readVariable('APP_STORE_ID')}`,
      PLAY_STORE_URL: `https://play.google.com/store/apps/details?id=${flavors.dna.id}`,
      CARE_APP_STORE_URL: `https://apps.apple.com/app/id${readVariable('CARE_APP_STORE_ID')}`,
      CARE_PLAY_STORE_URL: `https://play.google.com/store/apps/details?id=${flavors.care.id}`,
      ZOOM_URL: 'https://zoom.us/download',
      OMISE_PUBLIC_KEY: readVariable('OMISE_PUBLIC_KEY'),
      LOG_GROUP_NAME_ERROR: `/app/velmor${APP_NAME}/${environment.toLowerCase()}/error`,
    },
  },
}

const configWithSigning = withGradleProperties(config, (properties) => {
  const signing = {
    'store.file': resolve(readVariable('ANDROID_KEYSTORE')),
    'store.password': readVariable('ANDROID_KEYSTORE_PASSWORD'),
    'key.alias': readVariable('ANDROID_KEY_ALIAS'),
    'key.password': readVariable('ANDROID_KEY_PASSWORD'),
  }
  for (const [name, value] of Object.entries(signing)) {
    const key = `android.injected.signing.${name}`
    // In this file, a backslash is an escape character.
    properties.modResults.push({ type: 'property', key, value: value.replaceAll('\\', '\\\\') })
  }
  return properties
})

const configWithAndroidCode = withMainActivity(configWithSigning, (activity) => {
  const { modResults } = activity
  // After ending the app, Android starts it again with the old link or push message. Forget this intent.
  const forgetOldIntent = `val isFromHistory = (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromHistory) intent = android.content.Intent()
    `
  // If the user returns by a new link or push message, it arrives before the JavaScript code can listen to it. So
  // keep the new intent, which the app reads at its start.
  const keepNewIntent = `override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }

  `
  modResults.contents = modResults.contents
    .replace('super.onCreate(', `${forgetOldIntent}$&`)
    .replace('override fun onCreate(', `${keepNewIntent}$&`)
  return activity
})

export default withAppDelegate(configWithAndroidCode, (appDelegate) => {
  const { modResults } = appDelegate
  // Keeps the app's database out of iOS backups.
  const excludeFromBackup = `let documents = FileManager.default.urls(for: .documentDirectory, in: .userDomainMask)
    if var databases = documents.first?.appendingPathComponent("SQLite") {
      try? FileManager.default.createDirectory(at: databases, withIntermediateDirectories: true)
      var values = URLResourceValues()
      values.isExcludedFromBackup = true
      try? databases.setResourceValues(values)
    }
    `
  modResults.contents = modResults.contents.replace('let delegate = ReactNativeDelegate()', `${excludeFromBackup}$&`)
  return appDelegate
})

/** Matches "/feed", "/feed/12" and "/th/feed/12". All topics that start with "coupon" open coupons. */
function pathPatterns(topic: string): string[] {
  const ends = topic === 'coupon' ? ['.*'] : ['', '/.*']
  return ends.flatMap((end) => [`/${topic}${end}`, `/.*/${topic}${end}`])
}

function readChoice<Choices extends object>(variable: string, choices: Choices): keyof Choices {
  const value = readVariable(variable)
  if (value in choices) return value as keyof Choices
  throw new Error(`${variable} is "${value}", but must be one of ${Object.keys(choices).join(', ')}`)
}

function readVariable(variable: string): string {
  const value = process.env[variable]
  if (!value) throw new Error(`Set ${variable} for this build (docs/release_builds.md lists all variables)`)
  return value
}
