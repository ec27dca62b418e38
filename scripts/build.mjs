/*
 * Builds the app, loading Vite only after its package is installed.
 */
import { installPackages } from './install.mjs'

installPackages()
const { build } = await import('vite')
await build()
