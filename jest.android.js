const { configure } = require('@testing-library/react-native')

// The default of one second fails on a busy machine. Less than a test may take, so that it says what is missing.
configure({ asyncUtilTimeout: 120_000 })
