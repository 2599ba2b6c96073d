import type { Locator, Page } from '@playwright/test'
import type { AppName } from '../src/session/build_settings'
import { type AppInBrowser, expect, swipe, test } from './app'

const feed = (page: Page) => page.getByTestId('newsfeedPage_list')
const title = (page: Page, name: string) => feed(page).getByRole('link', { name })
const back = (app: AppInBrowser) => app.phone((phone) => phone.back())

async function openFeed(app: AppInBrowser, member?: string, flavor: AppName = 'dna'): Promise<void> {
  if (member) await app.signIn(`${member}@velmor.example`, flavor)
  else await app.startAsGuest()
  await app.open({ app: flavor, link: 'velmordna://app/feed' })
  await feed(app.page).waitFor()
}

async function scrollFeed(page: Page, distance = 350): Promise<void> {
  await feed(page).evaluate(async (list, distance) => {
    list.scrollBy(0, distance)
    for (let frame = 0; frame < 3; frame += 1) {
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
    }
  }, distance)
}

async function scrollTo(post: Locator): Promise<void> {
  while ((await post.count()) === 0) await scrollFeed(post.page())
  await post.scrollIntoViewIfNeeded()
}

for (const [user, member, flavor, header] of [
  ['a guest of the DNA app', undefined, 'dna', 'Guest'],
  ['a member of the DNA app', 'member', 'dna', 'My QR'],
  ['a guest of the Care app', undefined, 'care', 'Take a Quiz'],
  ['a member of the Care app', 'care', 'care', 'Siriporn'],
] as const) {
  test(`loads the whole feed for ${user}, even if a new post is published and a request fails`, async ({
    app,
    page,
    sandbox,
  }) => {
    await openFeed(app, member, flavor)
    await expect(page.getByTestId('feed_page').getByText(header)).toBeVisible()
    await expect(title(page, 'Early bird or night owl?')).toBeVisible()
    sandbox.controls.changeState({ newPost: 'Just in' })
    const call = member ? '/api/newsfeeds/feed' : '/api/guest/feeds'
    sandbox.controls.addFaults({ path: call, drop: true, times: 1 })

    const seen = new Set<string>()
    const collectTitles = async () => {
      for (const name of await feed(page).getByRole('link').allTextContents()) seen.add(name)
      return seen.size
    }
    const endOfFeed = page.getByText('You are all caught up')
    for (let isAtEnd = false; !isAtEnd; ) {
      isAtEnd = await endOfFeed.isVisible()
      await collectTitles()
      await scrollFeed(page)
    }
    await endOfFeed.scrollIntoViewIfNeeded()
    // A busy browser may skip posts while scrolling down. Scroll up until all posts have been visible.
    const scrollBack = async () => {
      const count = await collectTitles()
      await scrollFeed(page, -350)
      return count
    }
    await expect.poll(scrollBack, { intervals: [0] }).toBe(40)
    expect(seen).toContain('Welcome to Velmor')
    const pages = sandbox.controls.requests(call).map(({ body }) => Object(body).page)
    expect(pages).toEqual([1, 2, 2, 3, 4, 5])
  })
}

test('shows a portrait picture in full, in the feed and in its post', async ({ app, page }) => {
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="300"/>'
  await page.route('**/cdn/news/*.svg', (route) => route.fulfill({ contentType: 'image/svg+xml', body }))
  await openFeed(app)
  const expectPortrait = async (place: string) => {
    const picture = page.getByTestId(place).locator('img').first()
    await expect.poll(() => picture.evaluate((image) => image.clientHeight / image.clientWidth)).toBeCloseTo(1.5, 1)
  }
  await expectPortrait('newsfeedPage_feedItem_0')
  await title(page, 'Early bird or night owl?').click()
  await expectPortrait('newsfeedItemPage')
})

test('shows a like in the feed and on the post, and restores it if the unlike request fails', async ({
  app,
  page,
  sandbox,
}) => {
  await openFeed(app, 'member')
  const likeInFeed = page.getByTestId('newsfeedPage_feedItem_0_likeButton')
  const likeOnPost = page.getByTestId('newsfeedItemPage_likeButton')
  await expect(likeInFeed).toHaveAccessibleName('Like, 1.34K')
  await likeInFeed.click()
  await expect(likeInFeed).toHaveAccessibleName(/^Unlike/)
  await title(page, 'Early bird or night owl?').click()
  await expect(likeOnPost).toHaveAccessibleName(/^Unlike/)

  await app.settle()
  sandbox.controls.addFaults({ path: '/api/newsfeeds/post/140', drop: true })
  const release = sandbox.controls.hold('/api/newsfeeds/post/140/like', { drop: true })
  await likeOnPost.click()
  await expect(likeOnPost).toHaveAccessibleName(/^Like/)
  await back(app)
  release()
  await expect(page.getByText('We couldn’t save your like.')).toBeVisible()
  await expect(likeInFeed).toHaveAccessibleName(/^Unlike/)
  sandbox.controls.clearFaults()
  await app.restart()
  await expect(likeInFeed).toHaveAccessibleName(/^Unlike/)
})

