import { constants } from "node:buffer";
import { randomBytes } from "node:crypto";
import {
  chownSync,
  copyFileSync,
  existsSync,
  lstatSync,
  readFileSync,
  readlinkSync,
  renameSync,
  statSync,
} from "node:fs";
import { open, rename, rm, writeFile } from "node:fs/promises";
import { dirname, resolve } from "node:path";
import { getHeapStatistics } from "node:v8";
import type { ServerClock } from "./clock";
import { serializeRecord } from "./core/Transaction";
import { formatDateTime } from "./core/time";
import { lockStateFile } from "./lockStateFile";
import { StartupError, withStateFile } from "./StartupError";

/** A player's character on one game server. */
export interface PlayerRecord {
  id: number;
  account: string;
  /** The server that hosts the character. */
  serverId: number;
  /** The server it was created on, which may have moved in with the other since. */
  homeId: number;
  name: string;
  createdAt: number;
  /** The address of the device on which it was made, if that is another than this machine. */
  madeAt?: string;
  lastLogin: number;
  /** A tester has put the character aside: its account doesn't see it. */
  isDeleted?: boolean;
  /** Milliseconds in the game: in all, and on the day of the last stay. */
  online?: { total: number; today: number; until: number };
  /** As the client last reported it, for the server list. */
  summary?: { combat: string; level: number; sex: number; photo: string };
  /** What each feature remembers, by feature name. */
  features: Record<string, unknown>;
}

/** What the players of one server have in common. */
export interface RealmRecord {
  id: number;
  features: Record<string, unknown>;
  /** The players whom the computer runs. */
  fellows: PlayerRecord[];
}

/** What has come without a login. */
export interface Submission {
  /** Older ones don't know. */
  createdAt?: number;
  /** The address of the device. */
  from?: string;
}

/** A problem report of a player, as the web backend hands it out. */
export interface Feedback extends Submission {
  id: number;
  /** An account, or the device of somebody who was not logged in. */
  owner: string;
  title: string;
  content: string;
  createdAt: number;
  isRead: boolean;
  hasPicture: boolean;
}

/** What survives a restart of the sandbox. */
export interface WorldState {
  /** Signs logins, so that nobody can make one up. */
  secret: string;
  /** When the world began. */
  openedAt: number;
  /** Milliseconds by which testers have put its clock forward. */
  ahead: number;
  /** By how much more it is ahead of the machine's since dates have gone back, and was before, least first. */
  leads: number[];
  /** The latest time that its clock has shown. */
  latest: number;
  /** All dice come from it. */
  seed: string;
  players: PlayerRecord[];
  realms: RealmRecord[];
  feedback: Feedback[];
  orders: Order[];
}

/** A purchase that a platform is to take the money for. `expand` names the offer; diamonds need none. */
export interface Order extends Submission {
  id: string;
  playerId: number;
  product: string;
  money: number;
  expand?: string;
}

const SAVE_DELAY = 500;
/** A large world is written less often, to spare the disk. */
const DELAY_PER_MEGABYTE = 700;
/** Memory that each byte of the file takes while it is read. */
const MEMORY_PER_BYTE = 6;
/** Bytes that can be read again, and those from which on the log warns. */
const MOST = Math.min(constants.MAX_STRING_LENGTH, getHeapStatistics().heap_size_limit / MEMORY_PER_BYTE);
const LARGE = MOST / 2;
/** Milliseconds of preparing the text between which everybody else has a turn. */
const AT_A_STRETCH = 10;
/** Bytes that are written at a time. */
const BLOCK = 1_000_000;
/** Milliseconds until a file that couldn't be written is tried again. */
const RETRY = 10_000;

/** The kind of a value, or the fields that a record must have. */
type Shape = "string" | "number" | "list" | { [field: string]: Shape };

const PLAYER: Shape = {
  id: "number",
  account: "string",
  serverId: "number",
  homeId: "number",
  name: "string",
  createdAt: "number",
  lastLogin: "number",
  features: {},
};

const STATE: { [Field in keyof WorldState]: Shape } = {
  secret: "string",
  openedAt: "number",
  ahead: "number",
  leads: "list",
  latest: "number",
  seed: "string",
  players: "list",
  realms: "list",
  feedback: "list",
  orders: "list",
};

/** What an entry of each list must have. */
const ENTRIES: { [Field in keyof WorldState]?: Shape } = {
  players: PLAYER,
  realms: { id: "number", features: {}, fellows: "list" },
  feedback: { id: "number", owner: "string", title: "string", content: "string", createdAt: "number" },
  orders: { id: "string", playerId: "number" },
};

