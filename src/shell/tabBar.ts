import { reactive } from 'vue'

/** The text on a tab's corner, by the tab's position. */
export const tabBadges = reactive<Record<number, string>>({})
