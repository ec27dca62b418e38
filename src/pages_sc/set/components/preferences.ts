/*
 * Lists the device's settings with their present values and choices, and puts a chosen value into
 * effect. The values come from `$user` and `$ScanEquip`, which the rest of the program shares.
 * Each entry brings its own setter, so `changePreference` can handle them all alike: it calls
 * `take`, then writes to storage under `key`. The list is a snapshot, so `readPreferences` must
 * run again to show a change.
 */
import { $ScanEquip, $user, t } from '@/common'
import type { TextKey } from '@/locale'
import { storage } from '@/shell/storage'

/** A setting that applies only to this device. */
export interface Preference {
  label: TextKey
  /** The key under which the device stores it. */
  key: string
  /**
   * The value when the list was read; `take` does not update it. A `continueScan` of 0 or
   * undefined reads as 1, and an `outerEquip` other than 1 reads as 2, so that one of the choices
   * matches.
   */
  value: number
  /** Applies a choice. */
  take: (value: number) => void
  choices: [value: number, text: string][]
  /**
   * Only a mark: `readPreferences` returns these entries to every user, so leaving them out is up
   * to the caller.
   */
  employeesOnly?: boolean
}

/** Returns the current settings, with their texts in the user's language. */
export function readPreferences(): Preference[] {
  const [all, open, close] = [t('system.all'), t('system.open'), t('system.close')]
  // Two settings share this array, so changing it for one would change the other. Closing is 3
  // here but 2 for `continueScan` and `outerEquip`: a number has a meaning only together with its
  // key.
  const sounds: Preference['choices'] = [[1, t('my.music01')], [2, t('my.music02')], [3, close]]
  return [
    {
      label: 'my.fontSet', key: 'globalFs', value: $user.globalFs, take: (value) => { $user.globalFs = value },
      choices: [[24, t('system.mini')], [28, t('system.normal')], [32, t('system.big')], [36, t('system.large')]],
    }, {
      label: 'my.buyType', key: 'hbtype', value: $user.buyType, take: (value) => { $user.buyType = value },
      choices: [[0, all], [1, $user.pack], [2, $user.unit]], employeesOnly: true,
    }, {
      label: 'my.scanTarget', key: 'scanTarget', value: $ScanEquip.scanTarget, take: (value) => { $ScanEquip.scanTarget = value },
      choices: [[0, all], [1, t('system.barCode')], [2, t('system.qrCode')]],
    }, {
      label: 'my.scanSet', key: 'continueScan', value: $user.continueScan || 1, take: (value) => { $user.continueScan = value },
      choices: [[1, open], [2, close]],
    }, {
      label: 'my.outerEquip', key: 'outerEquip', value: $ScanEquip.outerEquip === 1 ? 1 : 2, take: (value) => { $ScanEquip.outerEquip = value },
      choices: [[1, open], [2, close]],
    }, {
      label: 'my.audio', key: 'openAudio', value: $user.openAudio, take: (value) => { $user.openAudio = value },
      choices: sounds, employeesOnly: true,
    }, {
      label: 'my.meterAudio', key: 'openMeterAudio', value: $user.openMeterAudio, take: (value) => { $user.openMeterAudio = value },
      choices: sounds, employeesOnly: true,
    }, {
      label: 'my.ignoreCheck', key: 'ignoreCheck', value: $user.ignoreCheck ? 1 : 0, take: (value) => { $user.ignoreCheck = value },
      choices: [[1, t('system.yes')], [0, t('system.no')]], employeesOnly: true,
    },
  ]
}

export function changePreference({ key, take }: Preference, value: number) {
  take(value)
  // The usual font size needs no entry: it is what a device without one has.
  if (key === 'globalFs' && value === 28) storage.remove(key)
  else storage.set(key, value)
}
