import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/lib/chromium.mjs'

/** Journeys through the web build in dist/web: `npm test` makes it and runs them all. */
export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  timeout: 60_000,
  // A machine with other things to do may hold up a browser. Whatever passes only then is listed as flaky.
  retries: 2,
  // Long enough for a busy machine; a test that passes waits for nothing.
  expect: { timeout: 15_000 },
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'en-US',
    // Days begin there when they begin for the operator.
    timezoneId: 'Asia/Bangkok',
    // What sways can't be tapped by a test.
    contextOptions: { reducedMotion: 'reduce' },
    testIdAttribute: 'data-testid',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
