/** Controllers, repositories and everything below them run in plain Node; screens are tested in the browser. */
const preset = require('jest-expo/node/jest-preset')

module.exports = {
  ...preset,
  testMatch: ['<rootDir>/{src,sandbox,scripts}/**/*.test.ts'],
  // Packages that ship modern syntax are transformed; the tools that do the transforming must not be.
  transformIgnorePatterns: ['/node_modules/(@babel|babel-|@expo/|jest|@jest|react-dom|typescript|luxon|axios)'],
}
