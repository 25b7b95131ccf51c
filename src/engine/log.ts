/** Hear of every error that the client has survived. */
export const errorListeners = new Set<(error: Error) => void>();

/** Writes a failure that must not stop the client: what failed, and why. */
export function reportError(what: string, error?: unknown) {
  console.error(what, error ?? "");
  if (error instanceof Error) for (const listener of errorListeners) listener(error);
}

/** Runs a callback whose failure concerns nobody but its owner. */
export function attempt(what: string, callback: () => void) {
  try {
    callback();
  } catch (error) {
    reportError(what, error);
  }
}
