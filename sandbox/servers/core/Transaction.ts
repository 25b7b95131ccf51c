import type { Owner } from "./Player";
import { refuse } from "./refusal";

/** A record whose entries can be put back. */
export type RestorableRecord = Record<string, unknown>;

/** An entry's text before the action, and whether the action itself has looked at it, not just a step that is over. */
interface Copy {
  text?: string;
  isOpen: boolean;
}

/** Letters that what a player has may take: some ten times the usual. */
const MOST_REMEMBERED = 1_000_000;

/** The text of each entry since an action has last closed it. */
const texts = new WeakMap<object, Map<string, string | undefined>>();
/** All of a record as it was last stored, until an entry may have changed. */
const stored = new WeakMap<object, Uint8Array>();

/** Made anew only if the entry may have changed since. */
const textOf = (shelf: RestorableRecord, key: string, mayHaveChanged?: boolean) =>
  (mayHaveChanged ? undefined : texts.get(shelf)?.get(key)) ?? JSON.stringify(shelf[key]);

/** Call before an entry may change outside of an action. */
export function invalidateText(shelf: object, key: string) {
  texts.get(shelf)?.delete(key);
  stored.delete(shelf);
}

/** A record in JSON, as it is stored. Only what may have changed is put into text anew. */
export function serializeRecord(shelf: RestorableRecord) {
  const entries = () =>
    Object.keys(shelf).map((key) => `${JSON.stringify(key)}:${textOf(shelf, key) ?? null}`);
  const bytes = stored.get(shelf) ?? Buffer.from(`{${entries().join()}}`);
  stored.set(shelf, bytes);
  return bytes;
}

/**
 * The entries that have changed since an action has last closed them, or while it was only reading: a refusal wouldn't put
 * them back. There must be none; tests look.
 */
export const changedOutsideTransaction = (shelf: RestorableRecord) =>
  [...(texts.get(shelf) ?? [])]
    .filter(([key, text]) => JSON.stringify(shelf[key]) !== text)
    .map(([key]) => key);

/** Something that happens wholly or not at all: it notes what it may change, and holds what it would send. */
export class Transaction {
  /** Whose memories it has touched. */
  readonly owners = new Set<Owner>();
  /** Each of these sends a packet. */
  readonly queuedPackets = {
    pushes: [] as (() => void)[],
    reply: [] as (() => void)[],
    after: [] as (() => void)[],
  };
  private readonly copies = new Map<RestorableRecord, Map<string, Copy>>();
  /** The number of the word that is being told, if it has one. */
  reportNumber?: number;
  isReading = false;
  /** The memories of the player who has asked for it. They can't grow without an end. */
  asker?: RestorableRecord;

  constructor(
    /** Stands still while the action lasts. */
    readonly time: number,
    /** The action that this one is a step of. */
    readonly outer?: Transaction,
  ) {
    this.reportNumber = outer?.reportNumber;
  }

  isEnlisted(owner: Owner): boolean {
    return this.owners.has(owner) || this.outer?.isEnlisted(owner) === true;
  }

  /** Nothing changes meanwhile, so that no copies are needed. */
  reading = <Result>(question: () => Result) => this.during(true, question);

  /** In the midst of reading, something changes after all. */
  writing = <Result>(callback: () => Result) => this.during(false, callback);

  private during<Result>(isReading: boolean, callback: () => Result) {
    const before = this.isReading;
    this.isReading = isReading;
    try {
      return callback();
    } finally {
      this.isReading = before;
    }
  }

  /** Call before an entry may change. */
  snapshot(record: object, key: string) {
    if (this.isReading) return;
    const shelf = record as RestorableRecord;
    const copies = this.copiesOf(shelf);
    const copy = copies.get(key);
    if (copy?.isOpen) return;
    if (copy) copy.isOpen = true;
    else copies.set(key, { text: textOf(shelf, key, this.outer?.hasOpen(shelf, key)), isOpen: true });
  }

  /** Such an entry may have changed since its text was made. */
  private hasOpen(shelf: RestorableRecord, key: string): boolean {
    return this.copies.get(shelf)?.get(key)?.isOpen || this.outer?.hasOpen(shelf, key) === true;
  }

  undo() {
    for (const [shelf, copies] of this.copies)
      for (const [key, { text }] of copies) {
        invalidateText(shelf, key);
        if (text === undefined) delete shelf[key];
        else shelf[key] = refill(shelf[key], JSON.parse(text));
      }
  }

  /** Throws if something was left in a memory that wouldn't survive a restart. */
  hasChanged() {
    let hasChanged = false;
    for (const [shelf, copies] of this.copies) {
      const known = texts.get(shelf) ?? new Map<string, string | undefined>();
      texts.set(shelf, known);
      for (const [key, { text: before, isOpen }] of copies) {
        const text = textOf(shelf, key, isOpen);
        if (known.get(key) !== text) stored.delete(shelf);
        known.set(key, text);
        if (text === before) continue;
        hasChanged = true;
        if (shelf === this.asker && (text?.length ?? 0) > (before?.length ?? 0)) refuseIfFull(shelf);
        if (isOpen && text && LOSSES.test(text))
          JSON.stringify(shelf[key], (field, value) => plain(value, `${key}: ${field}`));
      }
    }
    return hasChanged;
  }

  /** A step that went well stands or falls with the action around it. */
  mergeInto(outer: Transaction) {
    for (const owner of this.owners) outer.owners.add(owner);
    outer.queuedPackets.pushes.push(...this.queuedPackets.pushes);
    outer.queuedPackets.after.push(...this.queuedPackets.after);
    for (const [shelf, copies] of this.copies) {
      const older = outer.copiesOf(shelf);
      for (const [key, { text }] of copies) if (!older.has(key)) older.set(key, { text, isOpen: false });
    }
  }

  send() {
    for (const send of Object.values(this.queuedPackets).flat()) send();
  }

  private copiesOf(shelf: RestorableRecord) {
    const copies = this.copies.get(shelf) ?? new Map<string, Copy>();
    this.copies.set(shelf, copies);
    return copies;
  }
}

function refuseIfFull(shelf: RestorableRecord) {
  const size = Object.keys(shelf).reduce((sum, key) => sum + (textOf(shelf, key)?.length ?? 0), 0);
  if (size > MOST_REMEMBERED) refuse("NotEnoughSpace");
}

/** A memory stays the same object: the action around a failed step may hold it. */
function refill(memory: unknown, copy: unknown) {
  if (typeof memory !== "object" || memory === null) return copy;
  for (const key of Object.keys(memory)) Reflect.deleteProperty(memory, key);
  return Object.assign(memory, copy);
}

/** What JSON makes of a value that it can't hold. */
const LOSSES = /null|\{\}|\{"0":/;

function plain(value: unknown, where: string) {
  const isLost =
    typeof value === "number"
      ? !Number.isFinite(value)
      : value instanceof Map || value instanceof Set || ArrayBuffer.isView(value);
  if (isLost) throw new Error(`the memory ${where} holds ${value}, which can't be stored`);
  return value;
}
