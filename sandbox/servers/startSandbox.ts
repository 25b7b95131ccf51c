import type { HttpRequest, HttpResponse, Socket } from "../../src/host";
import { CONTENT_DIR } from "../folders";
import { Backend } from "./backend/Backend";
import { machineClock, type ServerClock } from "./clock";
import { Content } from "./content";
import type { Rules } from "./core";
import { FaultInjector, type Faults, readFaults } from "./faults";
import { loadFeatures } from "./features";
import { GameServer } from "./game/GameServer";
import { textResponse, type WebRequest, type WebResponse } from "./http";
import { LocalSocket } from "./LocalSocket";
import { openNetwork, type Page } from "./network";
import { LOCAL_SENDER } from "./OriginCheck";
import { Store, type WorldState } from "./Store";
import { SaveTip } from "./serverList";
import { tablesOf } from "./tables";
import { issueToken } from "./tokens";

export interface SandboxOptions {
  /** Where browsers reach it; 0 takes any free port. Without one only this process does. */
  port?: number;
  host?: string;
  /** Other names under which browsers reach it, as through a proxy. */
  names?: readonly string[];
  /** The file that keeps the players; without one they are forgotten. A world in memory may begin with what another had. */
  state?: string | WorldState;
  clock?: ServerClock;
  faults?: Partial<Faults>;
  /** What the content build has made. */
  content?: string;
  /** The game protocol, when it is not to come from the content. */
  schema?: string;
  /** The key that the web backend shares with its clients. */
  signingKey?: string;
  /** The only script version that game servers let in. */
  clientVersion?: number;
  /** Lets only clients in that know the same messages, not a page that was open while these changed. */
  checksProtocol?: boolean;
  /** Lets clients send test commands, and accounts such as "oneHour" be born that far. */
  commands?: boolean;
  /** Further rules by feature, beside or in place of those in the features' folders. */
  rules?: Record<string, Rules>;
  /** Comes back when a file of the content is there, if it is one that is drawn while somebody plays. */
  draw?: (file: string) => Promise<void>;
  /** Serves the client's own files. */
  page?: Page;
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

/** All that the client needs from outside, in this process: web backend, content server, game server. */
export async function startSandbox(options: SandboxOptions = {}) {
  const { clock = machineClock, host = "localhost", signingKey = "sandbox-key-1" } = options;
  const content = new Content(options.content ?? CONTENT_DIR);
  const store = new Store(clock, options.state);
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

  store.onSaveStatusChange = (isKept) => {
    const code = isKept ? SaveTip.Works : SaveTip.Fails;
    for (const player of game.allPlayers()) player.push("Player_TipsNotify", { code });
  };

  /** What is still being drawn gets another name in the end. It is the same game all the same. */
  const firstVersion = options.draw && content.version;
  const version = () => (firstVersion ?? content.version) + (options.page?.version?.() ?? "");

  /** Rejected when nobody answers. */
  async function answer(ask: WebRequest): Promise<WebResponse> {
    const [, service, ...path] = ask.url.pathname.split("/");
    if (service === "sandbox")
      return ask.sender.isOnServerMachine
        ? control(ask.url.searchParams)
        : textResponse(403, "only on the machine on which the sandbox runs, at localhost and without NAMES");
    await faults.delay();
    if (faults.active.gone) throw new Error("the servers are gone");
    if (faults.fails()) return textResponse(503, "try again");
    if (service === "content") {
      const file = path.join("/");
      await options.draw?.(file);
      return content.answer(file);
    }
    return faults.active.nonsense ? textResponse(200, "nonsense") : backend.answer(ask);
  }

  /** Without an end, the faults hold until they are set anew. */
  function setFaults(next: Partial<Faults>, milliseconds?: number) {
    faults.set(next, milliseconds);
    if (next.gone) game.disconnectAll();
  }

  /** Lets whoever develops or plays see the faults: "/sandbox/faults?gone=1&for=20", in seconds. */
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
  if (network) game.world.startBotUpdates();

  return {
    address,
    setFaults,
    game,
    store,
    /** What clients have asked of the web backend. */
    calls: backend.calls,

    /** A host's `request`, without a network. */
    async request({ address, method = "GET", body = "", timeout }: HttpRequest): Promise<HttpResponse> {
      const bytes = typeof body === "string" ? new TextEncoder().encode(body) : body;
      const answered = answer({
        method,
        url: new URL(address),
        body: bytes,
        size: bytes.length,
        sender: LOCAL_SENDER,
      });
      return timeout ? within(timeout, answered) : answered;
    },

    /** A host's `openSocket`, without a network. */
    openSocket: (): Socket => new LocalSocket(game),

    /** The proof of login that a platform's SDK would hand to the client as its session id. */
    platformLogin: (account: string) => issueToken("platform", account, store.state.secret, clock.now()),

    /** A platform's word that an order is paid. It may come more than once, and while the player is away. */
    platformPaid(orderId: string) {
      const order = store.state.orders.find(({ id }) => id === orderId);
      const player = order && game.world.player(order.playerId);
      if (!order || !player) throw new Error(`there is no order ${orderId}`);
      player.inTransaction(() => {
        for (const hook of game.world.rules.hooks("orderPaid")) hook(player, order);
      });
    },

    /** Rejected if some progress is lost. */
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
