export const errorListeners = new Set<(error: Error) => void>();

export function reportError(what: string, error?: unknown) {
  console.error(what, error ?? "");
  if (error instanceof Error) for (const listener of errorListeners) listener(error);
}

export function runSafely(what: string, callback: () => void) {
  try {
    callback();
  } catch (error) {
    reportError(what, error);
  }
}

export type MissingKind = "page" | "transition" | "animation" | "picture" | "file" | "sound" | "text";

export const missingListeners = new Set<(kind: MissingKind, name: string) => void>();

/** Players see no error, because the game continues without it; tests fail. */
export function reportMissing(kind: MissingKind, name: string) {
  for (const listener of missingListeners) listener(kind, name);
}
