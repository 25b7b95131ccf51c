import { tableNames } from "../../src/GamePackage/Configs/tableNames";
import { Sproto } from "../../src/NetPackage/Net/sproto";
import { CONTENT_DIR } from "../folders";
import { ManualClock } from "./clock";
import { Content } from "./content";
import {
  itemAmount,
  type MoneyType,
  moneyAmount,
  ownedAmount,
  type Player,
  type ResourceAmount,
  type Rules,
} from "./core";
import type { ReadyMadePlayer } from "./core/playerSetup";
import { World } from "./core/World";
import { loadFeatures } from "./features";
import { Store } from "./Store";
import { tablesOf } from "./tables";

const content = new Content(CONTENT_DIR);
const tables = tablesOf(content);
export const codec = new Sproto(content.schema);
codec.sizeLimit = Number.POSITIVE_INFINITY;
const encode = codec.attach();
const features = await loadFeatures();

/** Every table that there is, by name: the client has names for those of later features too. */
export const allTables = () =>
  tableNames.flatMap((name): [string, unknown][] => {
    try {
      return [[name, Reflect.get(tables, name)]];
    } catch {
      return [];
    }
  });

/**
 * The game server's rules without client or line, at ten in the morning of a Wednesday. Everything happens at once.
 *
 *     const hero = new TestWorld().enter("oneHour");
 *     expect(() => hero.ask("Tower_GetDailyReward", {})).toThrow("Tower_DailyRewardHadGot");
 */
export class TestWorld {
  readonly clock = new ManualClock(Date.UTC(2024, 5, 5, 2));
  readonly store = new Store(this.clock);
  private world: World;

  /** All features' rules, unless others are given. */
  constructor(private readonly rules: Record<string, Rules> = features.rules) {
    this.world = this.start();
  }

  /** Logs an account in, for the first time or again. */
  enter(account: ReadyMadePlayer | (string & {}) = "fresh", serverId = 1) {
    const { id } =
      this.store.state.players.find((one) => one.account === account) ??
      this.world.create(account, serverId, serverId);
    return new TestPlayer(this.world.player(id)!);
  }

  skip(milliseconds: number) {
    this.clock.advance(milliseconds);
  }

  /** Stops the server for a while. Everybody has to enter again. */
  restart(milliseconds = 0) {
    for (const { id } of this.store.state.players) this.world.logOut(this.world.player(id)!);
    Object.assign(this.store.state, JSON.parse(JSON.stringify(this.store.state)));
    this.skip(milliseconds);
    this.world = this.start();
  }

  private start() {
    const { store, clock, rules } = this;
    return new World({
      store,
      clock,
      tables,
      rules,
      commands: true,
      encode: (name, body) => fitted(encode(name, body)),
    });
  }
}

/** A player who has logged in, and what their client has heard since the last request began. */
export class TestPlayer {
  private packets: { name: string; body: unknown }[] = [];
  /** Both halves of the login data in one. */
  readonly baseData: Records["PlayerBaseData"];

  constructor(
    readonly player: Player,
    isOnServerMachine = true,
  ) {
    player.world.logIn(player, {
      isOnServerMachine,
      send: (packet) => {
        const { name, result } = codec.dispatchRequest(packet);
        this.packets.push({ name, body: result });
      },
    });
    this.baseData = {
      ...this.last("Login_PlayerData")?.baseData,
      ...this.last("Login_PlayerDataEx")?.baseData,
    };
  }

  /** The names of the pushes in their order, with "reply" where the reply came. */
  get heard() {
    return this.packets.map(({ name }) => name);
  }

  all<Name extends keyof Pushes>(push: Name) {
    return this.packets.filter(({ name }) => name === push).map(({ body }) => body as Pushes[Name]);
  }

  last<Name extends keyof Pushes>(push: Name) {
    return this.all(push).at(-1);
  }

  /** Gives the reply as a client would get it. A refusal is thrown, and its message is the error's name. */
  ask<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    const { result = {}, response } = codec.dispatchRequest(fitted(encode(name, body, 1)));
    let answer: unknown;
    this.packets = [];
    this.player.world.handleRequest(this.player, name, result, (reply) => {
      const packet = fitted(response?.(reply));
      return () => {
        answer = codec.dispatch(packet)?.result;
        this.packets.push({ name: "reply", body: answer });
      };
    });
    return answer as Requests[Name]["reply"];
  }

  /** Does what a rule could do, as an action: `hero.act((player) => grant(player, …))`. */
  inTransaction<Result>(callback: (player: Player) => Result) {
    this.packets = [];
    return this.player.inTransaction(() => callback(this.player));
  }

  /** How much there is of a money, of the item with a code, or of what a line names. */
  ownedAmount(thing: keyof typeof MoneyType | number | ResourceAmount) {
    const line =
      typeof thing === "string" ? moneyAmount(thing) : typeof thing === "number" ? itemAmount(thing) : thing;
    return Number(ownedAmount(this.player, line));
  }

  leave() {
    this.player.world.logOut(this.player);
  }
}

function fitted(packet?: Uint8Array) {
  if (!packet) throw new Error("a message doesn't fit its type");
  return packet;
}
