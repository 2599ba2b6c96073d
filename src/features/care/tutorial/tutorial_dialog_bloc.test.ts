import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import {
  TutorialDialogBloc,
  TutorialDialogLoaded,
  type TutorialDialogState,
  ViewTutorial,
} from './tutorial_dialog_bloc'

const sandbox = useSandbox({ app: 'care' })
beforeEach(() => signInAs('care@velmor.example'))
const isDone = ({ status }: TutorialDialogState) => status === 'success' || status === 'failure'

test('shows the tutorial until the member has finished it, and after that only on request', async () => {
  const bloc = new TutorialDialogBloc()
  const first = await stateAfter(bloc, new TutorialDialogLoaded(), isDone)
  expect(first).toMatchObject({ status: 'success', canViewTutorial: true, alreadyViewTutorial: false })
  expect(first.pages).toHaveLength(3)

  sandbox.addFaults({ path: '/api/care/tutorial/view', status: 500, times: 1 })
  expect(await stateAfter(bloc, new ViewTutorial(), isDone)).toMatchObject({
    status: 'failure',
    alreadyViewTutorial: false,
  })
  expect(await stateAfter(bloc, new ViewTutorial(), isDone)).toMatchObject({
    status: 'success',
    alreadyViewTutorial: true,
  })

  const again = (mode?: { openFromHeaderButton: boolean }) =>
    stateAfter(new TutorialDialogBloc(), new TutorialDialogLoaded(mode), isDone)
  expect(await again()).toMatchObject({ status: 'success', canViewTutorial: false, pages: [] })
  expect(await again({ openFromHeaderButton: true })).toMatchObject({ canViewTutorial: null, pages: first.pages })
})

test('keeps the pages if the response has no list, but not if the list is empty', async () => {
  const bloc = new TutorialDialogBloc()
  const pagesAfter = async (reply: object) => {
    sandbox.addFaults({ path: '/api/care/tutorial', body: { status: 'success', ...reply }, times: 1 })
    return (await stateAfter(bloc, new TutorialDialogLoaded({ openFromHeaderButton: true }), isDone)).pages
  }
  const pages = [{ image: null, content: 'Welcome' }]
  expect(await pagesAfter({ data: pages })).toEqual(pages)
  expect(await pagesAfter({})).toEqual(pages)
  expect(await pagesAfter({ data: [] })).toEqual([])
})
