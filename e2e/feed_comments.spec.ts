import type { Page, Route } from '@playwright/test'
import { expect, test } from './app'
import { choosePhoto, createPhoto } from './photo'

const member = 'member@velmor.example'
const POST = 140
const field = (page: Page) => page.getByTestId('newsfeedCommentPage_commentInput').last()
const send = (page: Page) => page.getByTestId('newsfeedCommentPage_sendButton').last()
const comment = (page: Page, index: number) => page.getByTestId(`newsfeedCommentPage_commentList_${index}_commentText`)
const commentButton = (page: Page) => page.getByTestId('newsfeedPage_feedItem_0_commentButton')

test('sends a comment with a photo only once despite connection errors, and updates the comment count', async ({
  app,
  page,
  sandbox,
}) => {
  sandbox.controls.changeState({ commentCounts: { [POST]: 300 } })
  await app.signIn(member)
  await app.open()
  const before = Number((await commentButton(page).getAttribute('aria-label'))?.replace(/\D/g, ''))
  await commentButton(page).click()
  await field(page).fill('Seen in Chiang Mai')
  await page.getByRole('button', { name: 'Add a picture' }).click()
  await choosePhoto(page, 'IMG_0412.JPG', await createPhoto(page))
  const picture = page.getByRole('button', { name: 'Remove the photo' })
  await picture.waitFor()

  sandbox.controls.addFaults({ path: `/api/newsfeeds/post/${POST}`, drop: true })
  await send(page).dblclick()
  await expect(page.getByTestId('notice')).toContainText('Your comment wasn’t sent.')
  const notice = await page.getByTestId('notice').boundingBox()
  const pictureAbove = await picture.boundingBox()
  expect((notice?.y ?? 0) + (notice?.height ?? 0)).toBeLessThan(pictureAbove?.y ?? 0)
  await expect(field(page)).toHaveValue('Seen in Chiang Mai')
  await expect(picture).toBeVisible()

  sandbox.controls.clearFaults()
  // The server receives the comment, but the app gets no response.
  const loseResponse = (route: Route) => route.fetch().then(() => route.abort())
  await page.route(`**/post/${POST}/comment`, loseResponse, { times: 1 })
  await send(page).dblclick()
  await expect(comment(page, 300)).toBeInViewport()
  await expect(comment(page, 300)).toHaveText('Seen in Chiang Mai')
  await expect(page.getByTestId('newsfeedCommentPage_commentList_300_commenterName')).toHaveText('Napat Srisuwan')
  await expect(field(page)).toHaveValue('')
  const sent = page.getByRole('img', { name: 'Picture from Napat Srisuwan' }).last()
  await expect(sent).toHaveAttribute('src', /^http/)
  const stored = await (await fetch((await sent.getAttribute('src')) ?? '')).arrayBuffer()
  expect(Buffer.from(stored).includes('Exif')).toBe(false)

  await app.phone((phone) => phone.back())
  await expect(commentButton(page)).toHaveAttribute('aria-label', `Comments, ${before + 1}`)
})

test('sends replies to a comment, inserts emojis at the caret, and lets the user cancel a reply', async ({
  app,
  page,
}) => {
  await app.signIn(member, 'care')
  await app.open({ app: 'care' })
  await commentButton(page).click()
  await page.getByRole('button', { name: 'Reply' }).first().click()
  await expect(field(page)).toBeFocused()
  await field(page).fill('To you')
  await field(page).press('Enter')
  await expect(page.getByTestId('newsfeedCommentPage_commentList_0_replies')).toContainText('To you')
  await expect(page.getByText('Replying to')).toHaveCount(0)

  await page.getByTestId('newsfeedCommentPage_commentList_0_replies').click()
  await expect(field(page)).toBeFocused()
  for (const text of ['And again', 'and again']) {
    await field(page).fill(text)
    await send(page).click()
    await expect(page.getByText(text, { exact: true }).last()).toBeInViewport()
  }
  await field(page).fill('ab')
  await field(page).press('ArrowLeft')
  await page.getByRole('button', { name: 'Emoji' }).last().click()
  await page.getByRole('button', { name: '😀' }).click()
  await page.getByRole('button', { name: '😂' }).click()
  await expect(field(page)).toHaveValue('a😀😂b')

  await page.getByRole('button', { name: 'Cancel' }).last().click()
  await expect(page.getByRole('heading', { name: 'Comments' })).toBeVisible()
  await expect(field(page)).toBeFocused()
  await expect(field(page)).toHaveValue('')
})

test('lets guests read comments, but not write them', async ({ app, page }) => {
  await app.startAsGuest()
  await app.open()
  await page.getByRole('tab', { name: 'Feed' }).click()
  await commentButton(page).click()
  await expect(comment(page, 0)).toBeVisible()
  await expect(field(page)).not.toBeEditable()
  for (const name of ['Add a picture', 'Emoji', 'Send', 'Reply']) {
    await expect(page.getByRole('button', { name, exact: true }).first()).toBeDisabled()
  }
})
