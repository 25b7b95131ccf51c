import { ServerStatus } from "../../../src/LoginPackage/servers";
import type { ServerClock } from "../ServerClock";
import { gameServers } from "../serverList";
import type { PlayerRecord } from "../stateFormat";
import type { GameTables } from "../tables";
import type { WorldStore } from "../WorldStore";
import { nextAlarm, runDueAlarms } from "./alarms";
import { sendAttributes } from "./attributes";
import { createBots, growBot, recalculateBestPlayer } from "./bots";
import { coreRules } from "./coreRules";
import { endOfDay, startDayIfDue } from "./dayChange";
import { changedRecords } from "./goals";
import type { Rules } from "./hooks";
import { sendLevel } from "./level";
import { type ClientLink, LEAGUE, type Owner, Player, Realm, type WorldApi } from "./Player";
import { initializeOnce } from "./playerSetup";
import { profileOf } from "./profile";
import { RuleRegistry } from "./RuleRegistry";
import { refuse } from "./refusal";
import { countReport, mayCountReport } from "./resentReports";
import { sendLoginData } from "./sendLoginData";
import { invalidateText, Transaction } from "./Transaction";
import { testCommands } from "./testCommands";
import { HOUR_MS, SECOND_MS } from "./time";
import { announceOpenedModules } from "./unlockConditions";
import { WorldClock } from "./WorldClock";

/** A player's id is the number of their first server times this, plus a running number. */
const PLAYERS_PER_SERVER = 1_000_000;
const FIRST_BOT = 900_000;
const FIRST_LEAGUE_BOT = 950_000;

/** Bots of the league come from game servers with these statuses. */
const POPULATED = [ServerStatus.Full, ServerStatus.Smooth];

/** Entries of stored state with the times of alarms and jobs. Level, attributes and goals don't depend on them. */
const SCHEDULE = ["core.alarms", "core.agenda"];

/** After the start of a player's new day has failed. */
const RETRY_MS = 1000;
/**
 * If reports may be missing, a player's next day waits for this long at most. Less than a day, so that none is skipped
 * while somebody is online.
 */
const MAX_DAY_DELAY_MS = 20 * HOUR_MS;
/** In this period, each bot and each offline player is updated once. */
const UPDATE_ROUND_MS = 30 * SECOND_MS;

export interface WorldOptions {
  store: WorldStore;
  clock: ServerClock;
  tables: GameTables;
  /** By feature. */
  rules: Record<string, Rules>;
  /** Throws if the body doesn't fit the protocol. */
  encode<Name extends keyof Pushes>(name: Name, body: Pushes[Name]): Uint8Array;
  /** Allows test commands and ready-made test players. */
  commands?: boolean;
}

/** All players, and the realms in which they meet. Each login, request, alarm and new day is a transaction. */
export class World implements WorldApi {
  readonly rules: RuleRegistry;
  readonly tables: GameTables;
  readonly allowsTestCommands: boolean;
  private readonly clock: WorldClock;
  private readonly realms = new Map<number, Realm>();
  private readonly players = new Map<number, Player>();
  private readonly online = new Set<Player>();
  private readonly rows = new Map<string, unknown[]>();
  private transaction?: Transaction;
  private isUpdatingPlayer = false;
  private cancelWakeUp?: () => void;
  private cancelUpdates?: () => void;

  constructor(private readonly options: WorldOptions) {
    this.rules = new RuleRegistry({ core: coreRules, testCommands, ...options.rules });
    this.tables = options.tables;
    this.allowsTestCommands = options.commands ?? false;
    const { players, realms } = options.store.state;
    this.clock = new WorldClock(options.clock, options.store.state);
    for (const record of players) this.add(record);
    if (realms.some(({ id }) => id === LEAGUE)) this.openRealm(LEAGUE);
    for (const realm of this.servers) recalculateBestPlayer(realm);
  }

  get openedAt() {
    return this.options.store.state.openedAt;
  }

  get seed() {
    return this.options.store.state.seed;
  }

  get ahead() {
    return this.options.store.state.ahead;
  }

  now() {
    return this.transaction?.time ?? this.clock.now();
  }

