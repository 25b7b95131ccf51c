import { randomBytes } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { ServerClock } from "./clock";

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
  /** All dice come from it. */
  seed: string;
  players: PlayerRecord[];
  realms: RealmRecord[];
  feedback: Feedback[];
  orders: { id: string; playerId: number; product: string; money: number }[];
}

const SAVE_DELAY = 500;

/** Keeps the world's state in one JSON file, or in memory alone. */
export class Store {
  readonly state: WorldState;
  private cancelSave?: () => void;

  constructor(
    private clock: ServerClock,
    private file?: string,
  ) {
    this.state = {
      secret: randomBytes(32).toString("hex"),
      openedAt: clock.now(),
      // A world that is forgotten again is a test's, and has the same luck every time.
      seed: file ? randomBytes(8).toString("hex") : "",
      players: [],
      realms: [],
      feedback: [],
      orders: [],
      ...this.load(),
    };
  }

  /** Call after a change; many changes make one write. */
  changed() {
    if (this.file) this.cancelSave ??= this.clock.after(SAVE_DELAY, () => this.save());
  }

  save() {
    this.cancelSave?.();
    this.cancelSave = undefined;
    if (!this.file) return;
    mkdirSync(dirname(this.file), { recursive: true });
    // Written beside and moved, so that a stop in the middle leaves the old state whole.
    const next = `${this.file}.new`;
    writeFileSync(next, JSON.stringify(this.state), { mode: 0o600 });
    renameSync(next, this.file);
  }

  private load(): Partial<WorldState> {
    if (!this.file || !existsSync(this.file)) return {};
    try {
      return JSON.parse(readFileSync(this.file, "utf8"));
    } catch (error) {
      renameSync(this.file, `${this.file}.broken`);
      console.error(`${this.file} can't be read and was set aside; the world starts anew.`, error);
      return {};
    }
  }
}
