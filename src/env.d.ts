/// <reference types="vite/client" />

declare module 'virtual:texts/values' {
  const values: Record<import('./locale/valueKeys').ValueKey, [chinese: string, english: string]>
  export default values
}

/**
 * The exact name `virtual:texts/values` takes precedence over this pattern, so its entries keep
 * their type as pairs.
 */
declare module 'virtual:texts/*' {
  const table: Record<string, string>
  export default table
}

declare module '*.wasm?url' {
  const address: string
  export default address
}
