import { inTime } from './plugins'

export interface FoundDevice { id: string; name: string }

export interface Characteristic { uuid: string; read: boolean; write: boolean }

/** Bluetooth LE, from the browser or from the native app around these pages, which rejects with objects that have an `errMsg`. */
export interface Radio {
  /** Fails while Bluetooth is off. */
  open: () => Promise<void>
  close: () => Promise<void>
  /** Reports devices, some of them repeatedly, until the search ends or is stopped. */
  scan: (onFound: (devices: FoundDevice[]) => void) => Promise<void>
  stopScan: () => Promise<void>
  connect: (device: FoundDevice) => Promise<Connection>
}

export interface Connection {
  /** Missing if the platform sets the packet size by itself. */
  setMtu?: (bytes: number) => Promise<void>
  /** Returns the ids of the services. */
  services: () => Promise<string[]>
  characteristics: (service: string) => Promise<Characteristic[]>
  /** Resolves when the device has acknowledged the bytes. */
  send: (service: string, characteristic: string, bytes: Uint8Array<ArrayBuffer>) => Promise<void>
  close: () => Promise<void>
}

/** Carries the platform's error text and number, in a browser those of the `DOMException`. */
export class BluetoothFailure extends Error {
  constructor(readonly errMsg: string, readonly errCode: number, readonly errno = errCode) {
    super(errMsg)
  }
}
export const bluetoothOff = 1500102
/** Phones search for devices only while their location service is on. */
export const locationOff = 1509008
export const noBluetooth = 9

export const radio = (): Radio => window.appHost?.bluetooth ?? browserRadio

/** What we use of the browser's Bluetooth, which its own types leave out. */
interface BrowserBluetooth {
  getAvailability: () => Promise<boolean>
  getDevices?: () => Promise<BrowserDevice[]>
  requestDevice: (wanted: { optionalServices: string[]; acceptAllDevices?: true; filters?: { name: string }[] }) => Promise<BrowserDevice>
}
interface BrowserDevice { id: string; name?: string; gatt: BrowserServer }
interface BrowserServer {
  connect: () => Promise<unknown>
  disconnect: () => void
  getPrimaryServices: () => Promise<BrowserService[]>
  getPrimaryService: (id: string) => Promise<BrowserService>
}
interface BrowserService { uuid: string; getCharacteristics: () => Promise<BrowserCharacteristic[]> }
interface BrowserCharacteristic {
  uuid: string
  properties: { read: boolean; write: boolean }
  writeValueWithResponse: (bytes: Uint8Array<ArrayBuffer>) => Promise<void>
}

/** The services that label printers are known to use. Browsers give access only to services that are named beforehand. */
const printerServices = new Set([
  '0000ff00-0000-1000-8000-00805f9b34fb', '0000ffe0-0000-1000-8000-00805f9b34fb', '0000fff0-0000-1000-8000-00805f9b34fb',
  '000018f0-0000-1000-8000-00805f9b34fb', '49535343-fe7d-4ae5-8fa9-9fafd205e455', 'e7810a71-73ae-499d-8c15-faa9aef0c3f2',
])
/** Names the service of the user's own printer, too. */
export function addPrinterService(id: string) {
  // Apple's phones store some ids in a short form, for which a browser would refuse them all.
  if (id.length === 36) printerServices.add(id.toLowerCase())
}

/** Devices that the user has chosen since the app started, by each id that leads to them. */
const chosen = new Map<string, BrowserDevice>()

const browserRadio: Radio = {
  async open() {
    const bluetooth = browserBluetooth()
    if (!bluetooth) throw new BluetoothFailure('not supported', noBluetooth)
    if (!await bluetooth.getAvailability()) throw new BluetoothFailure('off', bluetoothOff)
  },
  close: () => Promise.resolve(),

  /** The browser searches in its own window, where the user chooses one device. */
  async scan(onFound) {
    try {
      const device = await choose({ acceptAllDevices: true })
      onFound([{ id: device.id, name: device.name ?? '' }])
    } catch (error) {
      if (!isClosedByUser(error)) throw toFailure(error)
    }
  },
  stopScan: () => Promise.resolve(),

  async connect(wanted) {
    try {
      const { gatt } = await find(wanted)
      await connectServer(gatt)
      return connection(gatt)
    } catch (error) {
      throw toFailure(error)
    }
  },
}

const browserBluetooth = () => (navigator as { bluetooth?: BrowserBluetooth }).bluetooth

async function choose(wanted: { acceptAllDevices: true } | { filters: { name: string }[] }) {
  const device = await browserBluetooth()!.requestDevice({ ...wanted, optionalServices: [...printerServices] })
  chosen.set(device.id, device)
  return device
}

/** Finds a device by its id. After a reload many browsers have forgotten the permission: the user chooses it once more. */
async function find({ id, name }: FoundDevice) {
  const known = chosen.get(id) ?? (await browserBluetooth()?.getDevices?.())?.find((device) => device.id === id)
  const device = known ?? await choose(name ? { filters: [{ name }] } : { acceptAllDevices: true })
  chosen.set(id, device)
  return device
}

/** Connects within 20 seconds. The browser itself would wait for ever. */
async function connectServer(server: BrowserServer) {
  try {
    await inTime(20_000, server.connect(), new BluetoothFailure('timeout', 23))
  } catch (error) {
    server.disconnect()
    throw error
  }
}

function connection(server: BrowserServer): Connection {
  const found = new Map<string, Promise<BrowserCharacteristic[]>>()
  const characteristics = (service: string) => {
    const id = service.toLowerCase()
    if (!found.has(id)) found.set(id, server.getPrimaryService(id).then((owner) => owner.getCharacteristics()))
    return found.get(id)!
  }
  return {
    services: () => orFailure(async () => (await server.getPrimaryServices()).map(({ uuid }) => uuid)),
    characteristics: (service) => orFailure(async () =>
      (await characteristics(service)).map(({ uuid, properties: { read, write } }) => ({ uuid, read, write }))),
    send: (service, id, bytes) => orFailure(async () => {
      const target = (await characteristics(service)).find(({ uuid }) => uuid === id.toLowerCase())
      if (!target) throw new BluetoothFailure('no characteristic', 8)
      await target.writeValueWithResponse(bytes)
    }),
    close: () => Promise.resolve(server.disconnect()),
  }
}

async function orFailure<Result>(run: () => Promise<Result>): Promise<Result> {
  try {
    return await run()
  } catch (error) {
    throw toFailure(error)
  }
}

const isClosedByUser = (error: unknown) => error instanceof DOMException && error.name === 'NotFoundError'

export function toFailure(error: unknown): BluetoothFailure {
  if (error instanceof BluetoothFailure) return error
  if (error instanceof DOMException) return new BluetoothFailure(error.message, error.code)
  const { errMsg = String(error), errCode = 0, errno } = error as Partial<BluetoothFailure>
  return new BluetoothFailure(errMsg, errCode, errno)
}
