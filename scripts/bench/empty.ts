import { createApp, h } from 'vue'
import { createRouter, createWebHashHistory } from 'vue-router'

/** What the libraries alone cost: the measure for the sign-in page. */
const router = createRouter({ history: createWebHashHistory(), routes: [{ path: '/', component: { render: () => h('input') } }] })
createApp({ render: () => h('input') }).use(router).mount('#app')
