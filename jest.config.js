// Jest does not accept `watchPlugins` inside `projects`.
const { watchPlugins, ...android } = require('jest-expo/android/jest-preset')
const { watchPlugins: _, ...node } = require('jest-expo/node/jest-preset')

// Babel does not transform these packages, because Jest can run them as they are.
const transformIgnorePatterns = ['/node_modules/(@babel|babel-|@expo/|jest|@jest|react-dom|typescript|axios)']

module.exports = {
  // This limit is high, because a test on a busy machine may wait minutes for its imports.
  testTimeout: 180_000,
  // Use all cores, because many tests only wait for the sandbox.
  maxWorkers: '100%',
  projects: [
    {
      ...node,
      // The setup file of the preset would enable the app's log.
      setupFiles: [],
      testMatch: ['<rootDir>/{src,sandbox}/**/*.test.ts'],
      transformIgnorePatterns,
    },
    {
      ...android,
      testMatch: ['<rootDir>/src/**/*.android.test.tsx'],
      setupFilesAfterEnv: ['<rootDir>/jest.android.js'],
      // Jest can't load the icons as ES modules, so use their CommonJS version.
      moduleNameMapper: {
        ...android.moduleNameMapper,
        '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
      },
      transformIgnorePatterns,
    },
  ],
}
