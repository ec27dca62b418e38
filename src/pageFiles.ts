import type { Component } from 'vue'

/** Loads the code of each page. This is a file of its own so that the sign-in page, which opens first, does not wait for it. */
export const pageFiles = import.meta.glob<{ default: Component }>(['./pages*/**/*.vue', '!./**/components/**', '!./pages/index/index.vue'])
