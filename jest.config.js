const { watchPlugins, ...android } = require('jest-expo/android/jest-preset')
const { watchPlugins: _, ...node } = require('jest-expo/node/jest-preset')

// Packages that ship modern syntax are transformed; the tools that do the transforming must not be.
const transformIgnorePatterns = ['/node_modules/(@babel|babel-|@expo/|jest|@jest|react-dom|typescript|axios)']

module.exports = {
  // Only ends what hangs: on a busy machine, the first test of a file may wait minutes for its modules.
  testTimeout: 180_000,
  // Many tests wait for the sandbox, so that no core has to be left for Jest itself.
  maxWorkers: '100%',
  projects: [
    // Controllers, repositories and everything below them run in plain Node; screens are tested in the browser.
    {
      ...node,
      // They would make it a development build, which talks to the console.
      setupFiles: [],
      testMatch: ['<rootDir>/{src,sandbox}/**/*.test.ts'],
      transformIgnorePatterns,
    },
    // The code that only a phone runs.
    {
      ...android,
      testMatch: ['<rootDir>/src/**/*.android.test.tsx'],
      setupFilesAfterEnv: ['<rootDir>/jest.android.js'],
      // Jest takes the icons as CommonJS.
      moduleNameMapper: {
        ...android.moduleNameMapper,
        '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
      },
      transformIgnorePatterns,
    },
  ],
}
