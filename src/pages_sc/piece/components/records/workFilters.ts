/*
 * Builds the filter groups for a day's work from the values that occur in it. Each group comes as
 * an array of one or none, so that those left out vanish when spread into the result.
 */
import type { WorkFilters } from '@/api/records/process'
import { $user, t } from '@/common'
import type { FilterOption, OptionGroup } from '@/components/search/filterItem'

/** Returns the filters for the work of a day, if they offer a choice. Sums by employee have no filters for specs and audits. */
export function workFilters({ color, ename, pname, pnumber, processName, size }: WorkFilters, isByEmployee: boolean): OptionGroup[] {
  // For plain texts the text itself serves as the id that is searched for.
  const same = (texts: string[]) => texts.map((text) => ({ id: text, label: text }))
  // A single option offers no choice, so it gives no group. Options with a blank id or label are
  // left out.
  const group = (key: string, name: string, options: FilterOption[]): OptionGroup[] =>
    (options.length > 1 ? [{ key, name, muti: true, option: options.filter(({ id, label }) => id && label) }] : [])
  // The audit state is shown only to users with the right to confirm. It bypasses `group`, which
  // would drop its option with id 0.
  return [
    ...isByEmployee ? [] : group('color', t('system.color'), same(color.map((one) => one.color))),
    ...group('eid', t('system.user'), ename.map((one) => ({ id: one.eid, label: one.ename }))),
    ...group('pname', t('system.goods'), same(pname.map((one) => one.pname))),
    ...group('pnumber', t('system.pnumber'), same(pnumber.map((one) => one.pnumber))),
    ...group('prid', t('system.process'), processName.map(({ prid, prname }) => ({ id: prid, label: prname }))),
    ...isByEmployee ? [] : group('size', t('system.size'), same(size.map((one) => one.size))),
    ...isByEmployee || !$user.checkLimits('scanRecordConfirm') ? [] : [{
      key: 'confirm', name: t('system.state'), option: [{ id: 0, label: t('orderInfo.check1') }, { id: 1, label: t('system.passed') }],
    }],
  ]
}
