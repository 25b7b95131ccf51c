import type { Owner } from "./Player";

/** A record whose entries can be put back. */
export type Shelf = Record<string, unknown>;

/** Something that happens wholly or not at all: it notes what it may change, and holds what it would send. */
export class Action {
  /** Whose memories it has touched. */
  readonly owners = new Set<Owner>();
  /** Each of these sends a packet. */
  readonly held = { pushes: [] as (() => void)[], reply: [] as (() => void)[], after: [] as (() => void)[] };
  private readonly copies = new Map<Shelf, Map<string, string | undefined>>();

  constructor(
    /** Stands still while the action lasts. */
    readonly time: number,
    /** The action that this one is a step of. */
    readonly outer?: Action,
  ) {}

  hasMet(owner: Owner): boolean {
    return this.owners.has(owner) || this.outer?.hasMet(owner) === true;
  }

  /** Call before an entry may change. */
  keep(record: object, key: string) {
    const shelf = record as Shelf;
    const copies = this.copiesOf(shelf);
    if (!copies.has(key)) copies.set(key, JSON.stringify(shelf[key]));
  }

  undo() {
    for (const [shelf, copies] of this.copies)
      for (const [key, copy] of copies) {
        if (copy === undefined) delete shelf[key];
        else shelf[key] = refill(shelf[key], JSON.parse(copy));
      }
  }

  /** Throws if something was left in a memory that wouldn't survive a restart. */
  hasChanged() {
    let hasChanged = false;
    for (const [shelf, copies] of this.copies)
      for (const [key, copy] of copies) {
        if (JSON.stringify(shelf[key]) === copy) continue;
        JSON.stringify(shelf[key], (field, value) => plain(value, `${key}: ${field}`));
        hasChanged = true;
      }
    return hasChanged;
  }

  /** A step that went well stands or falls with the action around it. */
  passTo(outer: Action) {
    for (const owner of this.owners) outer.owners.add(owner);
    outer.held.pushes.push(...this.held.pushes);
    outer.held.after.push(...this.held.after);
    for (const [shelf, copies] of this.copies) {
      const older = outer.copiesOf(shelf);
      for (const [key, copy] of copies) if (!older.has(key)) older.set(key, copy);
    }
  }

  send() {
    for (const send of Object.values(this.held).flat()) send();
  }

  private copiesOf(shelf: Shelf) {
    const copies = this.copies.get(shelf) ?? new Map<string, string | undefined>();
    this.copies.set(shelf, copies);
    return copies;
  }
}

/** A memory stays the same object: the action around a failed step may hold it. */
function refill(memory: unknown, copy: unknown) {
  if (typeof memory !== "object" || memory === null) return copy;
  for (const key of Object.keys(memory)) Reflect.deleteProperty(memory, key);
  return Object.assign(memory, copy);
}

function plain(value: unknown, where: string) {
  const isLost =
    typeof value === "number"
      ? !Number.isFinite(value)
      : value instanceof Map || value instanceof Set || ArrayBuffer.isView(value);
  if (isLost) throw new Error(`the memory ${where} holds ${value}, which can't be stored`);
  return value;
}
