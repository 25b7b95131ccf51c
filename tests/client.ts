import { afterAll, afterEach, beforeAll, expect, vi } from "vitest";
import { DownloadManager } from "#core";
import { blankSource, setImageDecoder } from "#engine";
import { ModelManager } from "#game";
import { type Host, host, memoryStore, setHost } from "#host";
import { LoadingPHPUtil } from "#net";
import { grant, itemAmount, type MoneyType, moneyAmount, ownedAmount, type Player, pay } from "#rules";
import { seededRandom } from "../sandbox/art/seededRandom";
import { type Sandbox, type SandboxOptions, startSandbox } from "../sandbox/servers";
import { ManualClock } from "../sandbox/servers/clock";
import { LoadingConfig } from "../src/LoadingPackage/LoadingConfig";
import { registerBundles } from "../src/main/bundles";
import { startClient as startFirstScene } from "../src/main/start";
import { changedGlobals, globalValues } from "./changedGlobals";
import { ClientDriver, OPENING_SECONDS, type ReadyPlayer, type SteppedServers } from "./driver/ClientDriver";
import { ErrorMonitor, type Pattern } from "./driver/ErrorMonitor";
import { FakeTimers, START_TIME } from "./driver/FakeTimers";
import { pictureSize } from "./driver/pictureSize";

export { DAY, HOUR, MINUTE } from "./driver/ClientDriver";

export interface ClientOptions extends SandboxOptions {
  /** In place of an ordinary browser's. */
  device?: Partial<Host>;
  /** Errors, and missing things, that fail no test of this client. */
  tolerated?: Pattern[];
  /** The date at the start, in milliseconds; without one a Wednesday morning. */
  date?: number;
  /** The servers, for a client whose own modules are loaded anew. */
  servers?: typeof startSandbox;
}

/**
 * The whole client for the tests of a file, on its main screen as this player. The tests play on one after the other;
 * `client.enter("oneHour2")` begins anew.
 *
 * Files that ask for nothing but a player share their process, and with it all code and tables. What a test changes about
 * those, it puts back, or its file fails; spies, stubs and the build's values are put back here.
 */
export function playing(player: ReadyPlayer, options?: ClientOptions) {
  const client = new Client(options);
  let build: object;
  let before: ReturnType<typeof globalValues>;
  beforeAll(async () => {
    await client.start();
    await client.enter(player);
    build = Object.fromEntries(Object.entries(globalThis).filter(([name]) => /^__[A-Z_]+__$/.test(name)));
    before = globalValues();
  });
  afterEach(() => client.errorMonitor.settle());
  afterAll(async () => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    Object.assign(globalThis, build);
    try {
      if (options) return;
      await client.settleAtLogin();
      expect(changedGlobals(before), "left to the next test file").toEqual([]);
    } finally {
      await client.end();
    }
  });
  return client;
}

/** The client on its way to the login screen, for tests of that way. They end it themselves. */
export async function startClient(options: ClientOptions = {}) {
  const client = new Client(options);
  await client.start();
  return client;
}

/** The sandbox in this process, on a clock of its own. */
class Servers implements SteppedServers {
  sandbox!: Sandbox;
  private readonly clock: ManualClock;

  constructor(private readonly options: ClientOptions) {
    this.clock = new ManualClock(options.date ?? START_TIME);
  }

  async start(more: SandboxOptions = {}) {
    const { clock, options } = this;
    const { servers = startSandbox } = options;
    this.sandbox = await servers({
      clock,
      commands: true,
      ...options,
      ...more,
    });
  }

  /**
   * Nothing between client and servers waits for the machine, so all has arrived once no promise is left to settle.
   * That is when a tick comes that was asked for among them; a turn of the machine costs far more.
   */
  deliver(isHurried = false) {
    return new Promise<void>((resolve) => {
      if (isHurried) Promise.resolve(resolve).then(process.nextTick);
      else setImmediate(resolve);
    });
  }

  advance(milliseconds: number) {
    this.clock.advance(milliseconds);
  }
}

