import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { splitCode } from './chunks.ts'
import { demoCompany } from './demo/plugin.ts'
import { fetchLateFiles, preloadTexts } from './preload.plugin.ts'
import { answerShapes } from './src/api/plugin.ts'
import { textTables } from './src/locale/plugin.ts'

const vant = fileURLToPath(new URL('./node_modules/vant/es/', import.meta.url))
const controls = readdirSync(vant).filter((name) => existsSync(`${vant}${name}/style/index.mjs`))

export default defineConfig({
  // Plain files that run from any folder of any web server.
  base: './',
  plugins: [
    // Neither pages nor controls are written in Vue's older way, so that its code can stay away.
    // Styles are scoped by the file's path, so that a new comment does not rename them.
    // Templates name pictures like `static/icon/add.png`, without a slash before. Vue would import them, which tests on Windows can't.
    vue({ features: { optionsAPI: false, componentIdGenerator: 'filepath' }, template: { transformAssetUrls: false } }),
    // Vant's controls are known in every template, each with its own styles; see src/vant.d.ts for their types.
    components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    textTables(),
    answerShapes(),
    preloadTexts(),
    fetchLateFiles(),
    demoCompany(),
  ],
  // Otherwise the development server finds these only when a page needs them, and then reloads the app while the user signs in.
  optimizeDeps: { include: ['vant/es', ...controls.map((name) => `vant/es/${name}/style/index`)] },
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // Handhelds keep old browsers.
  build: {
    target: ['chrome87', 'safari14'],
    cssTarget: ['chrome87', 'safari14'],
    // Most libraries ask whoever passes them on to add their license.
    license: { fileName: 'licenses.md' },
    // Warnings that nobody can do anything about hide the others.
    rolldownOptions: { output: { codeSplitting: splitCode() }, checks: { bundlerTimings: false } },
  },
  test: {
    environment: 'jsdom',
    // A fresh window for each file without a fresh process: three times as quick. Old windows take memory until their thread ends.
    pool: 'vmThreads',
    vmMemoryLimit: '200MB',
    // More threads are not quicker, and a single one would run all files in the same window.
    maxWorkers: 4,
    include: ['{src,demo}/**/*.test.ts'],
    setupFiles: ['tests/setup.ts'],
    // A busy machine is slow, not wrong.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    // Its controls import their styles, which Node alone would not take.
    server: { deps: { inline: ['vant'] } },
  },
})
