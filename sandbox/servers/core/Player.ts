import type { PlayerRecord, RealmRecord } from "../Store";
import type { AttributeValues } from "./attributes";
import { refuse } from "./refusal";
import type { RestorableRecord } from "./Transaction";
import { SECOND_MS } from "./time";
import type { World } from "./World";

/** The id of the realm to which everybody also belongs. */
export const LEAGUE = 0;

/** Who has memories, alarms and dice: a player, or a realm. */
export abstract class Owner {
  abstract readonly record: PlayerRecord | RealmRecord;
  /** Whether the player, or somebody of the realm, is there to hear what happens. */
  abstract readonly hasSession: boolean;

  constructor(readonly world: World) {}

  get id() {
    return this.record.id;
  }

  /** Milliseconds since 1970; while an alarm rings, the time it was set for. */
  now() {
    return this.world.now();
  }

  /** `now()` in whole seconds, as most messages have it. */
  nowInSeconds() {
    return Math.floor(this.now() / SECOND_MS);
  }

  /** The game's design data: `player.tables.t_item[code]`. */
  get tables() {
    return this.world.tables;
  }

  /** Refuses the request if there is no such row. */
  row<Name extends keyof Tables>(table: Name, key: number | string): Tables[Name] {
    const rows: Partial<Record<string, Tables[Name]>> = this.tables[table];
    return (Object.hasOwn(rows, key) && rows[key]) || refuse("ParamError");
  }

  /** By rising key. */
  rows<Name extends keyof Tables>(table: Name) {
    return this.world.rowsOf(table);
  }

  /** Does something from outside the rules, as an action of its own. */
  inTransaction<Result>(callback: () => Result) {
    return this.world.inTransaction(this, callback);
  }
}

/** One server of the list, or the league of all: the players who meet each other. */
export class Realm extends Owner {
  /** Those who are away too, and the computer's fellows. In the league, the real players of all servers. */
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

/** The way to a client. */
export interface ClientLink {
  send(packet: Uint8Array): void;
  /** Whether it runs on the machine on which the world does, too. */
  readonly isOnServerMachine: boolean;
  /** When its line was lost: it may come back for what it has missed, or never. */
  disconnectedAt?: number;
}

/** A player's visit: the way to the client, and what it has been told. */
export interface LoginState {
  client: ClientLink;
  told: RestorableRecord;
}

/** A player as rules see them: who it is, the world around, and the way to the client. */
export class Player extends Owner {
  login?: LoginState;
  /** Of a fellow, once somebody has asked for them: they hold until the fellow grows. */
  cachedAttributes?: AttributeValues;
  cachedStrength?: Pushes["Role_UpdateAttr"];

  constructor(
    readonly realm: Realm,
    readonly record: PlayerRecord,
  ) {
    super(realm.world);
  }

  /** Empty until the player has chosen one. */
  get name() {
    return this.record.name;
  }

  set name(name: string) {
    this.world.touch(this, this.record, "name");
    this.record.name = name;
  }

  /** Whose line was lost hears it all when they come back within minutes, and else nothing: ask `isConnected`. */
  get hasSession() {
    return this.login !== undefined;
  }

  /** Hears for sure what is pushed now. */
  get isConnected() {
    return this.login !== undefined && this.login.client.disconnectedAt === undefined;
  }

  /** Whose world it is: they may change it for everybody. */
  get isOnServerMachine() {
    return this.login?.client.isOnServerMachine === true;
  }

  /** Run by the computer. */
  get isBot() {
    return this.record.account === "";
  }

  /** Tells the client something it did not ask for. Players who are away miss it. */
  push<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "pushes", name, body);
  }

  pushAfterReply<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    this.world.push(this, "after", name, body);
  }
}
