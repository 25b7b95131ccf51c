import type { GameTables } from "../tables";
import type { PlayerRecord, RealmRecord } from "../worldState";
import type { Strength } from "./attributeValues";
import { refuse } from "./refusal";
import { SECOND_MS } from "./time";

/** Id of the league: the realm (a group of players who can meet each other) that the players of all servers share. */
export const LEAGUE = 0;

/** What a feature's server rules may use of the world. The class `World` implements it. */
export interface WorldApi {
  /**
   * The server rules of all features. Typed as an object, because the real type would make this file import itself: use
   * `rulesOf`.
   */
  readonly rules: object;
  readonly tables: GameTables;
  readonly seed: string;
  readonly openedAt: number;
  /** Whether test commands and ready-made test players are available on this server. */
  readonly allowsTestCommands: boolean;
  /**
   * Number of the report that is being handled. Reports are requests that say what the player has earned: the client
   * repeats them until it gets the reply. Undefined while another kind of request is handled.
   */
  readonly reportNumber: number | undefined;

  /** The world's time, in milliseconds since 1970. */
  now(): number;
  rowsOf<Name extends keyof Tables>(table: Name): readonly Tables[Name][];

  player(id: number): Player | undefined;
  /** The league: the realm that players of all servers share. */
  readonly league: Realm;
  /** One realm for each game server on which somebody has played. */
  readonly servers: readonly Realm[];
  /**
   * The realms (groups of players who can meet each other) to which a player belongs: that of the player's server, and
   * the league of all servers if it exists.
   */
  realmsOf(player: Player): readonly Realm[];

  /**
   * Runs a transaction. If it is started within another one, it is nested: it can fail and be rolled back on its own.
   */
  inTransaction<Result>(owner: Owner, callback: () => Result): Result;
  /**
   * Runs a transaction whose failure must not stop the caller: the error is only logged. `time` is the current
   * time for the code in the transaction.
   */
  tryOrLog(owner: Owner, what: string, callback: () => void, time?: number): void;
  /** Runs a callback that only reads stored state, so that the transaction needn't copy that state for a rollback. */
  read<Result>(callback: () => Result): Result;
  /** Whether the running code may only read stored state, and not change it. */
  readonly isReading: boolean;
  /**
   * Whether the player's attributes and power may be cached. They are always computed for real players who are online,
   * or whom the running transaction may have changed.
   */
  mayCache(player: Player): boolean;
  /**
   * Makes a player or realm part of the running transaction. First runs what has become due for them, such as alarms
   * and the start of a new day.
   */
  enlist(owner: Owner): void;
  /**
   * Call this before reading or changing one entry of a player's or realm's stored state, so that a transaction can
   * roll it back.
   */
  touch(owner: Owner, storage: object, key: string): void;
  push<Name extends keyof Pushes>(
    player: Player,
    queue: "pushes" | "after",
    name: Name,
    body: Pushes[Name],
  ): void;

  /** For test commands: by how many ms the world's clock is ahead of the real time. */
  readonly ahead: number;
  /** For test commands: sets how far the world's clock is ahead, or when the world opened. */
  setTime(which: "ahead" | "openedAt", milliseconds: number): void;
  /**
   * For test commands: chooses which of an account's characters on a server the account plays. Without `selected`, the
   * next login creates a new one.
   */
  selectCharacter(own: PlayerRecord, selected?: PlayerRecord): void;
}

/** Something that has stored state, alarms and dice: a player or a realm. */
export abstract class Owner {
  abstract readonly record: PlayerRecord | RealmRecord;
  /** Whether the player is logged in; for a realm, whether any of its players is. */
  abstract readonly hasSession: boolean;

  constructor(readonly world: WorldApi) {}

  get id() {
    return this.record.id;
  }

  /**
   * The current time in ms since 1970. While an alarm is handled: the time for which it was set, unless it is
   * `late` (see `setAlarm`).
   */
  now() {
    return this.world.now();
  }

  /** The current time in whole seconds since 1970, as most messages contain it. */
  nowInSeconds() {
    return Math.floor(this.now() / SECOND_MS);
  }

  /** The game's design tables. For example, `player.tables.t_item[code]` is an item's row. */
  get tables() {
    return this.world.tables;
  }

  /** Returns a row of a design table. Refuses the current request if there is no such row. */
  row<Name extends keyof Tables>(table: Name, key: number | string): Tables[Name] {
    const rows: Partial<Record<string, Tables[Name]>> = this.tables[table];
    return (Object.hasOwn(rows, key) && rows[key]) || refuse("ParamError");
  }

  /** All rows of a design table, sorted by key. */
  rows<Name extends keyof Tables>(table: Name) {
    return this.world.rowsOf(table);
  }

  /** Runs `callback` as a transaction of its own. For code outside the server's rules, such as tests. */
  inTransaction<Result>(callback: () => Result) {
    return this.world.inTransaction(this, callback);
  }
}

/** The players who can meet each other: those of one game server, or of all servers (the league). */
export class Realm extends Owner {
  /**
   * The realm's real players, online and offline, and its bots. The league has the real players of all servers, and
   * bots of its own.
   */
  readonly players: Player[] = [];

  constructor(
    world: WorldApi,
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

/** The server's connection to one client. */
export interface ClientLink {
  send(packet: Uint8Array): void;
  /** Whether the client runs on the same machine as the server. */
  readonly isOnServerMachine: boolean;
  /**
   * When the connection to the client was lost; undefined while it works. The client may still reconnect and get the
   * packets that it missed.
   */
  disconnectedAt?: number;
}

/** What the server remembers while a player is logged in: the connection, and the data that the client already has. */
export interface LoginState {
  client: ClientLink;
  sessionState: Record<string, unknown>;
}

/** A player as the server's rules see them: the stored record, the realm, and the connection to the client. */
export class Player extends Owner {
  login?: LoginState;
  /**
   * The player's computed attributes and profile. Only used if `world.mayCache(player)`, and valid until the player
   * changes.
   */
  cache: { strength?: Strength; profile?: Pushes["Role_UpdateAttr"] } = {};
  /**
   * While a player is offline: the time until which the player needs no update, because none of their alarms and
   * no new day is due.
   */
  idleUntil = 0;

  constructor(
    readonly realm: Realm,
    readonly record: PlayerRecord,
  ) {
    super(realm.world);
  }

  /** The player's name; empty until the player has chosen one. */
  get name() {
    return this.record.name;
  }

  set name(name: string) {
    this.world.touch(this, this.record, "name");
    this.record.name = name;
  }

  /**
   * Whether the player is logged in. That is also true while the connection is lost: for some minutes, messages wait
   * for the client to come back. See `isConnected`.
   */
  get hasSession() {
    return this.login !== undefined;
  }

  /** Whether the client is connected at this moment, so that it gets messages at once. */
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

  /** Sends the client a message that isn't the reply to a request. Does nothing for players who aren't logged in. */
  push<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "pushes", name, body);
  }

  pushAfterReply<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "after", name, body);
  }
}
