import { constants } from "node:buffer";
import { randomBytes } from "node:crypto";
import { existsSync } from "node:fs";
import { getHeapStatistics } from "node:v8";
import { REPORT_KEPT_MS } from "../../src/NetPackage/Net/sharedWithServer";
import { clamp } from "./core/numbersAndLists";
import { serializeRecord } from "./core/Transaction";
import { formatLocalTime } from "./core/time";
import { lockStateFile } from "./lockStateFile";
import type { ServerClock } from "./ServerClock";
import { StartupError, withStateFile } from "./StartupError";
import { loadState, replaceStateFile, withoutLinks } from "./stateFile";
import type { PlayerRecord, WorldState } from "./stateFormat";

/**
 * Earliest date on which a new world may be created. If the machine's clock shows an earlier one, it has been reset: as
 * soon as it is corrected, the world would be years old.
 */
const EARLIEST_DATE = Date.UTC(2023, 0);
const SAVE_DELAY_MS = 500;
/** So that saves of a large world don't strain the disk. */
const DELAY_MS_PER_MEGABYTE = 700;
/** The other half is for writing the file. */
const MAX_SAVE_DELAY_MS = REPORT_KEPT_MS / 2;
/** Estimate for loading the file. */
const MEMORY_PER_BYTE = 6;
/** A larger file couldn't be loaded again. */
const MAX_FILE_BYTES = Math.min(
  constants.MAX_STRING_LENGTH,
  getHeapStatistics().heap_size_limit / MEMORY_PER_BYTE,
);
/** From this size on the log warns. */
const LARGE_FILE_BYTES = MAX_FILE_BYTES / 2;
/** At a time; then other work gets a turn. */
const MAX_SERIALIZING_MS = 10;
const RETRY_MS = 10_000;

/** Keeps the world's state in one JSON file, or only in memory. */
export class WorldStore {
  readonly state: WorldState;
  onSaveStatusChange?: (canSave: boolean) => void;
  private readonly file?: string;
  private cancelSave?: () => void;
  private readonly unlock?: () => void;
  private hasChanged = false;
  private isClosing = false;
  private bytes = 0;
  /** Resolves when the latest save has ended. The next one waits for it. */
  private saving = Promise.resolve();
  /** Hasn't begun yet, so it will contain all changes up to now. */
  private nextSave?: Promise<void>;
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
      this.unlock = lockStateFile(file);
      this.file = withStateFile(file, () => withoutLinks(file));
    }
    try {
      this.state = this.load();
    } catch (error) {
      this.unlock?.();
      throw error;
    }
  }

  private load(): WorldState {
    const { clock, file } = this;
    const fresh: WorldState = {
      secret: randomBytes(32).toString("hex"),
      openedAt: clock.now(),
      ahead: 0,
      latest: 0,
      // Empty without a file, so that tests get the same random numbers each time.
      seed: file ? randomBytes(8).toString("hex") : "",
      players: [],
      realms: [],
      feedback: [],
      orders: [],
    };
    if (file && existsSync(file)) return loadState(file, fresh);
    if (fresh.openedAt < EARLIEST_DATE)
      throw new StartupError(
        `A new world can't begin on ${formatLocalTime(fresh.openedAt)}: this machine's date is wrong. Correct it, then start again.`,
      );
    return fresh;
  }

  get canSave() {
    return this.failure === undefined;
  }

  /** Call this after each change of the world's state. Changes within a short time are saved together. */
  scheduleSave() {
    this.hasChanged = true;
    this.saveIn(clamp((DELAY_MS_PER_MEGABYTE * this.bytes) / 1e6, SAVE_DELAY_MS, MAX_SAVE_DELAY_MS));
  }

  /**
   * Resolves once all changes up to now are on the disk; fails if they can't be saved. Await it before telling anybody
   * outside that money has been taken into account. Calls that come during a save share the next one.
   */
  saveNow(): Promise<void> {
    if (this.isClosing) return Promise.reject(new Error("the last save has begun"));
    if (!this.file) return Promise.resolve();
    this.nextSave ??= this.saving.then(() => this.saveOrReportFailure());
    this.saving = this.nextSave.catch(() => {});
    return this.nextSave;
  }

  /** Fails if some progress couldn't be saved. */
  async close() {
    this.isClosing = true;
    this.cancelSave?.();
    await this.saving;
    try {
      // Without the cached JSON, in case it is outdated.
      await this.save((features) => Buffer.from(JSON.stringify(features)));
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
    if (!this.file || this.isClosing) return;
    this.cancelSave ??= this.clock.after(milliseconds, () => void this.saveNow());
  }

  private async saveOrReportFailure() {
    this.nextSave = undefined;
    this.cancelSave?.();
    this.cancelSave = undefined;
    try {
      await this.prepare();
      await this.save();
    } catch (error) {
      this.saveIn(RETRY_MS);
      this.reportFailure(error as Error);
      throw error;
    }
  }

  private reportFailure(failure?: Error) {
    if (!failure === this.canSave) return;
    this.failure = failure;
    if (failure)
      console.error(
        `Progress can't be saved: ${failure.message}. The game continues, and saving is tried again every 10 seconds. If you stop the game before that works, all progress since ${formatLocalTime(this.savedAt)} is lost.`,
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

  private async save(write = serializeRecord) {
    const { file } = this;
    if (!file) return;
    // Reads all parts at the same moment, so that they fit together in the file.
    const parts = [...partsOf(this.state, write)];
    const [savedAt, hadChanged] = [this.clock.now(), this.hasChanged];
    this.hasChanged = false;
    try {
      this.checkSize(file, parts);
      await replaceStateFile(file, parts);
    } catch (error) {
      this.hasChanged ||= hadChanged;
      throw error;
    }
    this.savedAt = savedAt;
    this.reportFailure();
  }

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
}

/** As JSON. `write` converts the stored state of players and realms, which is most of it. */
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
