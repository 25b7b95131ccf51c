import type { ServerClock } from "../clock";
import type { FaultInjector } from "../faults";
import type { Sender } from "../OriginCheck";

/** The server's end of a socket. */
export interface SocketTransport {
  sender: Sender;
  /** The connection hears of the mark once the packet has reached the client. */
  send(packet: Uint8Array, mark?: number): void;
  close(): void;
}

/** A connection to one client, with the faults that are asked for. */
export class ClientSocket {
  /** Stays open, but neither side hears the other. */
  isFrozen = false;
  /** We have hung up. The other side may go on talking until it notices. */
  isClosed = false;
  private waiting: Parameters<SocketTransport["send"]>[] = [];

  constructor(
    private wire: SocketTransport,
    private clock: ServerClock,
    private faults: FaultInjector,
  ) {}

  get sender() {
    return this.wire.sender;
  }

  send(packet: Uint8Array, mark?: number) {
    if (this.isFrozen) return;
    const { slow } = this.faults.active;
    if (slow === 0 && this.waiting.length === 0) return this.wire.send(packet, mark);
    // Each timer sends the oldest, so that none overtakes another when the delay changes.
    this.waiting.push([packet, mark]);
    this.clock.after(slow, () => this.wire.send(...this.waiting.shift()!));
  }

  close() {
    if (this.isFrozen) return;
    this.isClosed = true;
    if (this.waiting.length === 0) this.wire.close();
    else this.clock.after(this.faults.active.slow, () => this.wire.close());
  }
}
