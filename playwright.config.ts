import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/lib/chromium.mjs'

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './scripts/build_before_journeys.mjs',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  // Each browser uses more than one core, so more workers would be slower.
  workers: '65%',
  // Retries would hide unreliable tests.
  retries: 0,
  // These limits are high, because tests are slow on a busy machine.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'en-US',
    // Same time zone as the servers, so that the app and the servers have the same date.
    timezoneId: 'Asia/Bangkok',
    // Playwright can't tap elements that keep moving.
    contextOptions: { reducedMotion: 'reduce' },
    testIdAttribute: 'data-testid',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
