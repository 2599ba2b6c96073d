// Remove `watchPlugins` from the presets, because Jest does not accept this option inside `projects`.
const { watchPlugins, ...android } = require('jest-expo/android/jest-preset')
const { watchPlugins: _, ...node } = require('jest-expo/node/jest-preset')

// Many packages contain syntax that Jest can't run, so Babel transforms all packages except these. Babel and Jest can't
// transform themselves, and the other packages in this list don't need it.
const transformIgnorePatterns = ['/node_modules/(@babel|babel-|@expo/|jest|@jest|react-dom|typescript|axios)']

module.exports = {
  // This limit only stops tests that hang. On a busy machine, a test may wait minutes for the imports of its file.
  testTimeout: 180_000,
  // By default, Jest leaves one core free. That is unnecessary, because many tests only wait for the sandbox.
  maxWorkers: '100%',
  projects: [
    // Tests code without views in plain Node, such as controllers and repositories.
    {
      ...node,
      // The preset's setup file would set `__DEV__`, which makes the app log to the console.
      setupFiles: [],
      testMatch: ['<rootDir>/{src,sandbox}/**/*.test.ts'],
      transformIgnorePatterns,
    },
    // Tests code that runs only on phones, with mocks of the native Android modules.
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
