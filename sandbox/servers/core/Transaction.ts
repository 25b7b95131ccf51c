import type { Owner } from "./Player";
import { refuse } from "./refusal";

/** Mostly the stored state of a player or realm. */
export type RestorableRecord = Record<string, unknown>;

/**
 * `text`: the entry's JSON before the transaction. `isOpen`: true if this transaction itself has read the entry, and
 * may have changed it, so that its JSON in `cachedTexts` may be outdated. False if only a nested, completed transaction
 * has read it.
 */
interface EntryCopy {
  text?: string;
  isOpen: boolean;
}

/** Of a player's stored state, in characters of JSON. */
const MAX_STATE_LENGTH = 1_000_000;

/** JSON of the entries of each record, as of the last transaction that used them. */
const cachedTexts = new WeakMap<object, Map<string, string | undefined>>();
/** Whole JSON of each record, kept for the next saves until an entry may have changed. */
const savedRecords = new WeakMap<object, Uint8Array>();

const textOf = (storage: RestorableRecord, key: string, mayHaveChanged?: boolean) =>
  (mayHaveChanged ? undefined : cachedTexts.get(storage)?.get(key)) ?? JSON.stringify(storage[key]);

/** Call this before an entry changes outside of a transaction. */
export function invalidateText(storage: object, key: string) {
  cachedTexts.get(storage)?.delete(key);
  savedRecords.delete(storage);
}

export function serializeRecord(storage: RestorableRecord) {
  const entries = () =>
    Object.keys(storage).map((key) => `${JSON.stringify(key)}:${textOf(storage, key) ?? null}`);
  const bytes = savedRecords.get(storage) ?? Buffer.from(`{${entries().join()}}`);
  savedRecords.set(storage, bytes);
  return bytes;
}

/**
 * Keys of entries that were changed unnoticed: after their transaction, or while one was read-only. Such changes can't
 * be rolled back, so tests check that there are none.
 */
export const changedOutsideTransaction = (storage: RestorableRecord) =>
  [...(cachedTexts.get(storage) ?? [])]
    .filter(([key, text]) => JSON.stringify(storage[key]) !== text)
    .map(([key]) => key);

/** Keeps copies of the stored state that it may change, for a rollback, and sends its packets only at the end. */
export class Transaction {
  /** Whose stored state the transaction has used. */
  readonly owners = new Set<Owner>();
  /** Those whose due alarms have been handled, or are just being handled. */
  readonly upToDate = new Set<Owner>();
  /** Records. Filled by `hasChanged` and `undo`. */
  readonly changed = new Set<object>();
  /** Sent in this order. */
  readonly queuedPackets = {
    pushes: [] as (() => void)[],
    reply: [] as (() => void)[],
    after: [] as (() => void)[],
  };
  private readonly copies = new Map<RestorableRecord, Map<string, EntryCopy>>();
  /** See `WorldApi`. */
  reportNumber?: number;
  isReading = false;
  /** Its size is limited, so that a client can't fill the disk. */
  requesterState?: RestorableRecord;

  constructor(
    /** What `now()` returns during the transaction. */
    readonly time: number,
    readonly outer?: Transaction,
  ) {
    this.reportNumber = outer?.reportNumber;
  }

  isUpToDate(owner: Owner): boolean {
    return this.upToDate.has(owner) || this.outer?.isUpToDate(owner) === true;
  }

  runReadOnly = <Result>(callback: () => Result) => this.during(true, callback);

  /** Within read-only code. */
  runWritable = <Result>(callback: () => Result) => this.during(false, callback);

  private during<Result>(isReading: boolean, callback: () => Result) {
    const before = this.isReading;
    this.isReading = isReading;
    try {
      return callback();
    } finally {
      this.isReading = before;
    }
  }

  /** Call this before an entry may change. */
  snapshot(record: object, key: string) {
    if (this.isReading) return;
    const storage = record as RestorableRecord;
    const copies = this.copiesOf(storage);
    const copy = copies.get(key);
    if (copy?.isOpen) return;
    if (copy) copy.isOpen = true;
    else copies.set(key, { text: textOf(storage, key, this.outer?.hasOpen(storage, key)), isOpen: true });
  }

