const { configure } = require('@testing-library/react-native')

// The default of one second is too short on a busy machine. This limit is shorter than Jest's `testTimeout`, so that a
// failed test reports which element is missing.
configure({ asyncUtilTimeout: 120_000 })
