import { reactive } from 'vue'

/** The text in the corner of a tab, by the tab's position. */
export const tabBadges = reactive<Record<number, string>>({})
