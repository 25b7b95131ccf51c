/*
 * Simulates a game server inside the test's own process. Constructing a `TestServer` replaces the
 * host's `openSocket`, so the client gets a `FakeSocket`, whose `send` hands packets to the
 * server; there they are decoded, recorded and passed to the rule with the message's name. Replies
 * and pushes go straight to the newest socket's `onmessage`. Connecting and closing are delayed by
 * `setTimeout`, so a test with fake timers must call `advance` before they happen.
 */
import { vi } from "vitest";
import { Clock } from "#engine";
import { type Host, host, type Socket, setHost } from "#host";
import { type IncomingRequest, type PackageExtension, Sproto } from "./sproto";

export const SCHEMA = `
.Package { type 0 : integer session 1 : integer ud 2 : ud }
.ud { repError 0 : integer repErrorStr 1 : string recvId 2 : integer reportNumber 9 : integer }
Heartbeat 0 { request { reciveId 0 : integer } response { sendId 0 : integer } }
SwitchConfirm 1 {
  request { srvHandle 1 : integer secret 3 : string handleType 4 : integer intUid 5 : integer reportStart 6 : integer }
}
Error 2 { request { code 0 : integer } }
CloseClient 3 { request { reason 0 : integer } }
ConnectHost 10 { request { srvHandle 0 : integer secret 1 : string recvId 2 : integer } }
Challenge 11 { request { challenge 0 : string } }
Login_PlayerData 12 { request { id 0 : integer } }
Role_LevelUp 13 { request { id 0 : integer } response { level 0 : integer } }
`;

type Rules = Record<string, (server: TestServer, request: IncomingRequest) => void>;

/** A simulated game server, connected to every socket that the client opens. */
export class TestServer {
  /** Addresses of the client's sockets, in order. */
  opened: string[] = [];
  /** Since the last `take()`. `isNumbered`: the client expects a reply. */
  received: [name: string, body: object, isNumbered: boolean][] = [];
  /** What a new socket does: open, fail, or keep connecting for ever. */
  accepts: "yes" | "no" | "never" = "yes";
  /** Meanwhile all packets are lost, in both directions. */
  isFrozen = false;
  socket?: FakeSocket;
  private codec = new Sproto(SCHEMA);
  private push = this.codec.attach();

  rules: Rules = {
    // A first connection gets the player data and a secret. A client that comes back with this
    // secret gets only a confirmation with `handleType` 1, without a second login.
    ConnectHost(server, { result }) {
      if (result.secret === "again") server.send("SwitchConfirm", { secret: "again", handleType: 1 });
      else {
        server.send("Login_PlayerData", { id: 1 });
        server.send("SwitchConfirm", { srvHandle: 7, secret: "again" });
      }
    },
    Heartbeat: (_server, request) => this.answer(request, { sendId: 5 }),
    // Derived from the request, so that replies can be told apart: id 4 gives level 5.
    Role_LevelUp: (_server, request) => this.answer(request, { level: request.result.id + 1 }),
  };

  private static original: Host = host;

  constructor() {
    setHost({ ...TestServer.original, openSocket: (address) => this.open(address) });
  }

  /**
   * A push carries no session number. `Heartbeat` can't be pushed: because of its tag 0,
   * `dispatch` would take the packet for a reply.
   */
  send(name: string, body: object) {
    this.reply(this.push(name, body)!);
  }

  answer({ response }: IncomingRequest, body?: object, ud?: PackageExtension) {
    if (response) this.reply(response(body, ud)!);
  }

  private reply(packet: Uint8Array) {
    if (!this.isFrozen) this.socket?.onmessage?.(packet);
  }

  take() {
    return this.received.splice(0).map(([name]) => name);
  }

  private open(address: string) {
    this.opened.push(address);
    const socket = new FakeSocket(this);
    this.socket = socket;
    // "never" counts at the moment of opening, but "yes" or "no" is read 50 ms later, so a test
    // can still switch between these two.
    if (this.accepts !== "never") setTimeout(() => socket.settle(this.accepts === "yes"), 50);
    return socket;
  }

  receive(packet: Uint8Array) {
    if (this.isFrozen) return;
    const request = this.codec.dispatchRequest(packet);
    this.received.push([request.name, request.result, request.response !== undefined]);
    this.rules[request.name]?.(this, request);
  }
}

export class FakeSocket implements Socket {
  readyState: Socket["readyState"] = 0;
  onopen: Socket["onopen"] = null;
  onmessage: Socket["onmessage"] = null;
  onerror: Socket["onerror"] = null;
  onclose: Socket["onclose"] = null;

  constructor(private server: TestServer) {}

  send(data: Uint8Array) {
    if (this.readyState !== 1) throw new Error("the socket is not open");
    this.server.receive(data);
  }

  /** A frozen server doesn't confirm the closing, and the browser only gives up after a minute. */
  close() {
    if (this.readyState >= 2) return;
    this.readyState = 2;
    setTimeout(() => this.cut(), this.server.isFrozen ? 60_000 : 30);
  }

  settle(isAccepted: boolean) {
    // The client may have closed the socket while it was connecting; it must not open after that.
    if (this.readyState !== 0) return;
    if (isAccepted) {
      this.readyState = 1;
      this.onopen?.();
    } else {
      this.onerror?.();
      this.cut();
    }
  }

  /**
   * Also usable for a sudden loss of the connection. The state changes first, so `onclose` runs
   * only once, even if a pending `close` timer calls this again.
   */
  cut() {
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose?.();
  }
}

export function advance(seconds: number) {
  // Steps of 50 ms keep the timers and the engine's clock together: 1.5 seconds are 30 steps.
  for (let left = Math.round(seconds * 20); left > 0; left--) {
    vi.advanceTimersByTime(50);
    Clock.tick(0.05);
  }
}
