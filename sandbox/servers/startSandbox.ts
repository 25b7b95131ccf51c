import type { HttpRequest, HttpResponse, Socket } from "../../src/host";
import { CONTENT_DIR } from "../buildFolders";
import { Backend } from "./backend/Backend";
import { machineClock, type ServerClock } from "./clock";
import { Content } from "./content";
import type { Rules } from "./core";
import { GameServer } from "./game/GameServer";
import { openNetwork, type Page } from "./httpServer";
import { LocalSocket } from "./LocalSocket";
import { loadFeatures } from "./loadFeatures";
import { FaultInjector, type Faults, readFaults } from "./networkFaults";
import { LOCAL_SENDER } from "./OriginCheck";
import { textResponse, type WebRequest, type WebResponse } from "./requestAndResponse";
import { SaveTip } from "./serverList";
import { tablesOf } from "./tables";
import { issueToken } from "./tokens";
import { WorldStore } from "./WorldStore";
import type { WorldState } from "./worldState";

export interface SandboxOptions {
  /** Port for browsers; 0 takes any free one. Without a port, only clients in this process can connect. */
  port?: number;
  host?: string;
  /** Further host names under which browsers reach the sandbox, for example through a proxy. */
  names?: readonly string[];
  /**
   * Path of the state file, or the initial state of a world in memory. Without it the world starts new and isn't saved.
   */
  state?: string | WorldState;
  clock?: ServerClock;
  faults?: Partial<Faults>;
  /** Folder of the built game content. */
  content?: string;
  /** The definition of the game protocol, in sproto syntax. By default the one in the built content. */
  schema?: string;
  /** Key with which clients sign requests to the web backend. */
  signingKey?: string;
  /** The only version of the client's scripts that may log in. All versions may if it is undefined. */
  clientVersion?: number;
  /**
   * Whether to refuse clients that use another version of the protocol, such as a page that was open during an update.
   */
  checksProtocol?: boolean;
  /** Enables test commands, and accounts such as "oneHour" that start with progress. */
  commands?: boolean;
  /** Additional server rules by feature, for tests. They replace those of a feature with the same name. */
  rules?: Record<string, Rules>;
  /** Waits until a file of the game content exists. For images that are drawn while the game runs. */
  draw?: (file: string) => Promise<void>;
  /** Serves the client's own files to browsers: page, scripts and styles. */
  page?: Page;
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

/** Starts all servers that the client needs, in this process: web backend, content server and game server. */
export async function startSandbox(options: SandboxOptions = {}) {
  const { clock = machineClock, host = "localhost", signingKey = "sandbox-key-1" } = options;
  const content = new Content(options.content ?? CONTENT_DIR);
  const store = new WorldStore(clock, options.state);
  const faults = new FaultInjector(clock, options.faults);
  const features = await loadFeatures();
  const backend = new Backend(signingKey, features.web, ({ url, sender }) => ({
    store,
    clock,
    world: game.world,
    origin: url.origin,
    sender,
    version,
  }));
  const game: GameServer = new GameServer({
    store,
    clock,
    faults,
    schema: options.schema ?? content.schema,
    rules: { ...features.rules, ...options.rules },
    commands: options.commands,
    tables: tablesOf(content),
    clientVersion: options.clientVersion,
    checksProtocol: options.checksProtocol,
  });

  store.onSaveStatusChange = (canSave) => {
    const code = canSave ? SaveTip.Works : SaveTip.Fails;
    for (const player of game.allPlayers()) player.push("Player_TipsNotify", { code });
  };

  /**
   * The content's version changes while images are still being drawn. Clients needn't reload for that, so they get the
   * first version.
   */
  const firstVersion = options.draw && content.version;
  const version = () => (firstVersion ?? content.version) + (options.page?.version?.() ?? "");

  /** Handles an HTTP request. Throws an error while the sandbox simulates that its servers can't be reached. */
  async function answer(request: WebRequest): Promise<WebResponse> {
    const [, service, ...path] = request.url.pathname.split("/");
    if (service === "sandbox")
      return request.sender.isOnServerMachine
        ? control(request.url.searchParams)
        : textResponse(
            403,
            "Only allowed on the machine that runs the sandbox, at localhost, and if NAMES isn't set.",
          );
    await faults.delay();
    if (faults.active.gone) throw new Error("the servers are gone");
    if (faults.cuts(request.url.href)) throw new Error("cut off");
    if (faults.fails()) return textResponse(503, "try again");
    if (service === "content") {
      const file = path.join("/");
      await options.draw?.(file);
      return content.answer(file);
    }
    return faults.active.nonsense ? textResponse(200, "nonsense") : backend.answer(request);
  }

  /** Simulates network problems for some milliseconds, or until they are changed. */
  function setFaults(next: Partial<Faults>, milliseconds?: number) {
    faults.set(next, milliseconds);
    if (next.gone) game.disconnectAll();
  }

  /**
   * Lets developers simulate network problems by opening an address such as "/sandbox/faults?gone=1&for=20" (seconds).
   */
  function control(query: URLSearchParams) {
    setFaults(readFaults(query), query.has("for") ? Number(query.get("for")) * 1000 : undefined);
    if (query.has("cut")) game.disconnectAll();
    if (query.has("freeze")) game.freeze();
    return textResponse(200, JSON.stringify(faults.active), "application/json");
  }

  const network =
    options.port === undefined
      ? undefined
      : await openNetwork({
          port: options.port,
          host,
          names: options.names,
          answer,
          game,
          page: options.page,
        });
  const address = network?.address ?? "http://sandbox";
  if (network) game.world.startUpdates();

  return {
    address,
    setFaults,
    game,
    store,
    /** The latest requests that the web backend has handled, newest last. */
    calls: backend.calls,

    /**
     * Sends an HTTP request to the sandbox without a network. Replaces the function `request` of `Host` for a client in
     * this process.
     */
    async request({ address, method = "GET", body = "", timeout }: HttpRequest): Promise<HttpResponse> {
      const answered = answer({
        method,
        url: new URL(address),
        body: typeof body === "string" ? new TextEncoder().encode(body) : body,
        sender: LOCAL_SENDER,
      });
      return timeout ? within(timeout, answered) : answered;
    },

    /** Replaces the `openSocket` of `Host` for a client in this process. */
    openSocket: (): Socket => new LocalSocket(game),

    /** Creates the login token that a platform's SDK would give to the client. */
    platformLogin: (account: string) => issueToken("platform", account, store.state.secret, clock.now()),

    /**
     * Simulates a platform's message that an order is paid. It may come repeatedly, and while the player is offline.
     */
    platformPaid(orderId: string) {
      const order = store.state.orders.find(({ id }) => id === orderId);
      const player = order && game.world.player(order.playerId);
      if (!order || !player) throw new Error(`no order has the id ${orderId}`);
      player.inTransaction(() => {
        for (const hook of game.world.rules.hooks("orderPaid")) hook(player, order);
      });
    },

    /** Stops the sandbox. Rejects if some progress couldn't be saved. */
    async close() {
      game.close();
      try {
        await store.close();
      } finally {
        await network?.close();
      }
    },
  };

  function within<Result>(milliseconds: number, result: Promise<Result>) {
    return new Promise<Result>((resolve, reject) => {
      const cancel = clock.after(milliseconds, () =>
        reject(new DOMException("no answer in time", "TimeoutError")),
      );
      result.then(resolve, reject).finally(cancel);
    });
  }
}