  mayHaveChanged(record: object): boolean {
    return this.copies.has(record as RestorableRecord) || this.outer?.mayHaveChanged(record) === true;
  }

  hasChangedEntries(record: object, ignored: readonly string[]) {
    const storage = record as RestorableRecord;
    return [...(this.copies.get(storage) ?? [])].some(
      ([key, { text, isOpen }]) => !ignored.includes(key) && textOf(storage, key, isOpen) !== text,
    );
  }

  private hasOpen(storage: RestorableRecord, key: string): boolean {
    return this.copies.get(storage)?.get(key)?.isOpen || this.outer?.hasOpen(storage, key) === true;
  }

  undo() {
    for (const [storage, copies] of this.copies)
      for (const [key, { text }] of copies) {
        this.changed.add(storage);
        invalidateText(storage, key);
        if (text === undefined) delete storage[key];
        else storage[key] = restoreInPlace(storage[key], JSON.parse(text));
      }
  }

  /**
   * Throws if the state now holds a value that JSON can't store, such as NaN, or if the requester's has grown too
   * large.
   */
  hasChanged() {
    for (const [storage, copies] of this.copies) {
      const known = cachedTexts.get(storage) ?? new Map<string, string | undefined>();
      cachedTexts.set(storage, known);
      for (const [key, { text: before, isOpen }] of copies) {
        const text = textOf(storage, key, isOpen);
        if (known.get(key) !== text) savedRecords.delete(storage);
        known.set(key, text);
        if (text === before) continue;
        this.changed.add(storage);
        if (storage === this.requesterState && (text?.length ?? 0) > (before?.length ?? 0))
          refuseIfFull(storage);
        if (isOpen && text && UNSTORABLE.test(text))
          JSON.stringify(storage[key], (field, value) => requireStorable(value, `${key}: ${field}`));
      }
    }
    return this.changed.size > 0;
  }

  /** The outer transaction may still roll back what this one has changed. */
  mergeInto(outer: Transaction) {
    for (const owner of this.owners) outer.owners.add(owner);
    for (const owner of this.upToDate) outer.upToDate.add(owner);
    outer.queuedPackets.pushes.push(...this.queuedPackets.pushes);
    outer.queuedPackets.after.push(...this.queuedPackets.after);
    for (const [storage, copies] of this.copies) {
      const older = outer.copiesOf(storage);
      for (const [key, { text }] of copies) if (!older.has(key)) older.set(key, { text, isOpen: false });
    }
  }

  send() {
    for (const send of Object.values(this.queuedPackets).flat()) send();
  }

  private copiesOf(storage: RestorableRecord) {
    const copies = this.copies.get(storage) ?? new Map<string, EntryCopy>();
    this.copies.set(storage, copies);
    return copies;
  }
}

function refuseIfFull(storage: RestorableRecord) {
  const size = Object.keys(storage).reduce((sum, key) => sum + (textOf(storage, key)?.length ?? 0), 0);
  if (size > MAX_STATE_LENGTH) refuse("NotEnoughSpace");
}

/** Keeps the object itself, because code of the outer transaction may hold a reference to it. */
function restoreInPlace(target: unknown, copy: unknown) {
  if (typeof target !== "object" || target === null) return copy;
  if (Array.isArray(target)) target.length = 0;
  for (const key of Object.keys(target)) Reflect.deleteProperty(target, key);
  return Object.assign(target, copy);
}

/** Matches JSON that may come from values that JSON can't store, such as NaN, Map or typed arrays. */
const UNSTORABLE = /null|\{\}|\{"0":/;

function requireStorable(value: unknown, where: string) {
  const isLost =
    typeof value === "number"
      ? !Number.isFinite(value)
      : value instanceof Map || value instanceof Set || ArrayBuffer.isView(value);
  if (isLost) throw new Error(`the stored state ${where} contains ${value}, which can't be stored as JSON`);
  return value;
}
