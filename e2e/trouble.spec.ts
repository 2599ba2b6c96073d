import { expect, test } from './app'

const troubles = {
  'answers with a page in place of JSON': { body: '<html>Bad gateway</html>' },
  'sends a field of a wrong type': { body: { status: 7, data: 'nothing' } },
  'answers 500': { status: 500 },
  'cuts the connection': { drop: true },
  'never answers': { hang: true },
}

for (const [trouble, fault] of Object.entries(troubles)) {
  test(`a server that ${trouble} does not keep the app from opening, nor cost anybody the session`, async ({
    app,
    page,
    sandbox,
  }) => {
    await page.clock.install()
    await app.signIn('member@velmor.example')
    const before = await app.kept()
    sandbox.levers.faults({ path: '/', ...fault })
    await app.open()
    // Skips the time for which the app waits for an answer.
    await expect.poll(() => sandbox.levers.requests('/api/').length).toBeGreaterThan(0)
    await page.clock.fastForward(10_000)
    await expect.poll(async () => (await app.screens()).length).toBeGreaterThan(1)
    expect(await app.kept()).toMatchObject({
      'velmor.secure.app_data_tokens': before['velmor.secure.app_data_tokens'],
    })

    sandbox.levers.clearFaults()
    await app.restart()
    await app.expectFirstScreen('dashboard_page')
  })
}

test('a damaged store starts as a fresh one and says so; the other ones stay', async ({ app, page }) => {
  const log: string[] = []
  page.on('console', (message) => log.push(message.text()))
  await app.keep({ 'velmor.app_data': '{"memberId": 1001, "use', 'velmor.preferences': '{"locale":"th"}' })
  await app.open()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
  expect(log.join('\n')).toContain('app_data is damaged')
  expect((await app.kept())['velmor.preferences']).toContain('"locale":"th"')
})

test('the app opens though it may keep nothing', async ({ app, page }) => {
  await page.addInitScript(() => {
    const get = () => {
      throw new Error('storage is forbidden')
    }
    Object.defineProperty(window, 'localStorage', { get })
    Object.defineProperty(window, 'sessionStorage', { get })
  })
  await app.open()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
})
