import { expect, test } from './app'

const message = {
  id: '5',
  notificationId: '12',
  type: 'NEWSFEED',
  postId: '7',
  title: 'New for you',
  body: 'Sleep well',
}

for (const user of ['member', 'guest'] as const) {
  test(`opens push messages for a ${user} while the app is closed, in the background and in use`, async ({
    app,
    sandbox,
  }) => {
    const openings = () => sandbox.controls.requests('/api/notifications/push-notification/log').length
    if (user === 'member') await app.signIn('member@velmor.example')
    else await app.startAsGuest()

    await app.open({ push: message })
    await app.expectFirstScreen('feed_page/7')
    await expect.poll(openings).toBe(1)

    await app.phone((phone, data) => phone.tapPushInBackground(data), { ...message, postId: '8' })
    await app.expectScreen('feed_page/8')

    await app.phone((phone, data) => phone.push(data), { ...message, postId: '9' })
    await expect
      .poll(() => app.phone((phone) => phone.notifications()))
      .toMatchObject([{ id: '5', title: 'New for you' }])
    await app.expectScreen('feed_page/8')
    await app.phone((phone) => phone.tapNotification())
    await app.expectScreen('feed_page/9')
    await expect.poll(openings).toBe(3)
    expect(await app.screens()).toEqual(['splash_screen', 'feed_page/7', 'feed_page/8', 'feed_page/9'])
    await expect.poll(() => app.phone((phone) => phone.badge())).toBe(user === 'member' ? 3 : 1)
  })
}

test('shows and opens push messages even if the image or text is missing or the type is unknown', async ({
  app,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  await app.open()
  await app.expectFirstScreen('dashboard_page')
  const image = '/cdn/news.svg'
  const shown = () => app.phone((phone) => phone.notifications())
  await app.phone((phone, data) => phone.push(data), { ...message, id: '1', image })
  // Wait for the first message, because its image needs time to load.
  await expect.poll(shown).toHaveLength(1)
  await app.phone((phone, data) => phone.push(data), { id: 'two', image: 'http://127.0.0.1:9/gone.png', type: 'X' })
  await expect.poll(shown).toMatchObject([
    { id: '1', picture: sandbox.url + image },
    { id: 'two', picture: null, title: expect.stringMatching(/\w/) },
  ])
  await app.phone((phone) => phone.tapNotification())
  await expect.poll(() => app.screens()).toEqual(['splash_screen', 'dashboard_page', 'dashboard_page'])
})

test('shows a push message without its image if the image loads slowly, and asks signed-out users to sign in', async ({
  app,
  page,
  sandbox,
}) => {
  await page.clock.install()
  await app.open()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
  const picture = '/cdn/news.svg'
  sandbox.controls.addFaults({ path: picture, hang: true })
  await app.phone((phone, data) => phone.push(data), { ...message, image: sandbox.url + picture })
  await expect.poll(() => sandbox.controls.requests(picture)).toHaveLength(1)
  await page.clock.fastForward(3000)
  await expect.poll(() => app.phone((phone) => phone.notifications())).toMatchObject([{ id: '5', picture: null }])
  await app.phone((phone) => phone.tapNotification())
  await app.expectScreen('login_page')
})

test('opens the web address of a push message in the browser', async ({ app }) => {
  await app.signIn('member@velmor.example')
  await app.open({ push: { type: 'OPEN_BROWSER', url: 'https://velmor.example/news' } })
  await app.expectFirstScreen('dashboard_page')
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://velmor.example/news'])
})
