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
    if (process.ppid === ppid && isRunning(ppid)) return;
    clearInterval(timer);
    stop();
  }, PAUSE).unref();
}

/** Where the parent's number stays when it has gone, as on Windows. */
function isRunning(pid: number) {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code !== "ESRCH";
  }
}
