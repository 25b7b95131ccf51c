import type { Host, Socket } from "#host";

/** For tests: a fake recording server at the other end of every socket that the client opens to it. */
export class FakeRecorderServer {
  /** Addresses of the recording server to which the client has connected, in order. */
  opened: string[] = [];
  /** Messages that the recording server has received from the client. */
  received: any[] = [];
  accepts = true;
  private line?: Socket & { readyState: number };

  readonly openSocket: Host["openSocket"] = (address) => {
    this.opened.push(address);
    const line = {
      readyState: 0 as Socket["readyState"],
      onopen: null as Socket["onopen"],
      onmessage: null,
      onerror: null,
      onclose: null as Socket["onclose"],
      send: (text: Uint8Array | string) => void this.received.push(JSON.parse(String(text))),
      close: () => this.cut(),
    };
    this.line = line;
    queueMicrotask(() => {
      if (!this.accepts) return this.cut();
      line.readyState = 1;
      line.onopen?.();
    });
    return line;
  };

  say(message: object | string) {
    this.line?.ontext?.(typeof message === "string" ? message : JSON.stringify(message));
  }

  /** Sends a request from the recording server, and returns the client's reply. */
  ask(method: string, id = 1) {
    this.say({ id, jsonrpc: "2.0", method });
    return this.received.pop();
  }

  cut() {
    const { line } = this;
    if (!line) return;
    this.line = undefined;
    line.readyState = 3;
    line.onclose?.();
  }
}
