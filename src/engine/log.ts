/** Hear of every error that the client has survived. */
export const errorListeners = new Set<(error: Error) => void>();

/** Writes a failure that must not stop the client: what failed, and why. */
export function reportError(what: string, error?: unknown) {
  console.error(what, error ?? "");
  if (error instanceof Error) for (const listener of errorListeners) listener(error);
}

/** Runs a callback whose failure concerns nobody but its owner. */
export function runSafely(what: string, callback: () => void) {
  try {
    callback();
  } catch (error) {
    reportError(what, error);
  }
}

export type MissingKind = "page" | "transition" | "animation" | "picture" | "file" | "sound" | "text";

/** Hear of what was asked for by name and doesn't exist. */
export const missingListeners = new Set<(kind: MissingKind, name: string) => void>();

/** Players get along without the thing and are told nothing; tests are less forgiving. */
export function reportMissing(kind: MissingKind, name: string) {
  for (const listener of missingListeners) listener(kind, name);
}
