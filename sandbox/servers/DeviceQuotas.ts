import type { EventEmitter } from "node:events";
import type { Socket } from "node:net";
import { MINUTE_MS } from "./core/time";
import type { ServerClock } from "./ServerClock";

/** Per IP address, with room for several players behind it. */
const DEVICE_LIMITS = {
  connections: 200,
  webSockets: 20,
  /** HTTP responses that the device hasn't read completely. */
  responses: 24,
  /** Bytes of queued jobs, such as packets. Each counts as at least `MIN_PACKET_BYTES`. */
  waiting: 1_000_000,
};
const MIN_PACKET_BYTES = 500;

interface QueuedJob {
  size: number;
  run(): void;
}

/** One device's jobs, by the socket on which the packet or request arrived. */
interface Queue {
  size: number;
  sockets: Map<object, QueuedJob[]>;
}

/** Shares the server fairly among devices, so that one that sends a lot can't keep others from being served. */
export class DeviceQuotas {
  /** By kind and device. */
  private readonly sockets = new Map<string, Set<Socket>>();
  /**
   * For each device, the functions that begin the responses to its requests, in order. The first
   * `DEVICE_LIMITS.responses` of them have been called.
   */
  private readonly responses = new Map<string, (() => void)[]>();
  /** By device. The one whose turn is next comes first. */
  private readonly waiting = new Map<string, Queue>();
  private readonly refused = new Set<string>();

  constructor(private readonly clock: ServerClock) {}

  /** For a device that has overloaded the servers. */
  refuse(address: string) {
    if (this.refused.has(address)) return;
    this.refused.add(address);
    this.clock.after(MINUTE_MS, () => this.refused.delete(address));
    for (const kind of ["connections", "webSockets"])
      for (const socket of this.sockets.get(`${kind} ${address}`) ?? []) socket.destroy();
  }

  isRefused(address: string) {
    return this.refused.has(address);
  }

  /** The caller must destroy a socket that isn't admitted: it counts until it closes. */
  admit(kind: "connections" | "webSockets", address: string, socket: Socket) {
    const key = `${kind} ${address}`;
    const own = this.sockets.get(key) ?? new Set();
    this.sockets.set(key, own.add(socket));
    socket.once("close", () => {
      own.delete(socket);
      if (own.size === 0) this.sockets.delete(key);
    });
    return own.size <= DEVICE_LIMITS[kind];
  }

  /** Delays a response until the device has read enough of its earlier ones. */
  whenRead(address: string, response: EventEmitter, begin: () => void) {
    const own = this.responses.get(address) ?? [];
    this.responses.set(address, own);
    own.push(begin);
    response.once("close", () => {
      const index = own.indexOf(begin);
      own.splice(index, 1);
      if (index < DEVICE_LIMITS.responses) own[DEVICE_LIMITS.responses - 1]?.();
      if (own.length === 0) this.responses.delete(address);
    });
    if (own.length <= DEVICE_LIMITS.responses) begin();
  }

  /** Devices take turns, and so do the sockets of one device. */
  enqueue(address: string, socket: object, run: () => void, bytes = 0) {
    const queue = this.waiting.get(address) ?? { size: 0, sockets: new Map() };
    if (queue.size > DEVICE_LIMITS.waiting) return this.refuse(address);
    const size = Math.max(bytes, MIN_PACKET_BYTES);
    queue.size += size;
    const jobs = queue.sockets.get(socket) ?? [];
    jobs.push({ run, size });
    queue.sockets.set(socket, jobs);
    if (this.waiting.size === 0) setImmediate(() => this.next());
    this.waiting.set(address, queue);
  }

  /** One job at a time, so that Node can handle network events in between. */
  private next() {
    const [address, queue] = takeFirst(this.waiting);
    const [socket, jobs] = takeFirst(queue.sockets);
    const { run, size } = jobs.shift()!;
    queue.size -= size;
    if (jobs.length > 0) queue.sockets.set(socket, jobs);
    if (queue.sockets.size > 0) this.waiting.set(address, queue);
    if (this.waiting.size > 0) setImmediate(() => this.next());
    run();
  }
}

function takeFirst<Key, Value>(map: Map<Key, Value>) {
  const [first] = map;
  map.delete(first[0]);
  return first;
}
