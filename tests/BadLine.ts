import { host, type Socket, setHost } from "#host";
import type { Connection } from "../sandbox/servers/game/Connection";
import type { GameServer } from "../sandbox/servers/game/GameServer";
import { LOCAL_SENDER } from "../sandbox/servers/OriginCheck";

const LATENCY_MS = 60;
/** After this a device or server stops waiting for the other side to confirm that it has closed a connection. */
const CLOSE_TIMEOUT_MS = 30_000;

/** How a connection ends. A fine one has none of these. */
export interface Fate {
  isRefused?: boolean;
  /** Packets that reach the server before the connection breaks. */
  sent?: number;
  /** Packets that reach the client before the connection breaks. */
  received?: number;
  /** Neither side is told. */
  isSilent?: boolean;
}

/** The line between the client and the game server in this process. */
export class BadLine {
  /** Of the next connections, in order. */
  fates: Fate[] = [];
  private socket?: LineSocket;

  constructor(server: () => GameServer) {
    setHost({
      ...host,
      openSocket: () => (this.socket = new LineSocket(server(), this.fates.shift() ?? {})),
    });
  }

  cut() {
    this.socket?.break();
  }
}

class LineSocket implements Socket {
  readyState: Socket["readyState"] = 0;
  onopen: Socket["onopen"] = null;
  onmessage: Socket["onmessage"] = null;
  onerror: Socket["onerror"] = null;
  onclose: Socket["onclose"] = null;
  private connection?: Connection;
  private isBroken = false;
  private sent = 0;
  private received = 0;

  constructor(
    private readonly server: GameServer,
    private readonly fate: Fate,
  ) {
    setTimeout(() => this.open(), 2 * LATENCY_MS);
  }

  private open() {
    if (this.readyState !== 0) return;
    if (this.fate.isRefused) return this.break();
    this.readyState = 1;
    this.connection = this.server.accept({
      sender: LOCAL_SENDER,
      send: (packet) => this.carry(() => this.receive(packet)),
      close: () => this.carry(() => this.close()),
    });
    this.onopen?.();
    this.breakIf(this.fate.sent === 0);
  }

  /** What is on its way when the connection breaks is lost. */
  private carry(arrive: () => void) {
    setTimeout(() => !this.isBroken && arrive(), LATENCY_MS);
  }

  private receive(packet: Uint8Array) {
    if (this.readyState === 1) this.onmessage?.(packet);
    this.breakIf(++this.received === this.fate.received);
  }

  send(data: Uint8Array) {
    const packet = data.slice();
    this.carry(() => {
      this.connection?.receive(packet);
      this.breakIf(++this.sent === this.fate.sent);
    });
  }

  close() {
    if (this.readyState >= 2) return;
    this.readyState = 2;
    setTimeout(() => this.end(), this.isBroken ? CLOSE_TIMEOUT_MS : LATENCY_MS);
  }

  private breakIf(isDue: boolean) {
    if (!isDue) return;
    if (this.fate.isSilent) this.isBroken = true;
    else this.break();
  }

  break() {
    this.isBroken = true;
    this.end();
  }

  private end() {
    if (this.readyState === 3) return;
    this.readyState = 3;
    if (this.connection) this.server.closed(this.connection);
    this.onclose?.();
  }
}
