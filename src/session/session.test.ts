import * as v from 'valibot'
import { switchConsoleLog } from '../core/console_log'
import type { TextStore } from '../platform/text_store'
import { secureTextStore, textStore } from '../platform/text_store.node'
import { clearWebData } from '../platform/web_data'
import { appData } from './app_data'
import { JsonStore } from './json_store'
import { sharedPrefs } from './shared_prefs'
import { userRepository } from './user_repository'

jest.mock('../platform/web_data', () => ({ clearWebData: jest.fn(async () => {}) }))

const member = { memberId: 7, username: 'ann@velmor.example', token: 'member-token', profileId: 70, firstName: 'Ann' }

const storedTexts = () => ({
  open: [...textStore.texts.values()].join(),
  secure: [...secureTextStore.texts.values()].join(),
})

async function restart() {
  await Promise.all([sharedPrefs.init(), appData.init()])
  userRepository.load()
}

beforeEach(async () => {
  textStore.isBroken = false
  textStore.texts.clear()
  secureTextStore.texts.clear()
  await restart()
})

describe('storage on the device', () => {
  test('restores the session after a restart, and keeps tokens out of open storage and the text for support', async () => {
    await userRepository.beginSession(member)
    await userRepository.update({ carePackage: 'gold', partnerIds: [1, 2] })
    await restart()
    expect(userRepository).toMatchObject({ ...member, carePackage: 'gold', partnerIds: [1, 2] })
    expect(storedTexts().open + userRepository.toClipboard()).not.toContain('member-token')
  })

  test('replaces a damaged document without logging its content, and keeps later changes', async () => {
    const print = jest.spyOn(console, 'error').mockImplementation()
    switchConsoleLog(true)
    await userRepository.beginSession(member)
    textStore.texts.set('app_data', 'secret')
    textStore.texts.set('preferences', '{"locale":"th","country":5}')

    const restarted = restart()
    const updated = userRepository.update({ firstName: 'Bea' })
    await Promise.all([restarted, updated])
    await restart()

    expect(userRepository).toMatchObject({ memberId: null, token: null, firstName: 'Bea' })
    expect(sharedPrefs.values).toMatchObject({ locale: 'th', country: null })
    const log = print.mock.calls.join()
    expect(log).toContain('app_data is damaged')
    expect(log).not.toContain('secret')
    switchConsoleLog(false)
    print.mockRestore()
  })

  test("keeps a change in memory if the device can't store it, and stores it with the next change", async () => {
    textStore.isBroken = true
    expect(await userRepository.update({ firstName: 'Ann' })).toBe(false)
    expect(userRepository.firstName).toBe('Ann')
    textStore.isBroken = false
    expect(await userRepository.update({ lastName: 'Lee' })).toBe(true)
    await restart()
    expect(userRepository.fullname).toBe('Ann Lee')
  })

  test('stores changes in order on a slow device', async () => {
    const written: string[] = []
    let endFirstWrite = () => {}
    const slowStore: TextStore = {
      read: () => null,
      write: async (_, text) => {
        if (text.includes('1')) {
          await new Promise<void>((resolve) => {
            endFirstWrite = resolve
          })
        }
        written.push(text)
      },
      remove: async () => {},
    }
    const store = new JsonStore('slow', v.object({ count: v.fallback(v.number(), 0) }), slowStore)
    const first = store.update({ count: 1 })
    await Promise.resolve() // lets the first write start
    const others = [store.update({ count: 2 }), store.update({ count: 3 })]
    await new Promise(setImmediate) // let all other code run
    endFirstWrite()
    await Promise.all([first, ...others])
    expect(written).toEqual(['{"count":1}', '{"count":3}'])
  })

  test('ignores and deletes tokens from an old installation', async () => {
    await userRepository.beginSession(member)
    textStore.texts.clear()
    await restart()
    expect(userRepository.getToken()).toBeNull()
    expect(storedTexts().secure).toBe('')
  })
})

describe('moveLegacyLogin', () => {
  const legacy = {
    memberId: 7,
    username: 'ann@velmor.example',
    token: 'old-token',
    kitId: 3,
    kitCode: 'VD1',
    isAdmin: true,
  }

  beforeEach(async () => {
    textStore.texts.set('preferences', JSON.stringify({ ...legacy, fullname: 'Ann Lee', locale: 'zh_HK' }))
    await restart()
  })

  test('moves the login from the preferences to the session', async () => {
    await userRepository.moveLegacyLogin()
    await restart()
    expect(userRepository).toMatchObject(legacy)
    expect(sharedPrefs.values).toMatchObject({ locale: 'zh-HK', memberId: null, isAdmin: false })
    expect(storedTexts().open).not.toMatch(/old-token|Ann Lee/)
  })

  test('keeps the old login until the device has stored the session', async () => {
    textStore.isBroken = true
    await userRepository.moveLegacyLogin()
    expect(userRepository.token).toBe('old-token')
    textStore.isBroken = false
    await restart()
    expect(userRepository.token).toBeNull()
    await userRepository.moveLegacyLogin()
    await restart()
    expect(userRepository).toMatchObject(legacy)
  })
})

describe('userRepository', () => {
  test('deletes web data when a member signs out or another user signs in', async () => {
    jest.mocked(clearWebData).mockClear()
    await userRepository.beginSession({ publicAccountToken: 'guest-token' })
    await userRepository.beginSession(member)
    expect(clearWebData).not.toHaveBeenCalled()
    await userRepository.beginSession({ ...member, memberId: 8 })
    expect(clearWebData).toHaveBeenCalledTimes(1)
    await userRepository.endSession()
    expect(clearWebData).toHaveBeenCalledTimes(2)
  })

  test('keeps the consent to the menu scan after signing out, but not for another member', async () => {
    await userRepository.beginSession(member)
    await sharedPrefs.update({ isAcceptPrivacyVelmorScan: true })
    const consentAfter = async (session: object) => {
      await userRepository.endSession()
      await userRepository.beginSession(session)
      return sharedPrefs.values.isAcceptPrivacyVelmorScan
    }
    expect(await consentAfter({ publicAccountToken: 'guest-token' })).toBe(true)
    expect(await consentAfter(member)).toBe(true)
    expect(await consentAfter({ ...member, memberId: 8 })).toBe(false)
  })

  test.each([
    ['TH', 'th', true],
    ['TH', 'SG', false],
    ['INTER', 'th', false],
    ['INTER', 'BR', true],
    ['INTER', null, false],
    [null, 'TH', false],
  ])('region %s, country %s: isCountryMatch returns %s', (key, country, expected) => {
    if (key) userRepository.setRegion({ key, currency: 'THB', countryCodes: ['th'] })
    expect(userRepository.isCountryMatch(country)).toBe(expected)
    expect(userRepository.isThai()).toBe(key === 'TH')
  })
})
