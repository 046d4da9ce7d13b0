const PAUSE_MS = 2000

/** Makes the `$notMoreTap` of one screen or component: it is free again after 2 s and the end of the action. */
export function createNotMoreTap() {
  let noClick = true
  return async function $notMoreTap<Args extends unknown[]>(action: (...args: Args) => unknown, ...args: Args) {
    if (!noClick) return
    noClick = false
    const pause = new Promise((done) => setTimeout(done, PAUSE_MS))
    try {
      await action(...args)
    } finally {
      void pause.then(() => (noClick = true))
    }
  }
}

/** Drops the calls that come within `wait` of the last one that ran. */
export function throttle<Args extends unknown[], Result>(action: (...args: Args) => Result, wait = 1000) {
  let lastRun = -Infinity
  return (...args: Args) => {
    if (performance.now() - lastRun < wait) return
    lastRun = performance.now()
    return action(...args)
  }
}
