import type { PlayerRecord, RealmRecord } from "../stateFormat";
import type { GameTables } from "../tables";
import type { Strength } from "./attributeValues";
import { refuse } from "./refusal";
import { SECOND_MS } from "./time";

/** Id of the realm that the players of all servers share. */
export const LEAGUE = 0;

/** What rules may use of the world. */
export interface WorldApi {
  /** Use `rulesOf`, which knows the type: here it would make this file import itself. */
  readonly rules: object;
  readonly tables: GameTables;
  readonly seed: string;
  readonly openedAt: number;
  /** Also allows ready-made test players. */
  readonly allowsTestCommands: boolean;
  /** Of the report that is being handled, if any. Reports say what the player has earned. */
  readonly reportNumber: number | undefined;

  /** In milliseconds since 1970. */
  now(): number;
  rowsOf<Name extends keyof Tables>(table: Name): readonly Tables[Name][];

  player(id: number): Player | undefined;
  readonly league: Realm;
  /** One for each game server on which somebody has a character. */
  readonly servers: readonly Realm[];
  /** The player's own, and the league if it exists. */
  realmsOf(player: Player): readonly Realm[];

  /** Within another transaction this one is nested: it can fail and be rolled back on its own. */
  inTransaction<Result>(owner: Owner, callback: () => Result): Result;
  /** Runs a transaction. `time` is the current time for the code in it. */
  tryOrLog(owner: Owner, what: string, callback: () => void, time?: number): void;
  /** For code that only reads stored state, so that the transaction needn't copy it for a rollback. */
  read<Result>(callback: () => Result): Result;
  readonly isReading: boolean;
  /**
   * Attributes, power and profile. They are always computed for real players who are online, or whom the running
   * transaction may have changed.
   */
  mayCache(player: Player): boolean;
  /**
   * Makes a player or realm part of the running transaction. Also runs their due alarms, but not those of an offline
   * player while another one is being updated.
   */
  enlist(owner: Owner): void;
  /** Call this before reading or changing an entry of stored state, so that a transaction can roll it back. */
  touch(owner: Owner, storage: object, key: string): void;
  push<Name extends keyof Pushes>(
    player: Player,
    queue: "pushes" | "after",
    name: Name,
    body: Pushes[Name],
  ): void;
  whenReceived(player: Player, callback: () => void): void;

  /** By how many ms test commands have moved the world's clock forward. */
  readonly ahead: number;
  /** For test commands. */
  setTime(which: "ahead" | "openedAt", milliseconds: number): void;
  /**
   * For test commands: chooses which of an account's characters on a server is played. Without `selected`, the next
   * login creates a new one.
   */
  selectCharacter(own: PlayerRecord, selected?: PlayerRecord): void;
}

/** Something that has stored state, alarms and dice: a player or a realm. */
export abstract class Owner {
  abstract readonly record: PlayerRecord | RealmRecord;
  /** For a realm: of any of its players. */
  abstract readonly hasSession: boolean;

  constructor(readonly world: WorldApi) {}

  get id() {
    return this.record.id;
  }

  /**
   * In ms since 1970. While an alarm is handled: the time for which it was set, unless it is `late` (see `setAlarm`).
   */
  now() {
    return this.world.now();
  }

  /** As most messages contain it. */
  nowInSeconds() {
    return Math.floor(this.now() / SECOND_MS);
  }

  /**
   * The time of the client's countdowns, in whole seconds: it rounds up. Compare cooldowns with it, or a tap is refused
   * in the second after a countdown has ended.
   */
  secondsOnClient() {
    return Math.ceil(this.now() / SECOND_MS);
  }

  get tables() {
    return this.world.tables;
  }

  /** `key` may come from a client. */
  row<Name extends keyof Tables>(table: Name, key: number | string): Tables[Name] {
    const rows: Partial<Record<string, Tables[Name]>> = this.tables[table];
    return (Object.hasOwn(rows, key) && rows[key]) || refuse("ParamError");
  }

  /** Sorted by key, if the keys are numbers. */
  rows<Name extends keyof Tables>(table: Name) {
    return this.world.rowsOf(table);
  }

  /** For code outside the server's rules, such as tests, and for a part of a rule that may fail on its own. */
  inTransaction<Result>(callback: () => Result) {
    return this.world.inTransaction(this, callback);
  }
}

/** The players who can meet each other: those of one game server, or of all servers (the league). */
export class Realm extends Owner {
  /**
   * Real players, from their first login on, and bots. The league has the real players of all servers, and bots of its
   * own.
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

export interface ClientLink {
  send(packet: Uint8Array): void;
  /** Calls back once the client has received everything sent so far; never if the session ends before. */
  whenReceived(callback: () => void): void;
  readonly isOnServerMachine: boolean;
  disconnectedAt?: number;
  /** What was earned by then has been reported. In ms since 1970. Undefined if reports can't be delayed. */
  readonly reportedUntil?: number;
}

/** `sessionState`: see the function of this name. */
export interface LoginState {
  client: ClientLink;
  sessionState: Record<string, unknown>;
}

/** A real player or a bot. */
export class Player extends Owner {
  login?: LoginState;
  /** Only used if `world.mayCache(player)`, and valid until the player changes. */
  cache: { strength?: Strength; profile?: Pushes["Role_UpdateAttr"] } = {};
  /** While the player is offline: until then no alarm is due. */
  idleUntil = 0;

  constructor(
    readonly realm: Realm,
    readonly record: PlayerRecord,
  ) {
    super(realm.world);
  }

  /** Empty for a new player who has no name yet. */
  get name() {
    return this.record.name;
  }

  set name(name: string) {
    this.world.touch(this, this.record, "name");
    this.record.name = name;
  }

  /** Also while the connection is lost: for some minutes, messages wait for the client to come back. */
  get hasSession() {
    return this.login !== undefined;
  }

  get isConnected() {
    return this.login !== undefined && this.login.client.disconnectedAt === undefined;
  }

  /** Then the player is the host, who may change the world for everybody. */
  get isOnServerMachine() {
    return this.login?.client.isOnServerMachine === true;
  }

  get isBot() {
    return this.record.account === "";
  }

  /** Does nothing for players who aren't logged in. */
  push<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "pushes", name, body);
  }

  pushAfterReply<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "after", name, body);
  }

  /**
   * Runs `callback`, as a transaction of its own, once the client has received what the running one sends. If the
   * session ends before, it never runs.
   */
  whenReceived(callback: () => void) {
    this.world.whenReceived(this, callback);
  }
}
