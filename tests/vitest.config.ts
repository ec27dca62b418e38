import { defineConfig } from 'vitest/config'

/** The built app in a real browser, against the demo company. */
export default defineConfig({
  test: {
    root: 'tests',
    include: ['*.browser.ts'],
    globalSetup: './server.ts',
    // A busy machine is slow, not wrong.
    testTimeout: 900_000,
    hookTimeout: 300_000,
    maxWorkers: 4,
    expect: { poll: { timeout: 120_000 } },
  },
})
