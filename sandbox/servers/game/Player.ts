import type { PlayerRecord } from "../Store";
import type { GameServer } from "./GameServer";

/** A player as rules see them: who it is, the world around, and the way to the client. */
export class Player {
  constructor(
    readonly record: PlayerRecord,
    readonly server: GameServer,
  ) {}

  get id() {
    return this.record.id;
  }

  /** The game's design data: `player.tables.t_item[id]`. */
  get tables() {
    return this.server.tables;
  }

  get isOnline() {
    return this.server.sessionOf(this) !== undefined;
  }

  /** Milliseconds since 1970. */
  now() {
    return this.server.clock.now();
  }

  /** Tells the client something it did not ask for. Players who are away miss it. */
  push<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.server.push(this, name, body);
  }

  /** Does something later, if the sandbox still runs then; what must happen belongs into `memory`. */
  after(milliseconds: number, callback: () => void) {
    return this.server.clock.after(milliseconds, callback);
  }
}
