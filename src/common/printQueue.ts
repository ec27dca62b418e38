let last: Promise<unknown> = Promise.resolve()

/** Runs printer jobs one after the other. Jobs that run at the same time would mix their bytes and waste a roll of labels. */
export function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
  const own = last.then(job)
  last = own.catch(() => {})
  return own
}
