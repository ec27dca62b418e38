let last: Promise<unknown> = Promise.resolve()

/** Whoever talks to a printer waits until the one before has hung up: mixed bytes are a wasted roll. */
export function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
  const own = last.then(job)
  last = own.catch(() => {})
  return own
}
