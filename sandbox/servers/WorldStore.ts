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
import { link, open, rename, rm, writeFile } from "node:fs/promises";
import { dirname, resolve } from "node:path";
import { getHeapStatistics } from "node:v8";
import { REPORT_KEPT_MS } from "../../src/NetPackage/Net/sharedWithServer";
import type { ServerClock } from "./clock";
import { clamp } from "./core/numbers";
import { serializeRecord } from "./core/Transaction";
import { formatLocalTime } from "./core/time";
import { lockStateFile } from "./lockStateFile";
import { StartupError, withStateFile } from "./StartupError";
import type { PlayerRecord, WorldState } from "./worldState";

/**
 * Earliest date on which a new world may be created. If the machine's clock shows an earlier one, it has been reset: as
 * soon as it is corrected, the world would be years old.
 */
const EARLIEST_DATE = Date.UTC(2023, 0);
const SAVE_DELAY_MS = 500;
/**
 * Milliseconds by which the time between two saves grows per megabyte of the state file, so that a large world doesn't
 * strain the disk.
 */
const DELAY_PER_MEGABYTE = 700;
/**
 * Maximum milliseconds until a save begins, however large the world is. The other half of the time is left for writing
 * the file.
 */
const MAX_SAVE_DELAY_MS = REPORT_KEPT_MS / 2;
/** Estimated number of bytes of memory that are needed per byte of the state file when it is loaded. */
const MEMORY_PER_BYTE = 6;
/** Size of the largest state file that could be loaded again. */
const MAX_FILE_BYTES = Math.min(
  constants.MAX_STRING_LENGTH,
  getHeapStatistics().heap_size_limit / MEMORY_PER_BYTE,
);
/** Size of the state file from which the log warns that the file grows too large. */
const LARGE_FILE_BYTES = MAX_FILE_BYTES / 2;
/** While the state is converted to JSON, other work gets a turn each time this many milliseconds have passed. */
const MAX_SERIALIZING_MS = 10;
/** Number of bytes of the state file that are written in one step. */
const BYTES_PER_WRITE = 1_000_000;
/** Milliseconds after which a failed save of the world is tried again. */
const RETRY_MS = 10_000;

/** Required type of a value in the state file; for a record, the required types of its fields. */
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
  latest: "number",
  seed: "string",
  players: "list",
  realms: "list",
  feedback: "list",
  orders: "list",
};

/** For each list in the state file, the fields that its entries must have. */
const ENTRIES: { [Field in keyof WorldState]?: Shape } = {
  players: PLAYER,
  realms: { id: "number", features: {}, fellows: "list" },
  feedback: { id: "number", owner: "string", title: "string", content: "string", createdAt: "number" },
  orders: { id: "string", playerId: "number" },
};

/** Keeps the world's state in one JSON file, or only in memory. */
export class WorldStore {
  readonly state: WorldState;
  /** Called when saving the world begins to fail, and when it works again. */
  onSaveStatusChange?: (canSave: boolean) => void;
  private file?: string;
  private cancelSave?: () => void;
  private readonly unlock?: () => void;
  private hasChanged = false;
  private bytes = 0;
  /** Resolves when the latest save of the state file has ended. The next save waits for it. */
  private saving = Promise.resolve();
  private savedAt: number;
  private failure?: Error;

  constructor(
    private clock: ServerClock,
    /** Path of the state file, or the initial state of a world that is never saved. */
    fileOrState?: string | WorldState,
  ) {
    this.savedAt = clock.now();
    if (typeof fileOrState === "object") {
      this.state = fileOrState;
      return;
    }
    const file = fileOrState;
    if (file) {
      const realFile = withStateFile(file, () => withoutLinks(file));
      this.unlock = withStateFile(file, () => lockStateFile(realFile));
      this.file = realFile;
    }
    try {
      this.state = this.load(this.createState());
    } catch (error) {
      this.unlock?.();
      throw error;
    }
  }

