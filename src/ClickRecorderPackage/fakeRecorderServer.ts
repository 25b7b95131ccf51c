/*
 * Plays the server's side of the recorder's socket in memory. Texts that the client sends are
 * parsed into `received`, and `sendMessage` passes messages to the latest socket.
 */
import type { Host, Socket } from "#host";

export class FakeRecorderServer {
  opened: string[] = [];
  received: any[] = [];
  accepts = true;
  private socket?: Socket & { readyState: number };

  readonly openSocket: Host["openSocket"] = (address) => {
    this.opened.push(address);
    const socket = {
      readyState: 0 as Socket["readyState"],
      onopen: null as Socket["onopen"],
      onmessage: null,
      onerror: null,
      onclose: null as Socket["onclose"],
      send: (text: Uint8Array | string) => void this.received.push(JSON.parse(String(text))),
      close: () => this.disconnect(),
    };
    this.socket = socket;
    // Waits for a microtask so that the caller can set `onopen` and `onclose` on the returned
    // socket first.
    queueMicrotask(() => {
      if (!this.accepts) return this.disconnect();
      socket.readyState = 1;
      socket.onopen?.();
    });
    return socket;
  };

  sendMessage(message: object | string) {
    this.socket?.ontext?.(typeof message === "string" ? message : JSON.stringify(message));
  }

  /**
   * Pops the newest received message as the reply, so the client must answer synchronously.
   */
  request(method: string, id = 1) {
    this.sendMessage({ id, jsonrpc: "2.0", method });
    return this.received.pop();
  }

  disconnect() {
    const { socket } = this;
    if (!socket) return;
    // Cleared first, so that a `close` from within `onclose` finds no socket and returns.
    this.socket = undefined;
    socket.readyState = 3;
    socket.onclose?.();
  }
}
