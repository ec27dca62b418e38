import type { Component } from 'vue'

/** Where each page's code lies. A list of its own, so that the sign-in page, which starts with the app, need not wait for it. */
export const pageFiles = import.meta.glob<{ default: Component }>(['./pages*/**/*.vue', '!./**/components/**', '!./pages/index/index.vue'])