  setTime(which: "ahead" | "openedAt", milliseconds: number) {
    const { state } = this.options.store;
    this.transaction?.snapshot(state, which);
    state[which] = milliseconds;
  }

  rowsOf<Name extends keyof Tables>(table: Name) {
    if (!this.rows.has(table)) this.rows.set(table, Object.values(this.tables[table]));
    return this.rows.get(table) as readonly Tables[Name][];
  }

  player(id: number) {
    return this.players.get(id);
  }

  /** Its bots are as old as the world, and come from servers on which nobody has played, if there are any. */
  get league() {
    return this.realms.get(LEAGUE) ?? this.openRealm(LEAGUE);
  }

  get servers() {
    return [...this.realms.values()].filter(({ isLeague }) => !isLeague);
  }

  realmsOf({ realm }: Player) {
    return [...new Set([realm, this.realms.get(LEAGUE) ?? realm])];
  }

  create(account: string, serverId: number, homeId: number) {
    const { store } = this.options;
    const now = this.now();
    const numbers = store.state.players.map((player) => player.id % PLAYERS_PER_SERVER);
    const id = homeId * PLAYERS_PER_SERVER + Math.max(0, ...numbers) + 1;
    const record = { id, account, serverId, homeId, name: "", createdAt: now, lastLogin: now, features: {} };
    // The world opens when its first character is created, because the machine's date may have been wrong when the
    // servers started.
    if (store.state.players.length === 0) store.state.openedAt = now;
    store.state.players.push(record);
    this.noteChange();
    return this.add(record);
  }

  selectCharacter({ account, homeId }: PlayerRecord, selected?: PlayerRecord) {
    const { store } = this.options;
    for (const record of store.state.players)
      if (record.account === account && record.homeId === homeId) record.isDeleted = record !== selected;
    this.noteChange();
  }

  get reportNumber() {
    return this.transaction?.reportNumber;
  }

  /** First runs due alarms and begins a due new day. Nothing of that is sent to the client. */
  logIn(player: Player, client: ClientLink) {
    this.logOut(player);
    if (!player.realm.players.includes(player)) this.join(player);
    this.update(player, true);
    player.login = { client, sessionState: {} };
    this.online.add(player);
    this.noteChange();
    this.run(player, () => sendLoginData(player));
  }

  logOut(player: Player) {
    if (!this.online.delete(player)) return;
    player.login = undefined;
    this.noteChange();
    this.scheduleWakeUp();
  }

  /** `encode` turns the reply into a function that sends it. */
  handleRequest(
    player: Player,
    request: string,
    body: object,
    encode: (reply: object) => () => void,
    reportNumber?: number,
  ) {
    const rule = this.rules.ruleOf(request) ?? refuse("MethodNotFound", request);
    this.catchUp(player);
    this.run(player, (transaction) => {
      transaction.requesterState = player.record.features;
      if (reportNumber !== undefined) {
        if (!mayCountReport(player, reportNumber)) refuse("DataError");
        countReport(player, reportNumber);
        transaction.reportNumber = reportNumber;
      }
      transaction.queuedPackets.reply.push(encode(synchronous(rule(player, body)) ?? {}));
    });
  }

  inTransaction<Result>(owner: Owner, callback: () => Result) {
    if (!this.transaction) this.catchUp(owner);
    else this.enlist(owner);
    return this.run(owner, callback);
  }

  tryOrLog(owner: Owner, what: string, callback: () => void, time?: number) {
    try {
      this.run(owner, callback, time);
    } catch (error) {
      console.error(
        `${what} failed for the ${owner instanceof Player ? "player" : "realm"} ${owner.id}:`,
        error,
      );
    }
  }

  /**
   * While anybody is online, brings bots and offline players up to date one by one, so that a request that reads all of
   * them needn't update them.
   */
  startUpdates(turn = 0) {
    const players = [...this.players.values()];
    this.cancelUpdates = this.options.clock.after(UPDATE_ROUND_MS / (players.length + 1), () => {
      const player = players[turn % players.length];
      if (player && !player.hasSession && this.online.size > 0 && player.realm.players.includes(player)) {
        this.update(player);
        this.tryOrLog(player, "the update", () => profileOf(player));
      }
      this.startUpdates(turn + 1);
    });
  }

