import type { FaultInjector } from "../networkFaults";
import type { Sender } from "../OriginCheck";
import type { ServerClock } from "../ServerClock";

/** The server's end of a connection to a client, whichever way the packets are sent. */
export interface SocketTransport {
  sender: Sender;
  send(packet: Uint8Array): void;
  close(): void;
}

export class ClientSocket {
  /** Simulates a dead connection: the socket stays open, but nothing gets through. */
  isFrozen = false;
  /** By the server. The client may still send packets until it notices. */
  isClosed = false;
  private waiting: Uint8Array[] = [];

  constructor(
    private transport: SocketTransport,
    private clock: ServerClock,
    private faults: FaultInjector,
  ) {}

  get sender() {
    return this.transport.sender;
  }

  send(packet: Uint8Array) {
    if (this.isFrozen) return;
    const { slow } = this.faults.active;
    if (slow === 0 && this.waiting.length === 0) return this.transport.send(packet);
    // Each timer sends the oldest packet, so that they stay in order when the simulated delay changes.
    this.waiting.push(packet);
    this.clock.after(slow, () => this.transport.send(this.waiting.shift()!));
  }

  close() {
    if (this.isFrozen) return;
    this.isClosed = true;
    if (this.waiting.length === 0) this.transport.close();
    else this.clock.after(this.faults.active.slow, () => this.transport.close());
  }
}