test('marks a challenge as done on its page and in the feed', async ({ app, page, sandbox }) => {
  await openFeed(app, 'member')
  const name = 'Seven days, eight glasses'
  await scrollTo(title(page, name))
  await expect(page.getByTestId('newsfeedPage_feedItem_1')).toContainText('753 Achieved')
  await page.getByTestId('newsfeedPage_feedItem_1').getByRole('button', { name: 'Take on the challenge' }).click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
  const done = page.getByTestId('newsfeedItemPage_achieveButton')
  sandbox.controls.addFaults({ path: '/api/newsfeeds/post/139/achieve', drop: true })
  await done.click()
  await expect(page.getByText('Please check your connection and try again.')).toBeVisible()
  sandbox.controls.clearFaults()
  await done.click()
  await expect(done).toHaveAccessibleName(/^Done on .+ [AP]M$/)
  await page.getByTestId('back_button').click()
  await expect(page.getByRole('button', { name: /^Done on/ })).toBeVisible()
})

test('lets guests read posts, but not like them, complete challenges or answer surveys', async ({ app, page }) => {
  await openFeed(app)
  await expect(page.getByTestId('newsfeedPage_feedItem_0_likeButton')).toBeDisabled()
  await page.getByTestId('newsfeedPage_feedItem_1').click({ position: { x: 100, y: 100 } })
  await expect(page.getByTestId('newsfeedItemPage_achieveButton')).toBeDisabled()
  await expect(page.getByTestId('newsfeedItemPage_likeButton')).toBeDisabled()
  await expect(page.frameLocator('iframe').getByText('Two thirds of you are water.')).toBeVisible()
  await back(app)
  await page.getByRole('button', { name: 'Start survey' }).first().click()
  await expect(page.getByTestId('newsfeedItemPage_surveyButton')).toBeDisabled()
})

test('pauses a video in the feed while its post is open, and remembers the playback position', async ({
  app,
  page,
}) => {
  await openFeed(app, 'member')
  const name = 'Five minutes to a softer back'
  await scrollTo(title(page, name))
  const card = page.getByTestId('newsfeedPage_feedItem_2')
  await card.getByRole('button', { name: 'Play video' }).click()
  const player = card.frameLocator('iframe').frameLocator('iframe')
  await expect(player.getByRole('button', { name: 'Pause' })).toBeVisible()
  await title(page, name).click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
  await back(app)
  await expect(player.getByRole('button', { name: 'Play' })).toBeVisible()
  expect((await app.events()).filter((event) => event === 'video_played')).toHaveLength(1)

  await player.getByRole('button', { name: 'Play' }).click()
  await player.getByRole('progressbar').click()
  const second = () => player.getByRole('progressbar').evaluate((bar) => (bar as HTMLProgressElement).value)
  await expect.poll(second).toBeGreaterThan(30.5)
  await player.getByRole('button', { name: 'Pause' }).click()
  while ((await page.locator('iframe').count()) > 0) await scrollFeed(page)
  while ((await title(page, name).count()) === 0) await scrollFeed(page, -350)
  await card.getByRole('button', { name: 'Play video' }).click()
  await expect(player.getByRole('button', { name: 'Pause' })).toBeVisible()
  expect(await second()).toBeGreaterThan(29)
})

test('lets the web page of a post use functions of the app, but not the websites that it links to', async ({
  app,
  page,
  sandbox,
}) => {
  await app.signIn('member@velmor.example')
  await app.open({ push: { type: 'NEWSFEED', postId: '135', notificationId: '3' } })
  const web = page.frameLocator('iframe')
  await expect(web.getByText('Velmor 1.0.0')).toBeVisible()
  // The iframe must be as high as its content.
  await expect(web.getByRole('presentation')).toBeVisible()
  const hiddenHeight = () => web.locator('html').evaluate((root) => root.scrollHeight - root.clientHeight)
  await expect.poll(hiddenHeight).toBe(0)
  await web.getByRole('button', { name: 'On the web' }).click()
  await expect.poll(() => app.phone((phone) => phone.opened())).toEqual(['https://velmor.example/news'])
  await web.getByRole('button', { name: 'My messages' }).click()
  await app.expectScreen('notification_page')
  await back(app)
  await app.settle()

  await web.getByRole('link', { name: 'Where this comes from' }).click()
  await expect(web.getByText('You have left Velmor')).toBeVisible()
  const answer = await web.locator('html').evaluate(() => {
    const { velmorApp } = window as unknown as { velmorApp: { callHandler(name: string): Promise<unknown> } }
    return velmorApp.callHandler('GetAppVersion')
  })
  expect(answer).toBeNull()
  await back(app)
  await expect(feed(page)).toBeVisible()
  const [opening] = sandbox.controls.requests('/api/newsfeeds/log')
  expect(opening?.body).toMatchObject({ newsfeedPostId: 135, notificationId: 3 })
})

test('lets users reload the feed after an error, and if it is empty', async ({ app, page, sandbox }) => {
  sandbox.controls.addFaults({ path: '/api/newsfeeds/feed', body: { status: 'maintenance' }, times: 1 })
  sandbox.controls.changeState({ postCount: 0 })
  await app.signIn('member@velmor.example')
  await app.open()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByText('Nothing to read yet')).toBeVisible()
  sandbox.controls.changeState({ newPost: 'Just in' })
  await swipe(page, { x: 195, y: 300 }, { x: 195, y: 600 })
  await expect(title(page, 'Just in')).toBeVisible()
})