  private createState(): WorldState {
    const { clock, file } = this;
    return {
      secret: randomBytes(32).toString("hex"),
      openedAt: clock.now(),
      ahead: 0,
      latest: 0,
      // Worlds that aren't saved have an empty seed: they are for tests, which need the same random numbers each time.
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

  /** Call this after each change of the world's state. Changes within a short time are saved together. */
  scheduleSave() {
    this.hasChanged = true;
    this.saveIn(clamp((DELAY_PER_MEGABYTE * this.bytes) / 1e6, SAVE_DELAY_MS, MAX_SAVE_DELAY_MS));
  }

  /** Saves the world a last time and unlocks the state file. Fails if some progress couldn't be saved. */
  async close() {
    const { file } = this;
    // Unset `this.file`, so that only the final save below still writes the state file.
    this.file = undefined;
    this.cancelSave?.();
    await this.saving;
    try {
      // The final save converts the whole state to JSON again, in case cached JSON is outdated.
      await this.save(file, (features) => Buffer.from(JSON.stringify(features)));
    } catch (error) {
      if (this.hasChanged)
        throw new Error(
          `All progress since ${formatLocalTime(this.savedAt)} is lost: ${(error as Error).message}`,
        );
    } finally {
      this.unlock?.();
    }
  }

  private saveIn(milliseconds: number) {
    if (!this.file) return;
    this.cancelSave ??= this.clock.after(milliseconds, () => {
      this.cancelSave = undefined;
      this.saving = this.saving.then(() => this.saveOrReportFailure());
    });
  }

  /** Saves the world. An error, such as a full disk, is logged and reported to players, but the game goes on. */
  private async saveOrReportFailure() {
    try {
      await this.prepare();
      await this.save();
    } catch (error) {
      this.saveIn(RETRY_MS);
      this.reportFailure(error as Error);
    }
  }

  private reportFailure(failure?: Error) {
    if (!failure === this.canSave) return;
    this.failure = failure;
    if (failure)
      console.error(
        `Progress can't be saved: ${failure.message}. The game continues, and saving is tried again every 10 seconds.`,
      );
    else console.error("Progress is being saved again.");
    this.onSaveStatusChange?.(this.canSave);
  }

  /**
   * Converts the changed parts of the state to JSON beforehand, in small steps while the game goes on, so that the save
   * itself is short.
   */
  private async prepare() {
    let begun = performance.now();
    for (const _part of partsOf(this.state)) {
      if (performance.now() - begun < MAX_SERIALIZING_MS) continue;
      await new Promise((resolve) => setImmediate(resolve));
      begun = performance.now();
    }
  }

  private async save(file = this.file, write = serializeRecord) {
    if (!file) return;
    // Reads all parts of the world's state at the same moment, so that they fit together in the file.
    const parts = [...partsOf(this.state, write)];
    const [savedAt, hadChanged] = [this.clock.now(), this.hasChanged];
    this.hasChanged = false;
    try {
      this.checkSize(file, parts);
      await replaceFile(file, parts);
    } catch (error) {
      this.hasChanged ||= hadChanged;
      throw error;
    }
    this.savedAt = savedAt;
    this.reportFailure();
  }

  /** Logs a warning before the state file becomes too large, and refuses to write one that couldn't be loaded again. */
  private checkSize(file: string, parts: Uint8Array[]) {
    const before = this.bytes;
    this.bytes = parts.reduce((sum, { length }) => sum + length, 0);
    const [size, maxSize] = [this.bytes, MAX_FILE_BYTES].map((bytes) => `${Math.round(bytes / 1e6)} MB`);
    if (this.bytes > MAX_FILE_BYTES)
      throw new Error(`the world needs ${size}, but a file larger than ${maxSize} couldn't be loaded again`);
    if (this.bytes > LARGE_FILE_BYTES && before <= LARGE_FILE_BYTES)
      console.error(
        `${file} has grown to ${size}. Above ${maxSize} progress can't be saved any more. Before that happens, stop the sandbox. Then either set STATE_FILE to a new file, which starts a new world, or delete unused characters from the list "players" in this file.`,
      );
  }

  private load(fresh: WorldState): WorldState {
    const { file } = this;
    if (!file || !existsSync(file)) {
      if (fresh.openedAt < EARLIEST_DATE)
        throw new StartupError(
          `A new world can't begin on ${formatLocalTime(fresh.openedAt)}: this machine's date is wrong. Correct it, then start again.`,
        );
      return fresh;
    }
    const text = withStateFile(file, () => readFileSync(file, "utf8"));
    try {
      const stored = JSON.parse(text);
      expectShape(stored, { secret: "string", players: "list", realms: "list" }, "state");
      // Fields of the state that are missing in an older version's file get their defaults.
      const state: WorldState = { ...fresh, ...stored };
      expectShape(state, STATE, "state");
      return this.withoutBroken(file, state);
    } catch (error) {
      if (error instanceof StartupError) throw error;
      const backupFile = freeName(file);
      withStateFile(file, () => renameSync(file, backupFile));
      const hasPrevious = existsSync(previousOf(file));
      console.error(
        `${file} isn't a valid state file: ${(error as Error).message}. It was renamed to ${backupFile}, and ${hasPrevious ? "the world continues as it was saved before" : "a new world starts"}.`,
      );
      if (!hasPrevious) return fresh;
      withStateFile(file, () => renameSync(previousOf(file), file));
      return this.load(fresh);
    }
  }

  /** Removes broken records from the loaded state and keeps all others. The file is copied first. */
  private withoutBroken(file: string, state: WorldState) {
    const errors: string[] = [];
    for (const [list, shape] of Object.entries(ENTRIES) as [keyof WorldState, Shape][]) {
      const validRecords = (state[list] as unknown[]).filter((entry, i) => {
        try {
          expectShape(entry, shape, `${list}.${i}`);
          return true;
        } catch (error) {
          errors.push((error as Error).message);
          return false;
        }
      });
      Object.assign(state, { [list]: validRecords });
    }
    if (errors.length > 0) {
      const backupFile = freeName(file);
      withStateFile(file, () => copyFileSync(file, backupFile));
      console.error(
        `${file} has invalid records: ${errors.join(", ")}. They were removed; ${backupFile} is a copy of the file as it was.`,
      );
    }
    return state;
  }
}

/** Returns the world's state as JSON, in parts. Most of it is the stored state of players and realms. */
function* partsOf({ players, realms, ...rest }: WorldState, write = serializeRecord): Iterable<Uint8Array> {
  function* partsOfRecord({ features, ...fields }: Pick<PlayerRecord, "features">, end = "}") {
    yield Buffer.from(`${JSON.stringify(fields).slice(0, -1)},"features":`);
    yield write(features);
    yield Buffer.from(end);
  }

  yield Buffer.from(`${JSON.stringify(rest).slice(0, -1)},"players":[`);
  yield* separatedByCommas(players, partsOfRecord);
  yield Buffer.from('],"realms":[');
  yield* separatedByCommas(realms, function* ({ fellows: bots, ...realm }) {
    yield* partsOfRecord(realm, ',"fellows":[');
    yield* separatedByCommas(bots, partsOfRecord);
    yield Buffer.from("]}");
  });
  yield Buffer.from("]}");
}

function* separatedByCommas<Item>(items: Item[], partsOfItem: (item: Item) => Iterable<Uint8Array>) {
  for (const [index, item] of items.entries()) {
    if (index > 0) yield COMMA;
    yield* partsOfItem(item);
  }
}

const COMMA = Buffer.from(",");

/**
 * Replaces a file by new content. Writes that to a temporary file and renames it when it is on the disk, so that an
 * interruption never leaves half a file.
 */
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
    await rm(previousOf(file), { force: true });
    // Some disks don't support hard links, and the first save has no file before it: then there is no second copy.
    await link(file, previousOf(file)).catch(() => {});
    await rename(next, file);
  } catch (error) {
    await rm(next, { force: true });
    throw error;
  }
}

