import { randomBytes } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { ServerClock } from "./clock";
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

/** A problem report of a player, as the web backend hands it out. */
export interface Feedback {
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
  /** All dice come from it. */
  seed: string;
  players: PlayerRecord[];
  realms: RealmRecord[];
  feedback: Feedback[];
  orders: Order[];
}

/** A purchase that a platform is to take the money for. `expand` names the offer; diamonds need none. */
export interface Order {
  id: string;
  playerId: number;
  product: string;
  money: number;
  expand?: string;
}

const SAVE_DELAY = 500;

/** The kind of a value, the fields that a record must have, or the shape of a list's entries. */
type Shape = "string" | "number" | { [field: string]: Shape } | [Shape];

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

const SHAPE: { [Field in keyof WorldState]: Shape } = {
  secret: "string",
  openedAt: "number",
  ahead: "number",
  seed: "string",
  players: [PLAYER],
  realms: [{ id: "number", features: {}, fellows: [PLAYER] }],
  feedback: [{ id: "number", owner: "string", title: "string", content: "string", createdAt: "number" }],
  orders: [{ id: "string", playerId: "number" }],
};

/** Keeps the world's state in one JSON file, or in memory alone. */
export class Store {
  readonly state: WorldState;
  private cancelSave?: () => void;
  private readonly unlock?: () => void;

  constructor(
    private clock: ServerClock,
    private file?: string,
  ) {
    this.unlock = file ? lock(file) : undefined;
    this.state = this.load({
      secret: randomBytes(32).toString("hex"),
      openedAt: clock.now(),
      ahead: 0,
      // A world that is forgotten again is a test's, and has the same luck every time.
      seed: file ? randomBytes(8).toString("hex") : "",
      players: [],
      realms: [],
      feedback: [],
      orders: [],
    });
  }

  /** Call after a change; many changes make one write. */
  changed() {
    if (this.file) this.cancelSave ??= this.clock.after(SAVE_DELAY, () => this.saveOrComplain());
  }

  /** Writes once more, and leaves the file to the next sandbox. */
  close() {
    this.save();
    this.file = undefined;
    this.unlock?.();
  }

  /** With a full disk the game goes on, and the next change tries again. */
  private saveOrComplain() {
    try {
      this.save();
    } catch (error) {
      console.error(`${this.file} can't be written`, error);
    }
  }

  private save() {
    this.cancelSave?.();
    this.cancelSave = undefined;
    if (!this.file) return;
    mkdirSync(dirname(this.file), { recursive: true });
    // Written beside and moved, so that a stop in the middle leaves the old state whole.
    const next = `${this.file}.new`;
    writeFileSync(next, JSON.stringify(this.state), { mode: 0o600 });
    renameSync(next, this.file);
  }

  private load(fresh: WorldState): WorldState {
    if (!this.file || !existsSync(this.file)) return fresh;
    try {
      const stored = JSON.parse(readFileSync(this.file, "utf8"));
      expectShape(stored, {}, "state");
      // An older version may have stored less.
      const state = { ...fresh, ...stored };
      expectShape(state, SHAPE, "state");
      return state;
    } catch (error) {
      renameSync(this.file, `${this.file}.broken`);
      console.error(`${this.file} can't be read and was set aside; the world starts anew.`, error);
      return fresh;
    }
  }
}

function expectShape(value: unknown, shape: Shape, path: string) {
  const kindOf = (thing: unknown) => (Array.isArray(thing) ? "list" : thing === null ? "null" : typeof thing);
  const kind = typeof shape === "string" ? shape : kindOf(shape);
  if (kindOf(value) !== kind) throw new Error(`${path} is no ${kind}`);
  if (typeof shape === "string") return;
  const entries = value as Record<string, unknown>;
  const parts = Array.isArray(shape)
    ? Object.keys(entries).map((i) => [i, shape[0]] as const)
    : Object.entries(shape);
  for (const [key, part] of parts) expectShape(entries[key], part, `${path}.${key}`);
}

export const belongsTo = (account: string) => (player: PlayerRecord) =>
  player.account === account && !player.isDeleted;
