import { defineConfig } from 'vitest/config'

/** The built app in a real browser, against the demo company. */
export default defineConfig({
  test: {
    root: 'tests',
    include: ['*.browser.ts'],
    globalSetup: './server.ts',
    testTimeout: 180_000,
    hookTimeout: 120_000,
    maxWorkers: 4,
    expect: { poll: { timeout: 20_000 } },
  },
})
