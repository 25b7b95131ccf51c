import { randomBytes } from "node:crypto";
import {
  chownSync,
  copyFileSync,
  existsSync,
  lstatSync,
  readFileSync,
  readlinkSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { dirname, resolve } from "node:path";
import { CannotStart, onFile } from "./CannotStart";
import type { ServerClock } from "./clock";
import { wordTime } from "./core/calendar";
import { lock } from "./lock";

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
export interface Sent {
  /** Older ones don't know. */
  createdAt?: number;
  /** The address of the device. */
  from?: string;
}

/** A problem report of a player, as the web backend hands it out. */
export interface Feedback extends Sent {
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
export interface Order extends Sent {
  id: string;
  playerId: number;
  product: string;
  money: number;
  expand?: string;
}

const SAVE_DELAY = 500;
/** A large world is written less often, so that this never takes more than a few percent of a core. */
const DELAY_PER_MEGABYTE = 700;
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
  onKept?: (isKept: boolean) => void;
  private file?: string;
  private cancelSave?: () => void;
  private readonly unlock?: () => void;
  private hasChanged = false;
  private megabytes = 0;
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
      const own = onFile(file, () => withoutLinks(file));
      this.unlock = onFile(file, () => lock(own));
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

  get isKept() {
    return this.failure === undefined;
  }

  /** Call after a change; many changes make one write. */
  changed() {
    this.hasChanged = true;
    const delay = Math.max(SAVE_DELAY, DELAY_PER_MEGABYTE * this.megabytes);
    if (this.file) this.cancelSave ??= this.clock.after(delay, () => this.saveOrComplain());
  }

  /** Writes once more, and leaves the file to the next sandbox. Throws if something is lost. */
  close() {
    try {
      this.save();
    } catch (error) {
      if (this.hasChanged)
        throw new Error(`All progress since ${wordTime(this.savedAt)} is lost: ${(error as Error).message}`);
    } finally {
      this.cancelSave?.();
      this.file = undefined;
      this.unlock?.();
    }
  }

  /** With a full disk the game goes on. */
  private saveOrComplain() {
    try {
      this.save();
    } catch (error) {
      this.cancelSave = this.clock.after(RETRY, () => this.saveOrComplain());
      this.complain(error as Error);
    }
  }

  private complain(failure?: Error) {
    if (!failure === this.isKept) return;
    this.failure = failure;
    if (failure) console.error(`Progress isn't kept: ${failure.message}. The game goes on, and tries again.`);
    else console.error("Progress is kept again.");
    this.onKept?.(this.isKept);
  }

  private save() {
    this.cancelSave?.();
    this.cancelSave = undefined;
    if (!this.file) return;
    // Written beside and moved, so that a stop in the middle leaves the old state whole.
    const next = `${this.file}.new`;
    try {
      const text = JSON.stringify(this.state);
      this.megabytes = text.length / 1e6;
      writeFileSync(next, text, { mode: 0o600 });
      keepOwner(this.file, next);
      renameSync(next, this.file);
    } catch (error) {
      rmSync(next, { force: true });
      throw error;
    }
    this.hasChanged = false;
    this.savedAt = this.clock.now();
    this.complain();
  }

  private load(fresh: WorldState): WorldState {
    const { file } = this;
    if (!file || !existsSync(file)) return fresh;
    const text = onFile(file, () => readFileSync(file, "utf8"));
    try {
      const stored = JSON.parse(text);
      expectShape(stored, { secret: "string", players: "list", realms: "list" }, "it");
      // An older version may have stored less.
      const state: WorldState = { ...fresh, ...stored };
      expectShape(state, STATE, "it");
      return this.withoutBroken(file, state);
    } catch (error) {
      if (error instanceof CannotStart) throw error;
      const aside = freeName(file);
      onFile(file, () => renameSync(file, aside));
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
      onFile(file, () => copyFileSync(file, aside));
      console.error(`${file} has incomplete records, which stay in ${aside}: ${faults.join(", ")}.`);
    }
    return state;
  }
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
