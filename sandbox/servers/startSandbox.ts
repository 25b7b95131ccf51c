import type { HttpRequest, HttpResponse, Socket } from "../../src/host";
import { CONTENT_DIR } from "../buildFolders";
import { Backend } from "./backend/Backend";
import { Content } from "./content";
import type { Rules } from "./core";
import { GameServer, type GameServerOptions } from "./game/GameServer";
import { type NetworkOptions, openNetwork } from "./httpServer";
import { LocalSocket } from "./LocalSocket";
import { loadFeatures } from "./loadFeatures";
import { FaultInjector, type Faults, readFaults } from "./networkFaults";
import { SaveTip } from "./notices";
import { LOCAL_SENDER } from "./OriginCheck";
import { textResponse, type WebRequest, type WebResponse } from "./requestAndResponse";
import { machineClock, type ServerClock } from "./ServerClock";
import type { WorldState } from "./stateFormat";
import { tablesOf } from "./tables";
import { issueToken } from "./tokens";
import { WorldStore } from "./WorldStore";

export interface SandboxOptions
  extends Partial<Pick<GameServerOptions, "schema" | "clientVersion" | "checksProtocol" | "commands">>,
    Partial<Pick<NetworkOptions, "host" | "names" | "page">> {
  /** For browsers; 0 takes any free one. Without a port, only clients in this process can connect. */
  port?: number;
  /** Path of the state file, or the initial state of a world in memory. By default a new world, which isn't saved. */
  state?: string | WorldState;
  clock?: ServerClock;
  faults?: Partial<Faults>;
  /** The built game content, or its folder. */
  content?: Content | string;
  /** Clients sign requests to the web backend with it. */
  signingKey?: string;
  /** For tests: more rules, by feature. They replace those of a feature with the same name. */
  rules?: Record<string, Rules>;
  /** Waits until a file of the content exists. Some are drawn while the game runs. */
  draw?: (file: string) => Promise<void>;
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

/** Web backend, content server and game server, all in this process. */
export async function startSandbox(options: SandboxOptions = {}) {
  const { clock = machineClock, host = "localhost", port, signingKey = "sandbox-key-1" } = options;
  const { content: given = CONTENT_DIR } = options;
  const content = typeof given === "string" ? new Content(given) : given;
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
    ...options,
    store,
    clock,
    faults,
    schema: options.schema ?? content.schema,
    rules: { ...features.rules, ...options.rules },
    tables: tablesOf(content),
  });

  store.onSaveStatusChange = (canSave) => {
    const code = canSave ? SaveTip.Works : SaveTip.Fails;
    for (const player of game.allPlayers()) player.push("Player_TipsNotify", { code });
  };

  /** Drawing the last files changes the content's version. Clients needn't reload for that, so they get the first. */
  const firstVersion = options.draw && content.version;
  const version = () => (firstVersion ?? content.version) + (options.page?.version?.() ?? "");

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

  function setFaults(next: Partial<Faults>, milliseconds?: number) {
    faults.set(next, milliseconds);
    if (next.gone) game.disconnectAll();
  }

  /** Developers simulate network problems by opening an address such as "/sandbox/faults?gone=1&for=20" (seconds). */
  function control(query: URLSearchParams) {
    setFaults(readFaults(query), query.has("for") ? Number(query.get("for")) * 1000 : undefined);
    if (query.has("cut")) game.disconnectAll();
    if (query.has("freeze")) game.freeze();
    return textResponse(200, JSON.stringify(faults.active), "application/json");
  }

  const network =
    port === undefined ? undefined : await openNetwork({ ...options, port, host, answer, game });
  const address = network?.address ?? "http://sandbox";
  if (network) game.world.startUpdates();

  return {
    address,
    setFaults,
    game,
    store,
    calls: backend.calls,

    /** For a client in this process, this and `openSocket` replace those of `Host`. */
    async request({ address, method = "GET", body = "", timeout }: HttpRequest): Promise<HttpResponse> {
      const answered = answer({
        method,
        url: new URL(address),
        body: typeof body === "string" ? new TextEncoder().encode(body) : body,
        sender: LOCAL_SENDER,
      });
      return timeout ? within(timeout, answered) : answered;
    },

    openSocket: (): Socket => new LocalSocket(game),

    /** The token that a platform's SDK would give to the client. */
    platformLogin: (account: string) => issueToken("platform", account, store.state.secret, clock.now()),

    /**
     * Simulates a platform's message that an order is paid. It may come repeatedly, and while the player is offline. The
     * platform sends it again until this resolves.
     */
    async platformPaid(orderId: string) {
      const order = store.state.orders.find(({ id }) => id === orderId);
      const player = order && game.world.player(order.playerId);
      if (!order || !player) throw new Error(`no order has the id ${orderId}`);
      player.inTransaction(() => {
        for (const hook of game.world.rules.hooks("orderPaid")) hook(player, order);
      });
      await store.saveNow();
    },

    /** Rejects if some progress couldn't be saved. */
    async close() {
      // Nobody gets in any more: what they did wouldn't be saved.
      faults.set({ gone: true });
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
