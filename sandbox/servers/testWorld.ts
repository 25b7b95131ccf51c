import { tableNames } from "../../src/GamePackage/Configs/tableNames";
import { Sproto } from "../../src/NetPackage/Net/sproto";
import { CONTENT_DIR } from "../buildFolders";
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
import { loadFeatures } from "./loadFeatures";
import { ManualClock } from "./ManualClock";
import { tablesOf } from "./tables";
import { WorldStore } from "./WorldStore";

const content = new Content(CONTENT_DIR);
const tables = tablesOf(content);
export const codec = new Sproto(content.schema);
codec.sizeLimit = Number.POSITIVE_INFINITY;
const encode = codec.attach();
const features = await loadFeatures();

/** The client also has names of tables that the content doesn't contain. */
export const allTables = () =>
  tableNames.flatMap((name): [string, unknown][] => {
    try {
      return [[name, Reflect.get(tables, name)]];
    } catch {
      return [];
    }
  });

/**
 * The game server's rules for tests, without client or connection. It starts on a Wednesday at 10 a.m. in China, and
 * everything happens synchronously.
 *
 *   const hero = new TestWorld().enter("oneHour");
 *   expect(() => hero.request("Tower_SaveBattleRoles", { battleRoles: {} })).toThrow("Tower_NoBattleRole");
 */
export class TestWorld {
  readonly clock = new ManualClock(Date.UTC(2024, 5, 5, 2));
  readonly store = new WorldStore(this.clock);
  world: World;

  constructor(private readonly rules: Record<string, Rules> = features.rules) {
    this.world = this.start();
  }

  enter(account: ReadyMadePlayer | (string & {}) = "fresh", serverId = 1, isOnServerMachine = true) {
    const { id } =
      this.store.state.players.find((one) => one.account === account) ??
      this.world.create(account, serverId, serverId);
    return new TestPlayer(this.world, this.world.player(id)!, isOnServerMachine);
  }

  skip(milliseconds: number) {
    this.clock.advance(milliseconds);
  }

  /** Call `enter` again afterwards: earlier `TestPlayer`s belong to the old world. */
  restart(milliseconds = 0) {
    for (const { id } of this.store.state.players) this.world.logOut(this.world.player(id)!);
    requireSeparateRecords(this.store.state);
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
      encode: (name, body) => requireEncoded(encode(name, body)),
    });
  }
}

/**
 * Throws if an object is stored in two places: a change of one would also change the other, such as an old replay, but
 * only until the next restart.
 */
function requireSeparateRecords(state: object) {
  const paths = new Map<unknown, string>();
  const search = (value: unknown, path: string) => {
    if (typeof value !== "object" || !value) return;
    if (paths.has(value)) throw new Error(`${path} is the same object as ${paths.get(value)}`);
    paths.set(value, path);
    for (const [key, part] of Object.entries(value)) search(part, `${path}.${key}`);
  };
  search(state, "state");
}

/** A player who is logged in, and the packets that arrived since the last request or transaction began. */
export class TestPlayer {
  private packets: { name: string; body: unknown }[] = [];
  private receipts: (() => void)[] = [];
  /** As it was at login. */
  readonly baseData: Records["PlayerBaseData"];

  constructor(
    readonly world: World,
    readonly player: Player,
    isOnServerMachine: boolean,
  ) {
    world.logIn(player, {
      isOnServerMachine,
      send: (packet) => {
        const { name, result } = codec.dispatchRequest(packet);
        this.packets.push({ name, body: result });
      },
      whenReceived: (callback) => void this.receipts.push(callback),
    });
    this.baseData = {
      ...this.last("Login_PlayerData")?.baseData,
      ...this.last("Login_PlayerDataEx")?.baseData,
    };
  }

  /** A reply has the name "reply". */
  get received() {
    return this.packets.map(({ name }) => name);
  }

  all<Name extends keyof Pushes>(push: Name) {
    return this.packets.filter(({ name }) => name === push).map(({ body }) => body as Pushes[Name]);
  }

  last<Name extends keyof Pushes>(push: Name) {
    return this.all(push).at(-1);
  }

  /** Returns the reply as a client would get it. Throws refusals; their message begins with the error's name. */
  request<Name extends keyof Requests>(name: Name, body: Requests[Name]["request"]) {
    const { result = {}, response } = codec.dispatchRequest(requireEncoded(encode(name, body, 1)));
    let decodedReply: unknown;
    this.packets = [];
    this.world.handleRequest(this.player, name, result, (reply) => {
      const packet = requireEncoded(response?.(reply));
      return () => {
        decodedReply = codec.dispatch(packet)?.result;
        this.packets.push({ name: "reply", body: decodedReply });
      };
    });
    return decodedReply as Requests[Name]["reply"];
  }

  /** For server code: `hero.inTransaction((player) => grant(player, …))`. */
  inTransaction<Result>(callback: (player: Player) => Result) {
    this.packets = [];
    return this.player.inTransaction(() => callback(this.player));
  }

  ownedAmount(resource: keyof typeof MoneyType | number | ResourceAmount) {
    const resourceAmount =
      typeof resource === "string"
        ? moneyAmount(resource)
        : typeof resource === "number"
          ? itemAmount(resource)
          : resource;
    return Number(ownedAmount(this.player, resourceAmount));
  }

  /** Confirms that the client has received all packets. */
  acknowledge() {
    for (const callback of this.receipts.splice(0)) callback();
  }

  leave() {
    this.world.logOut(this.player);
  }
}

function requireEncoded(packet?: Uint8Array) {
  if (!packet) throw new Error("a message doesn't fit its type in the protocol");
  return packet;
}
