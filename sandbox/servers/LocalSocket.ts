/*
 * Joins a client to a game server without a network, going through the ready states 0 to 3 like a
 * real socket. Packets and requests to close pass through microtasks, so neither side is called
 * back in the middle of its own call.
 */
import type { Socket } from "../../src/host";
import type { Connection } from "./game/Connection";
import type { GameServer } from "./game/GameServer";
import { LOCAL_SENDER } from "./OriginCheck";

/** The client's end of a connection to a game server in the same process. */
export class LocalSocket implements Socket {
  readyState: Socket["readyState"] = 0;
  onopen: Socket["onopen"] = null;
  onmessage: Socket["onmessage"] = null;
  onerror: Socket["onerror"] = null;
  onclose: Socket["onclose"] = null;
  private connection?: Connection;

  constructor(
    private server: GameServer,
    private sender = LOCAL_SENDER,
  ) {
    // Leaves the creator time to set its handlers.
    queueMicrotask(() => this.open());
  }

  send(data: Uint8Array) {
    // The caller may reuse its buffer before the microtask runs.
    const packet = data.slice();
    // The state is checked when sending: a packet sent just before `close()` still arrives, as
    // microtasks run in order.
    if (this.readyState === 1) queueMicrotask(() => this.connection?.receive(packet));
  }

  close() {
    if (this.readyState >= 2) return;
    this.readyState = 2;
    queueMicrotask(() => this.closed());
  }

  private open() {
    if (this.readyState !== 0) return;
    if (this.server.faults.active.gone) {
      this.onerror?.();
      this.closed();
      return;
    }
    this.readyState = 1;
    this.connection = this.server.accept({
      sender: this.sender,
      send: (packet) => queueMicrotask(() => this.receive(packet)),
      close: () => queueMicrotask(() => this.close()),
    });
    this.onopen?.();
  }

  private receive(packet: Uint8Array) {
    if (this.readyState === 1) this.onmessage?.(packet);
  }

  private closed() {
    this.readyState = 3;
    if (this.connection) this.server.closed(this.connection);
    this.onclose?.();
  }
}
