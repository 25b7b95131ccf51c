import { randomBytes } from "node:crypto";
import { type Player, SECOND_MS } from "../core";
import type { ClientSocket } from "./ClientSocket";

/** With more packets, the client can't resume and must log in again. */
const MAX_UNACKNOWLEDGED = 2000;
/** After a reconnect the client needs some seconds to notice which reports were lost, and to send them again. */
const RESENDING_MS = 10 * SECOND_MS;

export class Session {
  readonly secret = randomBytes(16).toString("hex");
  disconnectedAt?: number;
  /** Number of the last packet. The client counts received packets, and sends its count to resume the session. */
  sent = 1;
  reportedUntil: number;
  private resumedAt = 0;
  private unacknowledged: { id: number; packet: Uint8Array }[] = [];
  private receipts: { id: number; callback: () => void }[] = [];

  constructor(
    readonly handle: number,
    readonly player: Player,
    public socket: ClientSocket,
    readonly since: number,
  ) {
    this.reportedUntil = since;
  }

  send(packet: Uint8Array) {
    const id = ++this.sent;
    if (!this.hasOverflowed) this.unacknowledged.push({ id, packet });
    if (this.disconnectedAt === undefined) this.socket.send(packet);
  }

  /** Call this for each packet that isn't a report: earlier ones have arrived before it. */
  noteReported(now: number) {
    if (now - this.resumedAt >= RESENDING_MS) this.reportedUntil = now;
  }

  /**
   * By the client's own count. A WebSocket's pong would prove less: the browser also sends it for a packet that the page
   * never gets, because it closes the connection first.
   */
  acknowledge(last: number) {
    // A client can send any number of acknowledgements, so one without effect must cost nothing.
    while (this.unacknowledged.length > 0 && this.unacknowledged[0].id <= last) this.unacknowledged.shift();
    while (this.receipts.length > 0 && this.receipts[0].id <= last) this.receipts.shift()!.callback();
  }

  whenReceived(callback: () => void) {
    this.receipts.push({ id: this.sent, callback });
  }

  get isOnServerMachine() {
    return this.socket.sender.isOnServerMachine;
  }

  get hasOverflowed() {
    return this.unacknowledged.length > MAX_UNACKNOWLEDGED;
  }

  /** Requests that never arrived are lost: the client notices and repeats them, or tells their callers. */
  resume(socket: ClientSocket, greeting: Uint8Array, lastReceived: number, now: number) {
    this.acknowledge(lastReceived);
    this.resumedAt = now;
    this.socket.close();
    this.socket = socket;
    this.disconnectedAt = undefined;
    socket.send(greeting);
    for (const { packet } of this.unacknowledged) socket.send(packet);
  }
}
