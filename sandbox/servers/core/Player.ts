import type { PlayerRecord, RealmRecord } from "../Store";
import type { AttributeValues } from "./attributes";
import { refuse } from "./refusal";
import type { RestorableRecord } from "./Transaction";
import { SECOND_MS } from "./time";
import type { World } from "./World";

/** Id of the league: the realm that the real players of all servers share. */
export const LEAGUE = 0;

/** Something that has stored state, alarms and dice: a player or a realm. */
export abstract class Owner {
  abstract readonly record: PlayerRecord | RealmRecord;
  /** Whether the player is logged in; for a realm, whether any of its players is. */
  abstract readonly hasSession: boolean;

  constructor(readonly world: World) {}

  get id() {
    return this.record.id;
  }

  /** Milliseconds since 1970. While an alarm is handled: the time for which it was set. */
  now() {
    return this.world.now();
  }

  /** `now()` in whole seconds, as most messages carry it. */
  nowInSeconds() {
    return Math.floor(this.now() / SECOND_MS);
  }

  /** The game's design data: `player.tables.t_item[code]`. */
  get tables() {
    return this.world.tables;
  }

  /** Returns a row of a design table. Refuses the request if there is none. */
  row<Name extends keyof Tables>(table: Name, key: number | string): Tables[Name] {
    const rows: Partial<Record<string, Tables[Name]>> = this.tables[table];
    return (Object.hasOwn(rows, key) && rows[key]) || refuse("ParamError");
  }

  /** All rows of a table, sorted by key. */
  rows<Name extends keyof Tables>(table: Name) {
    return this.world.rowsOf(table);
  }

  /** Runs `callback` as a transaction of its own. For code outside the rules, such as tests. */
  inTransaction<Result>(callback: () => Result) {
    return this.world.inTransaction(this, callback);
  }
}

/** The players who can meet each other: those of one game server, or of all servers (the league). */
export class Realm extends Owner {
  /** Online and offline players, and bots. In the league: the real players of all servers, and its own bots. */
  readonly players: Player[] = [];

  constructor(
    world: World,
    readonly record: RealmRecord,
  ) {
    super(world);
  }

  get isLeague() {
    return this.id === LEAGUE;
  }

  get hasSession() {
    return this.players.some(({ hasSession }) => hasSession);
  }
}

/** The server's connection to a client. */
export interface ClientLink {
  send(packet: Uint8Array): void;
  /** Whether the client runs on the same machine as the server. */
  readonly isOnServerMachine: boolean;
  /** When the connection was lost. The client may still reconnect and get the packets that it missed. */
  disconnectedAt?: number;
}

/** State of a player who is logged in: the connection, and the data that the client already has. */
export interface LoginState {
  client: ClientLink;
  told: RestorableRecord;
}

/** A player as the rules see them: the stored record, the realm, and the connection to the client. */
export class Player extends Owner {
  login?: LoginState;
  /** Caches of a bot's attributes and power. Valid until the bot grows. */
  cachedAttributes?: AttributeValues;
  cachedStrength?: Pushes["Role_UpdateAttr"];

  constructor(
    readonly realm: Realm,
    readonly record: PlayerRecord,
  ) {
    super(realm.world);
  }

  /** The player's name; empty until they have chosen one. */
  get name() {
    return this.record.name;
  }

  set name(name: string) {
    this.world.touch(this, this.record, "name");
    this.record.name = name;
  }

  /**
   * Whether the player is logged in. If the connection is lost, pushes wait some minutes for the client to come back.
   * See `isConnected`.
   */
  get hasSession() {
    return this.login !== undefined;
  }

  /** Whether the client is connected, so that it gets a push at once. */
  get isConnected() {
    return this.login !== undefined && this.login.client.disconnectedAt === undefined;
  }

  /**
   * Whether the client runs on the server's own machine. Its player is the host, who may change the world for
   * everybody.
   */
  get isOnServerMachine() {
    return this.login?.client.isOnServerMachine === true;
  }

  get isBot() {
    return this.record.account === "";
  }

  /** Sends the client a message that it didn't request. Does nothing for players who aren't logged in. */
  push<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "pushes", name, body);
  }

  pushAfterReply<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "after", name, body);
  }
}
