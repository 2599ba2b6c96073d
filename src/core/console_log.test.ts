import { initLogger, switchConsoleLog } from './console_log'

test('prints messages with the name of the logger, but only while the log is switched on', () => {
  const print = jest.spyOn(console, 'error').mockImplementation()
  const log = initLogger('LoginBloc')
  switchConsoleLog(true)
  log.error('no answer', 'at login_bloc.ts:1')
  switchConsoleLog(false)
  log.error('not printed')
  expect(print.mock.calls).toEqual([[expect.stringMatching(/^\[LoginBloc\] \[ERROR\] no answer\n_+\nat login_bloc/)]])
})
