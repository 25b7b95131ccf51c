export { errorListeners, reportError, runSafely } from "#host";

export type MissingKind = "page" | "transition" | "animation" | "picture" | "file" | "sound" | "text";

export const missingListeners = new Set<(kind: MissingKind, name: string) => void>();

/** Players see no error, because the game continues without it; tests fail. */
export function reportMissing(kind: MissingKind, name: string) {
  for (const listener of missingListeners) listener(kind, name);
}
