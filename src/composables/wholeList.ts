import { ref, type Ref } from 'vue'
import type { ShownList } from './usePagedList'

/** Makes a list for `PagedRows` from rows that came in one answer: of thousands, only those in sight are drawn. */
export const wholeList = <Row>(rows: Ref<Row[]>, idOf?: ShownList<Row>['idOf']): ShownList<Row> => ({
  rows, idOf, status: ref('ready'), isOutdated: ref(false), isEmpty: ref(false), period: ref(''), searches: ref(0), more: () => Promise.resolve(),
})
