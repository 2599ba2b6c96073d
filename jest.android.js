const { configure } = require('@testing-library/react-native')

// This limit must be shorter than Jest's `testTimeout`, so that a failed test reports the missing element.
configure({ asyncUtilTimeout: 120_000 })