/** Keeps the world's state in one JSON file, or in memory alone. */
export class Store {
  readonly state: WorldState;
  /** Hears when progress is no longer kept, and when it is again. */
  onSaveStatusChange?: (isKept: boolean) => void;
  private file?: string;
  private cancelSave?: () => void;
  private readonly unlock?: () => void;
  private hasChanged = false;
  private bytes = 0;
  /** The last write, once it has begun; one follows the other. */
  private saving = Promise.resolve();
  private savedAt: number;
  private failure?: Error;

  constructor(
    private clock: ServerClock,
    /** Its file, or what a world in memory begins with. */
    kept?: string | WorldState,
  ) {
    this.savedAt = clock.now();
    if (typeof kept === "object") {
      this.state = kept;
      return;
    }
    const file = kept;
    if (file) {
      const own = withStateFile(file, () => withoutLinks(file));
      this.unlock = withStateFile(file, () => lockStateFile(own));
      this.file = own;
    }
    try {
      this.state = this.load(this.anew());
    } catch (error) {
      this.unlock?.();
      throw error;
    }
  }

  private anew(): WorldState {
    const { clock, file } = this;
    return {
      secret: randomBytes(32).toString("hex"),
      openedAt: clock.now(),
      ahead: 0,
      leads: [],
      latest: 0,
      // A world that is forgotten again is a test's, and has the same luck every time.
      seed: file ? randomBytes(8).toString("hex") : "",
      players: [],
      realms: [],
      feedback: [],
      orders: [],
    };
  }

  get canSave() {
    return this.failure === undefined;
  }

  /** Call after a change; many changes make one write. */
  scheduleSave() {
    this.hasChanged = true;
    this.saveIn(Math.max(SAVE_DELAY, (DELAY_PER_MEGABYTE * this.bytes) / 1e6));
  }

  /** Writes once more, and leaves the file to the next sandbox. Rejected if something is lost. */
  async close() {
    const { file } = this;
    // Nothing else begins to write from now on.
    this.file = undefined;
    this.cancelSave?.();
    await this.saving;
    try {
      // The last time takes nothing from memory.
      await this.save(file, (features) => Buffer.from(JSON.stringify(features)));
    } catch (error) {
      if (this.hasChanged)
        throw new Error(
          `All progress since ${formatDateTime(this.savedAt)} is lost: ${(error as Error).message}`,
        );
    } finally {
      this.unlock?.();
    }
  }

  private saveIn(milliseconds: number) {
    if (!this.file) return;
    this.cancelSave ??= this.clock.after(milliseconds, () => {
      this.cancelSave = undefined;
      this.saving = this.saving.then(() => this.saveOrComplain());
    });
  }

  /** With a full disk the game goes on. */
  private async saveOrComplain() {
    try {
      await this.prepare();
      await this.save();
    } catch (error) {
      this.saveIn(RETRY);
      this.complain(error as Error);
    }
  }

  private complain(failure?: Error) {
    if (!failure === this.canSave) return;
    this.failure = failure;
    if (failure) console.error(`Progress isn't kept: ${failure.message}. The game goes on, and tries again.`);
    else console.error("Progress is kept again.");
    this.onSaveStatusChange?.(this.canSave);
  }

  /** Puts into text what may have changed, while the game goes on. What changes meanwhile is little. */
  private async prepare() {
    let begun = performance.now();
    for (const _part of partsOf(this.state)) {
      if (performance.now() - begun < AT_A_STRETCH) continue;
      await new Promise((resolve) => setImmediate(resolve));
      begun = performance.now();
    }
  }

  private async save(file = this.file, write = serializeRecord) {
    if (!file) return;
    // All of one moment.
    const parts = [...partsOf(this.state, write)];
    const [savedAt, hadChanged] = [this.clock.now(), this.hasChanged];
    this.hasChanged = false;
    try {
      this.measure(file, parts);
      await replaceFile(file, parts);
    } catch (error) {
      this.hasChanged ||= hadChanged;
      throw error;
    }
    this.savedAt = savedAt;
    this.complain();
  }

  /** Says in time what to do about a world that grows too large. */
  private measure(file: string, parts: Uint8Array[]) {
    const before = this.bytes;
    this.bytes = parts.reduce((sum, { length }) => sum + length, 0);
    const [now, most] = [this.bytes, MOST].map((bytes) => `${Math.round(bytes / 1e6)} MB`);
    if (this.bytes > MOST)
      throw new Error(`the world takes ${now}, and no more than ${most} could be read again`);
    if (this.bytes > LARGE && before <= LARGE)
      console.error(
        `${file} has grown to ${now}. From ${most} on nothing more is kept. Before that, stop the sandbox and set STATE_FILE to a new file for a new world, or take characters whom nobody plays out of the list "players" in this one.`,
      );
  }

