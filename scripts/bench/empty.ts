import { createApp, h } from 'vue'

/** What the library alone costs: the measure for the sign-in page. */
createApp({ render: () => h('input') }).mount('#app')
