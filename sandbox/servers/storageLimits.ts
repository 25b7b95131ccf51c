import type { Sender } from "./OriginCheck";

interface StorageLimit {
  /** What a device may store even if `all` is exceeded. */
  always: number;
  each: number;
  all: number;
}

/** What devices can store on the server without proving who they are. */
export const STORAGE_LIMITS = {
  /** Problem reports and orders, by the length of their JSON. `always` is enough for the longest report. */
  post: { always: 70_000, each: 200_000, all: 4_000_000 },
  /** New characters per day. */
  characters: { always: 3, each: 30, all: 100 },
};

/** `own` and `together` are the new totals of this device and of all. */
export function fitsStorageLimit(
  { always, each, all }: StorageLimit,
  { isOnServerMachine }: Sender,
  own: number,
  together: number,
) {
  return own <= each && (isOnServerMachine || own <= always || together <= all);
}