  close() {
    this.cancelUpdates?.();
  }

  enlist(owner: Owner) {
    const { transaction } = this;
    if (!transaction || transaction.isUpToDate(owner)) return;
    transaction.owners.add(owner);
    const isOffline = owner instanceof Player && !owner.isBot && !owner.hasSession;
    // Alarms and new days may compare all players, so each player's update would start the next one's inside it.
    if (isOffline && this.isUpdatingPlayer) return;
    transaction.upToDate.add(owner);
    // `idleUntil` says nothing about the alarms of the player's realms.
    if (isOffline && owner.idleUntil > transaction.time)
      for (const realm of this.realmsOf(owner)) this.enlist(realm);
    else transaction.runWritable(() => this.catchUp(owner));
  }

  touch(owner: Owner, storage: object, key: string) {
    this.enlist(owner);
    if (this.transaction) return this.transaction.snapshot(storage, key);
    invalidateText(storage, key);
    forgetCaches(owner);
  }

  read<Result>(callback: () => Result) {
    return this.transaction ? this.transaction.runReadOnly(callback) : callback();
  }

  mayCache(player: Player) {
    return player.isBot || !(player.hasSession || this.transaction?.mayHaveChanged(player.record.features));
  }

  get isReading() {
    return this.transaction?.isReading ?? false;
  }

  push<Name extends keyof Pushes>(player: Player, queue: "pushes" | "after", name: Name, body: Pushes[Name]) {
    const { login } = player;
    if (!login) return;
    const packet = this.options.encode(name, body);
    if (this.transaction) this.transaction.queuedPackets[queue].push(() => login.client.send(packet));
    else login.client.send(packet);
  }

  whenReceived(player: Player, callback: () => void) {
    const { client } = player.login ?? {};
    this.transaction?.queuedPackets.after.push(() =>
      client?.whenReceived(() => this.tryOrLog(player, "noting what has arrived", callback)),
    );
  }

  private noteChange() {
    this.clock.noteChange(this.online.size > 0);
    this.options.store.scheduleSave();
  }

  private add(record: PlayerRecord) {
    const realm = this.realms.get(record.serverId) ?? this.openRealm(record.serverId);
    const player = new Player(realm, record);
    this.players.set(record.id, player);
    if (player.isBot || Object.keys(record.features).length > 0) this.join(player);
    return player;
  }

  /**
   * Real players are found by others only from their first login on: earlier, that would already set them up
   * (`initializeOnce`) and begin their first day.
   */
  private join(player: Player) {
    for (const one of player.isBot ? [player.realm] : this.realmsOf(player)) one.players.push(player);
  }

  private openRealm(id: number) {
    const { store } = this.options;
    const { realms, seed, openedAt } = store.state;
    let record = realms.find((one) => one.id === id);
    if (!record) {
      const first = id === LEAGUE ? FIRST_LEAGUE_BOT : FIRST_BOT;
      const origin =
        id === LEAGUE
          ? { homes: this.otherServers(), createdAt: openedAt }
          : { homes: [id], createdAt: this.now() };
      const idAt = (homeId: number, index: number) => homeId * PLAYERS_PER_SERVER + first + index;
      record = { id, features: {}, fellows: createBots({ serverId: id, ...origin }, seed, idAt) };
      realms.push(record);
      this.noteChange();
    }
    const realm = new Realm(this, record);
    if (id === LEAGUE)
      for (const one of this.servers) realm.players.push(...one.players.filter(({ isBot }) => !isBot));
    this.realms.set(id, realm);
    for (const bot of record.fellows) this.add(bot);
    return realm;
  }

  private otherServers() {
    const all = gameServers.filter(({ health }) => POPULATED.includes(health)).map(({ id }) => id);
    const others = all.filter((id) => !this.realms.has(id));
    return others.length > 0 ? others : all;
  }