/** Name under which the save before the last one is kept, in case the disk damages the last one. */
const previousOf = (file: string) => `${file}.previous`;

function* inBlocks(parts: Uint8Array[]) {
  let block: Uint8Array[] = [];
  let size = 0;
  for (const part of parts) {
    block.push(part);
    size += part.length;
    if (size < BYTES_PER_WRITE) continue;
    yield Buffer.concat(block);
    block = [];
    size = 0;
  }
  yield Buffer.concat(block);
}

function expectShape(value: unknown, shape: Shape, path: string) {
  const kindOf = (item: unknown) => (Array.isArray(item) ? "list" : item === null ? "null" : typeof item);
  const kind = typeof shape === "string" ? shape : "object";
  if (kindOf(value) !== kind) throw new Error(`${path} isn't of type ${kind}`);
  if (typeof shape === "string") return;
  for (const [field, part] of Object.entries(shape))
    expectShape((value as Record<string, unknown>)[field], part, `${path}.${field}`);
}

/** Returns the first unused name for a copy of the state file, such as "state.json.broken" or "state.json.broken2". */
function freeName(file: string) {
  let name = `${file}.broken`;
  for (let count = 2; existsSync(name); count++) name = `${file}.broken${count}`;
  return name;
}

/** Returns the real path of a file that may be a symbolic link. The file need not exist yet. */
export function withoutLinks(file: string): string {
  const isLink = lstatSync(file, { throwIfNoEntry: false })?.isSymbolicLink();
  return isLink ? withoutLinks(resolve(dirname(file), readlinkSync(file))) : file;
}

/**
 * If the sandbox runs as root, gives the saved file the old file's owner, so that this user can still open it when the
 * sandbox runs without root.
 */
function keepOwner(file: string, next: string) {
  const old = statSync(file, { throwIfNoEntry: false });
  if (old && process.getuid?.() === 0) chownSync(next, old.uid, old.gid);
}

export const belongsTo = (account: string) => (player: PlayerRecord) =>
  player.account === account && !player.isDeleted;
