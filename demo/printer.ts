import { reactive } from 'vue'
import type { Connection, Radio } from '../src/shell/bluetooth'

/** What a phone says when a write fails; `connect` fails the same way while the printer is off. */
const failure = (errMsg: string, errCode: number) => Object.assign(new Error(errMsg), { errMsg, errCode })

/** A Bluetooth printer of paper: it shows what it receives, and fails as real ones do. */
export function fakePrinter() {
  const printer = reactive({
    isOff: false,
    /** Number of the write that is refused; 0 = none. */
    refusesAt: 0,
    writes: 0,
    /** Bytes of the last job. */
    received: [] as number[],
    calls: [] as string[],
    text: () => new TextDecoder('gb2312').decode(new Uint8Array(printer.received)),
  })
  const call = (name: string) => {
    printer.calls.push(name)
    return Promise.resolve()
  }
  const connection: Connection = {
    setMtu: (bytes) => call(`mtu ${bytes}`),
    services: () => call('services').then(() => ['0000FF00-0000-1000-8000-00805F9B34FB', '0000180A-0000-1000-8000-00805F9B34FB']),
    characteristics: (service) => call(`characteristics ${service}`).then(() => [
      { uuid: '0000FF02-0000-1000-8000-00805F9B34FB', read: false, write: true },
      { uuid: '0000FF01-0000-1000-8000-00805F9B34FB', read: true, write: false },
    ]),
    send: (_service, characteristic, bytes) => {
      printer.writes += 1
      printer.calls.push(`write ${characteristic.slice(0, 8)} ${bytes.length}`)
      if (printer.writes === printer.refusesAt) return Promise.reject(failure('write failed', 10008))
      printer.received.push(...bytes)
      return new Promise((acknowledge) => { setTimeout(acknowledge, 5) })
    },
    close: () => call('close'),
  }
  const radio: Radio = {
    open: () => (printer.isOff ? Promise.reject(failure('off', 1500102)) : call('open')),
    close: () => call('close radio'),
    scan: (onFound) => {
      onFound([{ id: 'paper-1', name: 'P50-0001' }, { id: 'nameless', name: '' }])
      onFound([{ id: 'paper-2', name: 'P50-0001' }, { id: 'paper-3', name: 'N31BT' }])
      return call('scan')
    },
    stopScan: () => call('stop scan'),
    connect: async ({ id }) => {
      await call(`connect ${id}`)
      if (printer.isOff) throw failure('connection failed', 10003)
      Object.assign(printer, { received: [], writes: 0 })
      return connection
    },
  }
  return { printer, radio }
}
