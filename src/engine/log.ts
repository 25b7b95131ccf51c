/** Writes a failure that must not stop the client: what failed, and why. */
export function reportError(what: string, error?: unknown) {
  console.error(what, error ?? "");
}

/** Runs a callback whose failure concerns nobody but its owner. */
export function attempt(what: string, callback: () => void) {
  try {
    callback();
  } catch (error) {
    reportError(what, error);
  }
}
