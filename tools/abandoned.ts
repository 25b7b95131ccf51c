/** Milliseconds between two looks. */
const PAUSE = 500;

/**
 * Calls back when npm has been ended: it tells only the shell between it and this process, which goes without a word.
 * Whoever was started in another way may outlive whoever did it.
 */
export function whenAbandoned(stop: () => void) {
  if (!process.env.npm_lifecycle_event) return;
  const { ppid } = process;
  const timer = setInterval(() => {
    if (process.ppid === ppid) return;
    clearInterval(timer);
    stop();
  }, PAUSE).unref();
}
