import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/lib/chromium.mjs'

/** Journeys through the web build in dist/web: `npm test` makes it and runs them all. */
export default defineConfig({
  testDir: 'e2e',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  // Each browser keeps more than one core busy: more workers than this are slower.
  workers: '65%',
  // A retry would hide a test that depends on timing.
  retries: 0,
  // Limits for a test that hangs. Even a very busy machine stays below them.
  timeout: 180_000,
  expect: { timeout: 30_000 },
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
