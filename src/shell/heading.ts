type Asking = typeof DeviceOrientationEvent & { requestPermission?: () => Promise<string> }
type Turned = DeviceOrientationEvent & { webkitCompassHeading?: number }

/**
 * Tells where the phone points, in steps of 5 degrees from north, until the returned function is called. iPhones have to be
 * asked, and only a tap may do that. Settles with nothing where it is not allowed.
 */
export async function watchHeading(then: (degrees: number) => void): Promise<(() => void) | undefined> {
  const { requestPermission } = (window.DeviceOrientationEvent ?? {}) as Asking
  if (!window.DeviceOrientationEvent) return
  if (requestPermission && await requestPermission.call(DeviceOrientationEvent).catch(() => '') !== 'granted') return
  const kind = 'ondeviceorientationabsolute' in window ? 'deviceorientationabsolute' : 'deviceorientation'
  let last = 0
  const turn = (event: Event) => {
    const { webkitCompassHeading, alpha } = event as Turned
    const degrees = webkitCompassHeading ?? (alpha === null ? undefined : 360 - alpha)
    // A map that follows every tremble of a hand cannot be read.
    if (degrees === undefined || event.timeStamp - last < 1000) return
    last = event.timeStamp
    then(Math.floor(degrees / 5) * 5 % 360)
  }
  addEventListener(kind, turn)
  return () => removeEventListener(kind, turn)
}
