import { expect, test } from './app'

const problems = {
  'returns HTML instead of JSON': { body: '<html>Bad gateway</html>' },
  'returns a field of the wrong type': { body: { status: 7, data: 'nothing' } },
  'returns status 500': { status: 500 },
  'drops the connection': { drop: true },
  'never responds': { hang: true },
}

for (const [problem, fault] of Object.entries(problems)) {
  test(`starts and keeps the member signed in, even if the server ${problem}`, async ({ app, page, sandbox }) => {
    await page.clock.install()
    await app.signIn('member@velmor.example')
    const before = await app.readStorage()
    sandbox.controls.addFaults({ path: '/', ...fault })
    await app.open()
    // Skip the time that the app waits for responses.
    await expect.poll(() => sandbox.controls.requests('/api/').length).toBeGreaterThan(0)
    await page.clock.fastForward(10_000)
    await expect.poll(async () => (await app.screens()).length).toBeGreaterThan(1)
    expect(await app.readStorage()).toMatchObject({
      'velmor.secure.app_data_tokens': before['velmor.secure.app_data_tokens'],
    })

    sandbox.controls.clearFaults()
    await app.restart()
    await app.expectFirstScreen('dashboard_page')
  })
}

test('deletes damaged data on the device and logs this, but keeps the other data', async ({ app, page }) => {
  const log: string[] = []
  page.on('console', (message) => log.push(message.text()))
  await app.writeStorage({ 'velmor.app_data': '{"memberId": 1001, "use', 'velmor.preferences': '{"locale":"th"}' })
  await app.open()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
  expect(log.join('\n')).toContain('app_data is damaged')
  expect((await app.readStorage())['velmor.preferences']).toContain('"locale":"th"')
})

test('starts even if the browser denies access to its storage', async ({ app, page }) => {
  await page.addInitScript(() => {
    const get = () => {
      throw new Error('Access to the storage is denied')
    }
    Object.defineProperty(window, 'localStorage', { get })
    Object.defineProperty(window, 'sessionStorage', { get })
  })
  await app.open()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
})
