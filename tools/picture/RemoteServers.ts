import type { Host, Socket } from "#host";
import type { SteppedServers } from "../../tests/driver/ClientDriver";
import type { SocketEvent } from "./pageProtocol";

/** The servers' clock may be this far behind the page's while the client sends nothing. */
const MAX_LAG_MS = 200;

/**
 * Connects the client in a browser page with the sandbox in another process. The sandbox's clock advances in step with
 * the page's frames.
 */
export class RemoteServers implements SteppedServers {
  private readonly sockets: (Socket & { readyState: number })[] = [];
  private readonly running = new Set<Promise<unknown>>();
  private outbox: SocketEvent[] = [];
  private lag = 0;

  /** Delays the page's next frame until `work` is done. */
  track<Result>(work: Promise<Result>) {
    const over = () => this.running.delete(work);
    this.running.add(work);
    work.then(over, over);
    return work;
  }

  readonly openSocket: Host["openSocket"] = () => {
    const socketId = this.sockets.length;
    this.outbox.push({ socketId, kind: "open" });
    this.sockets.push({
      readyState: 0,
      onopen: null,
      onmessage: null,
      onerror: null,
      onclose: null,
      send: (bytes) =>
        void this.outbox.push({ socketId, kind: "packet", bytes: bytes.slice() as Uint8Array }),
      close: () => void this.outbox.push({ socketId, kind: "close" }),
    });
    return this.sockets[socketId];
  };

  advance(milliseconds: number) {
    this.lag += milliseconds;
  }

  async deliver() {
    do {
      if (this.outbox.length > 0 || this.lag > MAX_LAG_MS) await this.exchangeEvents();
      await Promise.allSettled(this.running);
      await nextTask();
    } while (this.running.size > 0 || this.outbox.length > 0);
  }

  private async exchangeEvents() {
    const { lag, outbox } = this;
    this.lag = 0;
    this.outbox = [];
    for (const { socketId, kind, bytes } of await exchange(lag, outbox)) {
      // As in a browser, each event of a connection is handled in a task of its own.
      await nextTask();
      const socket = this.sockets[socketId];
      if (bytes) socket.onmessage?.(bytes);
      else {
        socket.readyState = kind === "open" ? 1 : 3;
        (kind === "open" ? socket.onopen : socket.onclose)?.();
      }
    }
  }
}

const channel = new MessageChannel();

function nextTask() {
  return new Promise((resolve) => {
    channel.port1.onmessage = resolve;
    channel.port2.postMessage(0);
  });
}
