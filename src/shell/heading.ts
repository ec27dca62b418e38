type Asking = typeof DeviceOrientationEvent & { requestPermission?: () => Promise<string> }
type Turned = DeviceOrientationEvent & { webkitCompassHeading?: number }

/**
 * Calls `then` with the direction in which the phone points, in degrees from north (steps of 5), until the returned function is
 * called. Call it in a tap handler: iPhones ask the user for permission only then. Resolves with `undefined` if it is refused.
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
    // Once a second is enough: a map that follows every tremble of the hand cannot be read.
    if (degrees === undefined || event.timeStamp - last < 1000) return
    last = event.timeStamp
    then(Math.floor(degrees / 5) * 5 % 360)
  }
  addEventListener(kind, turn)
  return () => removeEventListener(kind, turn)
}