  private load(fresh: WorldState): WorldState {
    const { file } = this;
    if (!file || !existsSync(file)) return fresh;
    const text = withStateFile(file, () => readFileSync(file, "utf8"));
    try {
      const stored = JSON.parse(text);
      expectShape(stored, { secret: "string", players: "list", realms: "list" }, "it");
      // An older version may have stored less.
      const state: WorldState = { ...fresh, ...stored };
      expectShape(state, STATE, "it");
      return this.withoutBroken(file, state);
    } catch (error) {
      if (error instanceof StartupError) throw error;
      const aside = freeName(file);
      withStateFile(file, () => renameSync(file, aside));
      console.error(
        `${file} can't be understood: ${(error as Error).message}. It is ${aside} now, and the world starts anew.`,
      );
      return fresh;
    }
  }

  /** What one record lacks costs only that record. */
  private withoutBroken(file: string, state: WorldState) {
    const faults: string[] = [];
    for (const [list, shape] of Object.entries(ENTRIES) as [keyof WorldState, Shape][]) {
      const whole = (state[list] as unknown[]).filter((entry, i) => {
        try {
          expectShape(entry, shape, `${list}.${i}`);
          return true;
        } catch (error) {
          faults.push((error as Error).message);
          return false;
        }
      });
      Object.assign(state, { [list]: whole });
    }
    if (faults.length > 0) {
      const aside = freeName(file);
      withStateFile(file, () => copyFileSync(file, aside));
      console.error(`${file} has incomplete records, which stay in ${aside}: ${faults.join(", ")}.`);
    }
    return state;
  }
}

/** The state as JSON. What players and realms remember makes nearly all of it. */
function* partsOf({ players, realms, ...rest }: WorldState, write = serializeRecord): Iterable<Uint8Array> {
  function* partsOfRecord({ features, ...fields }: Pick<PlayerRecord, "features">, end = "}") {
    yield Buffer.from(`${JSON.stringify(fields).slice(0, -1)},"features":`);
    yield write(features);
    yield Buffer.from(end);
  }

  yield Buffer.from(`${JSON.stringify(rest).slice(0, -1)},"players":[`);
  yield* listed(players, partsOfRecord);
  yield Buffer.from('],"realms":[');
  yield* listed(realms, function* ({ fellows: bots, ...realm }) {
    yield* partsOfRecord(realm, ',"fellows":[');
    yield* listed(bots, partsOfRecord);
    yield Buffer.from("]}");
  });
  yield Buffer.from("]}");
}

function* listed<Item>(items: Item[], partsOfItem: (item: Item) => Iterable<Uint8Array>) {
  for (const [place, item] of items.entries()) {
    if (place > 0) yield COMMA;
    yield* partsOfItem(item);
  }
}

const COMMA = Buffer.from(",");

/** Written beside, and moved once it is on the disk: whatever stops in the middle, a whole file is left. */
async function replaceFile(file: string, parts: Uint8Array[]) {
  const next = `${file}.new`;
  try {
    const handle = await open(next, "w", 0o600);
    try {
      await writeFile(handle, inBlocks(parts));
      await handle.sync();
    } finally {
      await handle.close();
    }
    keepOwner(file, next);
    await rename(next, file);
  } catch (error) {
    await rm(next, { force: true });
    throw error;
  }
}

function* inBlocks(parts: Uint8Array[]) {
  let block: Uint8Array[] = [];
  let size = 0;
  for (const part of parts) {
    block.push(part);
    size += part.length;
    if (size < BLOCK) continue;
    yield Buffer.concat(block);
    block = [];
    size = 0;
  }
  yield Buffer.concat(block);
}

function expectShape(value: unknown, shape: Shape, path: string) {
  const kindOf = (thing: unknown) => (Array.isArray(thing) ? "list" : thing === null ? "null" : typeof thing);
  const kind = typeof shape === "string" ? shape : "object";
  if (kindOf(value) !== kind) throw new Error(`${path} is no ${kind}`);
  if (typeof shape === "string") return;
  for (const [field, part] of Object.entries(shape))
    expectShape((value as Record<string, unknown>)[field], part, `${path}.${field}`);
}

/** The first of "state.json.broken", "state.json.broken2" and so on that nobody has. */
function freeName(file: string) {
  let name = `${file}.broken`;
  for (let count = 2; existsSync(name); count++) name = `${file}.broken${count}`;
  return name;
}

/** The file that a link leads to, which need not be there yet. */
export function withoutLinks(file: string): string {
  const isLink = lstatSync(file, { throwIfNoEntry: false })?.isSymbolicLink();
  return isLink ? withoutLinks(resolve(dirname(file), readlinkSync(file))) : file;
}

/** One start as root doesn't take the file away from the player. */
function keepOwner(file: string, next: string) {
  const old = statSync(file, { throwIfNoEntry: false });
  if (old && process.getuid?.() === 0) chownSync(next, old.uid, old.gid);
}

export const belongsTo = (account: string) => (player: PlayerRecord) =>
  player.account === account && !player.isDeleted;
