import { afterAll, afterEach, beforeAll, expect, vi } from "vitest";
import { DownloadManager } from "#core";
import { blankSource, setImageDecoder } from "#engine";
import { ModelManager } from "#game";
import { type Host, host, memoryStore, setHost } from "#host";
import { LoadingPHPUtil } from "#net";
import { grant, itemAmount, type MoneyType, moneyAmount, ownedAmount, type Player, pay } from "#rules";
import { seededRandom } from "../sandbox/art/seededRandom";
import { type Sandbox, type SandboxOptions, startSandbox } from "../sandbox/servers";
import { ManualClock } from "../sandbox/servers/ManualClock";
import type { WorldState } from "../sandbox/servers/stateFormat";
import { LoadingConfig } from "../src/LoadingPackage/LoadingConfig";
import { registerBundles } from "../src/main/bundles";
import { startClient as startFirstScene } from "../src/main/start";
import { changedGlobals, globalValues } from "./changedGlobals";
import { ClientDriver, OPENING_SECONDS, type ReadyPlayer, type SteppedServers } from "./driver/ClientDriver";
import { ErrorMonitor, type Pattern } from "./driver/ErrorMonitor";
import { FakeTimers, START_TIME } from "./driver/FakeTimers";
import { readPictureSize } from "./driver/readPictureSize";

export { DAY, HOUR, MINUTE } from "./driver/ClientDriver";

export interface ClientOptions extends SandboxOptions {
  /** Differences from the simulated device, which behaves like an ordinary browser. */
  device?: Partial<Host>;
  /** Errors and missing files that don't fail the tests. */
  tolerated?: Pattern[];
  /** When the client starts, in ms since 1970; a Wednesday morning by default. */
  date?: number;
  /**
   * Tests that load the client's modules again pass the function that they imported before, so that the servers keep
   * their modules, or one that returns the running servers.
   */
  servers?: typeof startSandbox;
}

/**
 * Starts the whole client for all tests in a file, on the main screen as this player. Each test continues where the
 * previous one ended; `client.enter("oneHour2")` starts with a new player.
 *
 * Files that pass no options share a process with all code and tables, except those in the subfolders of `tests`. A
 * test must undo its changes to code and tables. A file fails if it leaves changed global values. Spies, stubs and
 * build settings are reset after its last test.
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
  afterEach(() => client.errorMonitor.verify());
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

/** Stays at the login screen. The caller has to end the client. */
export async function startClient(options: ClientOptions = {}) {
  const client = new Client(options);
  await client.start();
  return client;
}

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

  /** Client and servers exchange packets by promises only, so it is enough to let the pending ones run. */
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

// Some devices keep no closed windows or unused UI packages.
if (process.env.LOW_CACHE) LoadingConfig.isCloseCache = () => true;

const NO_FAULTS = { slow: 0, failing: false, nonsense: false, gone: false, cut: "", lostReplies: 0 };

/** What needs a real page does nothing. */
const defaultDevice: Host = { ...host, restart() {}, openAddress() {}, copyText: async () => true };
/** An earlier client in this process has ended at the login screen, where the next one then starts. */
let isAtLogin = false;

/** With its own servers, in this process and without a screen. */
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

  /** As a ready-made player that no other test has used. */
  enterNew(kind: ReadyPlayer) {
    return this.enter(`${kind}_${++this.newcomers}`);
  }

  onServer<Result>(action: (player: Player) => Result) {
    const player = this.sandbox.game.world.player(ModelManager.PlayerModel.userid);
    if (!player) throw new Error("nobody is logged in");
    return player.inTransaction(() => action(player));
  }

  async setAmount(what: keyof typeof MoneyType | number, amount: number) {
    const resourceAmount = (count?: number) =>
      typeof what === "number" ? itemAmount(what, count) : moneyAmount(what, count);
    this.onServer((player) => {
      const surplus = Number(ownedAmount(player, resourceAmount())) - amount;
      if (surplus > 0) pay(player, [resourceAmount(surplus)], "Test_Panel");
      else grant(player, [resourceAmount(-surplus)], "Test_Panel");
    });
    await this.wait(OPENING_SECONDS);
  }

  async start() {
    // Load all code first: an import takes real time, and the simulated time wouldn't wait for it.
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
    setImageDecoder(async (bytes) => blankSource(...readPictureSize(bytes)));
    const openSocket = () => this.sandbox.openSocket();
    const request: Host["request"] = (httpRequest) => this.sandbox.request(httpRequest);
    const storage = memoryStore();
    setHost({ ...defaultDevice, openSocket, request, storage, ...this.options.device });
    if (isAtLogin) this.leave();
    else startFirstScene();
    isAtLogin = false;
  }

  /** The servers are stopped for `seconds`, and keep their state. */
  async restart(seconds = 0) {
    this.leave();
    await this.wait();
    await this.restartServers(seconds);
    return this.enter();
  }

  /**
   * The client keeps running. To simulate that the servers were killed, pass the state that they had last saved as
   * `saved`.
   */
  async restartServers(seconds = 0, saved?: WorldState) {
    await this.sandbox.close();
    const state = JSON.parse(JSON.stringify(saved ?? this.sandbox.store.state));
    this.jump(seconds);
    await this.servers.start({ state });
  }

  /**
   * Also waits until all requested files have arrived, because the next client in this process would wait for them in
   * vain.
   */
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
