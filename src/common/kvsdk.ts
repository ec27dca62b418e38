import { promiseTimeout } from '@vueuse/core'
import { t } from '@/locale/translate'
import { showMask } from '@/shell/overlay'
import { askPlugin, callPlugin, PluginFailure, runPlugin } from '@/shell/plugins'
import { inTurn } from './printQueue'

/** 0 Wi-Fi, 1 Bluetooth, 2 USB. */
type ConnectType = 0 | 1 | 2
type Callback = (answer: unknown) => void

const call = (name: string, ...given: unknown[]) => callPlugin('kvsdk', name, ...given)
const ask = (name: string, ...given: unknown[]) => askPlugin('kvsdk', name, ...given)
const isIos = () => window.appHost?.platform === 'ios'

/** The native printer plugin. `data` is a whole job as Base64 text. */
export const $KVSDK = {
  /** Sets the only receiver of the plugin's status reports. `null` removes it. */
  addCallback: (callback: Callback | null) => call('addCallback', callback),
  init: () => isIos() || call('init'),
  connectWifi: (ip: string) => runPlugin('kvsdk', 'connectWifi', { ip }, 20_000),
  /** The time limit grows with the job, since printers take data only as fast as they print. */
  sendData: (data: string, connectType: ConnectType) =>
    runPlugin('kvsdk', 'sendData', { data, connectType }, 30_000 + 2 * data.length),
  disconnect: (connectType: ConnectType) => call('disconnect', { connectType }),
  sendDataWithCallback: (data: string, connectType: ConnectType, timeout: number) =>
    ask('sendDataWithCallback', { data, connectType, timeout }),

  createTSCImageSendData: (x: number, y: number, mode: number, imageData: string, bitmapType: number) =>
    ask('createTSCImageSendData', { x, y, mode, imageData, bitmapType }),
  create80ImageSendData: (mode: number, imageData: string, bitmapType: number) =>
    ask('create80ImageSendData', { mode, imageData, bitmapType }),
  create58ImageSendData: (mode: number, imageData: string, bitmapType: number) =>
    ask('create58ImageSendData', { mode, imageData, bitmapType }),

  openBLE: () => ask('openBLE'),
  startScanBluetooth: () => call('startScanBluetooth'),
  stopScanBluetooth: () => call('stopScanBluetooth'),
  connectBluetooth: (id: string) => ask('connectBluetooth', { id }),
  addFindBluetoothDeviceCallback: (callback: Callback) => call('addFindBluetoothDeviceCallback', callback),
  getUSBList: () => (isIos() ? Promise.resolve([]) : ask('getUSBList')),
  connectUSB: (key: string) => (isIos() ? Promise.resolve(false) : ask('connectUSB', { key })),

  /** Prints a job over Wi-Fi, after the jobs before it. Throws an error with a text for the user if the printer did not take it. */
  printJob: (ip: string, data: string): Promise<void> => inTurn(async () => {
    const unmask = showMask(t('info.send'))
    try {
      await $KVSDK.connectWifi(ip)
      await $KVSDK.sendData(data, 0)
      await promiseTimeout(1500)
    } catch (failure) {
      throw new Error(pluginText(failure))
    } finally {
      $KVSDK.disconnect(0)
      unmask()
    }
  }),
}

/** Returns the text for the user: this phone cannot print, the plugin's own words, or that the printer was not reached. */
export function pluginText(failure: unknown): string {
  if (!(failure instanceof PluginFailure)) return String(failure)
  return failure.reason === 'missing' ? t('app.cannotPrint') : failure.message || t('blue.unconnect')
}
