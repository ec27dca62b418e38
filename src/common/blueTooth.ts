import { promiseTimeout } from '@vueuse/core'
import { reactive } from 'vue'
import type { PrinterLanguage, PrinterSettings } from '@/api/records/label'
import { t } from '@/locale/translate'
import { toBytes } from '@/plain/base64gb2312'
import { addPrinterService, radio, toFailure, type BluetoothFailure, type Connection, type FoundDevice } from '@/shell/bluetooth'
import { showMask } from '@/shell/overlay'
import { inTurn } from './printQueue'

const usualService = '0000FF00-0000-1000-8000-00805F9B34FB'
const usualCharacteristic = '0000FF02-0000-1000-8000-00805F9B34FB'
/** A job with at least this many chunks shows its progress. */
const longJob = 100

/** The user's printer settings, and the connection to a Bluetooth printer. */
export const $BlueTooth = reactive({
  printMode: 0,
  deviceId: '',
  serviceId: '',
  characteristicId: '',
  blueLabel: '',
  blueType: 0 as PrinterLanguage,
  wifiIp: '',
  wifiType: 0 as PrinterLanguage,
  /** True once Bluetooth was found switched on. */
  isInit: false,
  wifiPort: 9100,

  updateInfo(record: Partial<PrinterSettings>) {
    $BlueTooth.printMode = record.printMode || 1
    $BlueTooth.deviceId = record.deviceId || ''
    $BlueTooth.serviceId = record.serviceId || usualService
    addPrinterService($BlueTooth.serviceId)
    $BlueTooth.characteristicId = record.characteristicId || usualCharacteristic
    $BlueTooth.blueLabel = record.blueLabel || ''
    $BlueTooth.blueType = record.blueType || 0
    $BlueTooth.wifiIp = record.wifiIp || ''
    $BlueTooth.wifiType = record.wifiType || 0
  },

  initBlueTooth: (): Promise<BluetoothFailure | undefined> => $BlueTooth.OpenBluetooth(),

  /** Resolves with the failure, or with `undefined` if Bluetooth is ready. */
  async OpenBluetooth(): Promise<BluetoothFailure | undefined> {
    if ($BlueTooth.isInit) return
    try {
      await radio().open()
      $BlueTooth.isInit = true
    } catch (error) {
      return toFailure(error)
    }
  },

  /** Resolves with a connection that is ready for labels, or with `undefined` if the printer was not reached. */
  async nextConnectItem(printer: Printer): Promise<Connection | undefined> {
    const unmask = showMask(t('info.connect'))
    try {
      const connection = await radio().connect({ id: printer.deviceId, name: printer.blueLabel })
      await connection.setMtu?.(160).catch(() => {})
      await promiseTimeout(1500)
      return await $BlueTooth.connectDeviceServices(connection, printer)
    } catch {
      return undefined
    } finally {
      unmask()
    }
  },

  /** Asks the printer for its services: printers take data only after that. */
  async connectDeviceServices(connection: Connection, printer: Printer): Promise<Connection | undefined> {
    try {
      await connection.services()
      await connection.characteristics(printer.serviceId)
      return connection
    } catch {
      await connection.close().catch(() => {})
    }
  },

  /** Writes the chunks, each after the printer has acknowledged the one before, and disconnects. */
  async disposeMsg(
    connection: Connection, printer: Printer, chunks: Uint8Array<ArrayBuffer>[], onWritten?: (count: number) => void,
  ): Promise<BluetoothFailure | undefined> {
    try {
      for (const [position, chunk] of chunks.entries()) {
        if (position) await promiseTimeout(1)
        await connection.send(printer.serviceId, printer.characteristicId, chunk)
        onWritten?.(position + 1)
      }
      // The printer is still printing what it has received.
      await promiseTimeout(2000)
    } catch (error) {
      return toFailure(error)
    } finally {
      await connection.close().catch(() => {})
    }
  },

  /**
   * Prints a job, given as Base64 text, after the jobs before it. Resolves with false if the printer was not reached. Throws an
   * error with the platform's text if the printer stopped half-way.
   */
  printJob(text: string): Promise<boolean> {
    // The job is written in this printer's language: it must not go to a printer that the user chooses while it waits.
    const printer = { ...$BlueTooth }
    return inTurn(async () => {
      const connection = await $BlueTooth.nextConnectItem(printer)
      if (!connection) return false
      const chunks = (text.match(/.{1,20}/g) ?? []).map(toBytes)
      const progress = showProgress(chunks.length)
      const failure = await $BlueTooth.disposeMsg(connection, printer, chunks, progress.update)
      progress.hide()
      if (failure) throw new Error(`${failure.errMsg} ${failure.errCode}`)
      return true
    })
  },
})

type Printer = Pick<PrinterSettings, 'deviceId' | 'blueLabel' | 'serviceId' | 'characteristicId'>

/** Connects to a device, does the work, and disconnects. */
export const withDevice = (device: FoundDevice, work: (connection: Connection) => Promise<void>) => inTurn(async () => {
  const unmask = showMask(t('info.connect'))
  try {
    const connection = await radio().connect(device)
    await work(connection).finally(() => connection.close())
  } finally {
    unmask()
  }
})

function showProgress(total: number) {
  let hide = showMask(t('info.send'))
  let shown = 0
  return {
    update(count: number) {
      const percent = Math.floor((count / total) * 100)
      if (total < longJob || percent === shown) return
      shown = percent
      const hideLast = hide
      hide = showMask(`${t('info.send')} ${percent}%`)
      hideLast()
    },
    hide: () => hide(),
  }
}
