/**
 * Logs errors and passes them to the registered listeners, which hear only of real `Error`
 * objects; `runSafely` reports what its callback throws.
 */
export const errorListeners = new Set<(error: Error) => void>();

export function reportError(what: string, error?: unknown) {
  console.error(what, error ?? "");
  if (error instanceof Error) for (const listener of errorListeners) listener(error);
}

/** Returns whether it succeeded. */
export function runSafely(what: string, callback: () => void) {
  try {
    callback();
    return true;
  } catch (error) {
    reportError(what, error);
    return false;
  }
}