  private run<Result>(
    owner: Owner,
    callback: (transaction: Transaction) => Result,
    time = this.now(),
  ): Result {
    const { transaction: outer } = this;
    const transaction = new Transaction(time, outer);
    transaction.owners.add(owner);
    transaction.upToDate.add(owner);
    let result: Result;
    this.transaction = transaction;
    try {
      result = synchronous(callback(transaction));
      if (!outer) sendChanges(transaction);
      if (transaction.hasChanged()) this.noteChange();
    } catch (error) {
      transaction.undo();
      throw error;
    } finally {
      this.transaction = outer;
      for (const one of transaction.owners)
        if (transaction.changed.has(one.record.features)) forgetCaches(one);
    }
    if (outer) transaction.mergeInto(outer);
    else {
      transaction.send();
      this.scheduleWakeUp();
    }
    return result;
  }

  /** Runs due alarms. Days of real players begin only in `update`. */
  private catchUp(owner: Owner) {
    if (!(owner instanceof Player)) return runDueAlarms(owner);
    // Within a transaction only the realms of the player who started it are up to date, so those of other players are
    // updated here.
    for (const realm of this.realmsOf(owner))
      if (this.transaction) this.enlist(realm);
      else runDueAlarms(realm);
    this.whileUpdating(() => {
      initializeOnce(owner);
      if (owner.isBot) growBot(owner);
      runDueAlarms(owner);
      if (owner.isBot) startDayIfDue(owner);
      owner.idleUntil = owner.isBot ? 0 : (nextAlarm(owner)?.at ?? Number.POSITIVE_INFINITY);
    });
  }

  /**
   * Also begins a real player's next day, unless reports of the last one may be missing. Other players' transactions
   * don't: the first one after some quiet days would begin thousands of days at once.
   */
  update(player: Player, hasReported = nextDayOf(player) <= this.now()) {
    this.catchUp(player);
    if (hasReported) this.whileUpdating(() => startDayIfDue(player));
  }

  private whileUpdating(callback: () => void) {
    const isNested = this.isUpdatingPlayer;
    this.isUpdatingPlayer = true;
    try {
      callback();
    } finally {
      this.isUpdatingPlayer = isNested;
    }
  }

  /** For midnight or the next alarm. `overdue`: milliseconds to wait if that time has already passed. */
  private scheduleWakeUp(overdue = 0) {
    this.cancelWakeUp?.();
    if (this.online.size === 0) return;
    const players = [...this.online];
    const owners = new Set(players.flatMap((player) => [player, ...this.realmsOf(player)]));
    const alarms = [...owners].flatMap((owner) => nextAlarm(owner)?.at ?? []);
    const due = Math.min(...players.map(nextDayOf), ...alarms);
    this.cancelWakeUp = this.options.clock.after(due > this.now() ? due - this.now() : overdue, () => {
      for (const player of this.online) this.update(player);
      this.scheduleWakeUp(RETRY_MS);
    });
  }
}

/** At the end of every transaction that isn't nested. */
function sendChanges(transaction: Transaction) {
  const { owners } = transaction;
  for (const owner of owners)
    if (owner instanceof Player && !owner.isBot && transaction.mayHaveChanged(owner.record.features))
      announceOpenedModules(owner);
  for (const player of owners) {
    if (!(player instanceof Player && player.hasSession)) continue;
    if (!transaction.hasChangedEntries(player.record.features, SCHEDULE)) continue;
    sendLevel(player);
    sendAttributes(player);
    for (const record of changedRecords(player)) player.push("Record_SyncProgress", record);
  }
}

/** Once the client has reported all that was earned before midnight. */
function nextDayOf(player: Player) {
  const midnight = endOfDay(player);
  const { reportedUntil = midnight } = player.login?.client ?? { reportedUntil: 0 };
  return reportedUntil >= midnight ? midnight : midnight + MAX_DAY_DELAY_MS;
}

/** Bots keep theirs, because their strength only changes in `growBot`. */
function forgetCaches(owner: Owner) {
  if (!(owner instanceof Player) || owner.isBot) return;
  owner.cache = {};
  owner.idleUntil = 0;
}

function synchronous<Result>(result: Result) {
  if (!(result instanceof Promise)) return result;
  result.catch((error) => console.error("an asynchronous rule failed", error));
  throw new Error("a rule can't wait for a promise: use setAlarm to do something later");
}