const NO_FAULTS = { slow: 0, failing: false, nonsense: false, gone: false, lostReplies: 0 };

/** The device that the client runs on, before a test has said more of it: Node's, which shows and copies nothing. */
const machine: Host = { ...host, restart() {}, openAddress() {}, copyText: async () => true };
/** A client that has ended stands at its login, with nothing of its player. The next one begins there. */
let isAtLogin = false;

/** The whole client with servers of its own, in this process and without a screen. */
export class Client extends ClientDriver {
  private readonly servers: Servers;
  private newcomers = 0;

  constructor(private readonly options: ClientOptions = {}) {
    const servers = new Servers(options);
    super(servers, new FakeTimers(options.date), new ErrorMonitor(options.tolerated));
    this.servers = servers;
  }

  get sandbox() {
    return this.servers.sandbox;
  }

  /** To the main screen as a player born that far whom no test has played yet. */
  enterNew(kind: ReadyPlayer) {
    return this.enter(`${kind}_${++this.newcomers}`);
  }

  /** One action of the rules for the player who is logged in. */
  onServer<Result>(action: (player: Player) => Result) {
    const player = this.sandbox.game.world.player(ModelManager.PlayerModel.userid);
    if (!player) throw new Error("nobody is logged in");
    return player.inTransaction(() => action(player));
  }

  /** Leaves the player with so much of a money or an item, however much a ready-made one has. */
  async setAmount(what: keyof typeof MoneyType | number, amount: number) {
    const line = (count?: number) =>
      typeof what === "number" ? itemAmount(what, count) : moneyAmount(what, count);
    this.onServer((player) => {
      const surplus = Number(ownedAmount(player, line())) - amount;
      if (surplus > 0) pay(player, [line(surplus)], "Test_Panel");
      else grant(player, [line(-surplus)], "Test_Panel");
    });
    await this.wait(OPENING_SECONDS);
  }

  async start() {
    // An import takes the machine's time, even that of a module which is there: the client is to find all its code loaded.
    const bundles = [
      import("../src/LoadingPackage"),
      import("../src/LoadingPackage/patchArchive"),
      import("../src/SdkPackage"),
      import("../src/ThreeLibs"),
    ];
    await Promise.all([import("../src/GamePackage/bundle"), ...bundles, this.servers.start()]);
    registerBundles({});
    this.time.begin();
    this.errorMonitor.begin();
    LoadingConfig.errorFuc = console.error;
    Math.random = seededRandom(1);
    setImageDecoder(async (bytes) => blankSource(...pictureSize(bytes)));
    const openSocket = () => this.sandbox.openSocket();
    const request: Host["request"] = (ask) => this.sandbox.request(ask);
    const storage = memoryStore();
    setHost({ ...machine, openSocket, request, storage, ...this.options.device });
    if (isAtLogin) this.leave();
    else startFirstScene();
    isAtLogin = false;
  }

  /** Game and servers stop, and start again after so many seconds with what the servers have stored. */
  async restart(after = 0) {
    this.leave();
    await this.wait();
    await this.restartServers(after);
    return this.enter();
  }

  /** The same for the servers alone, under a game that runs on. */
  async restartServers(after = 0) {
    await this.sandbox.close();
    const state = JSON.parse(JSON.stringify(this.sandbox.store.state));
    this.jump(after);
    await this.servers.start({ state });
  }

  /** To the login, until all has come that is on its way: the next client would wait for it in vain. */
  async settleAtLogin() {
    this.sandbox.setFaults(NO_FAULTS);
    await this.goToLogin();
    await this.until(() => {
      const { underWay, waiting } = DownloadManager.state();
      return underWay.length + waiting.length === 0 && !LoadingPHPUtil.isReporting;
    }, "the last files and reports");
    isAtLogin = true;
  }

  async end() {
    if (!isAtLogin) this.leave();
    isAtLogin = true;
    await this.sandbox?.close();
    this.errorMonitor.end();
    this.time.end();
  }
}
