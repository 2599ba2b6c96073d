import { initLogger, switchConsoleLog } from './console_log'

test('prints under the name of its owner, and nothing in a release build', () => {
  const print = jest.spyOn(console, 'error').mockImplementation()
  const log = initLogger('LoginBloc')
  switchConsoleLog(true)
  log.error('no answer', 'at login_bloc.ts:1')
  switchConsoleLog(false)
  log.error('unheard')
  expect(print.mock.calls).toEqual([[expect.stringMatching(/^\[LoginBloc\] \[ERROR\] no answer\n_+\nat login_bloc/)]])
})
