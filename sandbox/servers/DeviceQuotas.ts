import type { EventEmitter } from "node:events";
import type { ServerClock } from "./clock";
import { MINUTE_MS } from "./core/time";
import type { Sender } from "./OriginCheck";

/**
 * Limits per device, by IP address, with room for four players behind one address. `connections`: all open connections.
 * `webSockets`: open WebSockets. `responses`: HTTP responses that the device hasn't read completely. `waiting`: bytes of
 * queued packets, where each counts as at least `MIN_PACKET_BYTES`.
 */
const DEVICE_LIMITS = { connections: 200, webSockets: 20, responses: 24, waiting: 1_000_000 };
const MIN_PACKET_BYTES = 500;

interface QueuedJob {
  size: number;
  run(): void;
}

/** Packets of one device that wait to be handled, by the socket on which they arrived. */
interface Queue {
  size: number;
  sockets: Map<object, QueuedJob[]>;
}

/** Shares the server fairly among devices, so that one that sends a lot can't keep others from being served. */
export class DeviceQuotas {
  private readonly counts = new Map<string, number>();
  /**
   * For each device, the responses to its requests in order, as functions that start sending them. The first
   * `DEVICE_LIMITS.responses` of them have been started.
   */
  private readonly responses = new Map<string, (() => void)[]>();
  /** Packets that wait to be handled, by device. The device whose turn is next comes first. */
  private readonly waiting = new Map<string, Queue>();
  private readonly refused = new Set<string>();

  constructor(private readonly clock: ServerClock) {}

  /** Refuses all connections of a device that has overloaded the servers, for a minute. */
  refuse(address: string) {
    if (this.refused.has(address)) return;
    this.refused.add(address);
    this.clock.after(MINUTE_MS, () => this.refused.delete(address));
  }

  isRefused(address: string) {
    return this.refused.has(address);
  }

  /** Counts a device's HTTP connections and WebSockets until they close. Returns false if the device has too many. */
  admit(kind: "connections" | "webSockets", address: string, opened: EventEmitter) {
    const key = `${kind} ${address}`;
    const count = (change: number) => {
      const now = (this.counts.get(key) ?? 0) + change;
      if (now > 0) this.counts.set(key, now);
      else this.counts.delete(key);
      return now;
    };
    opened.once("close", () => count(-1));
    return count(1) <= DEVICE_LIMITS[kind];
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

  /**
   * Queues a packet's handling or other work for a device. Devices take turns, and so do the sockets of one device.
   * Returns false if too much of this device is queued already.
   */
  enqueue(address: string, socket: object, run: () => void, bytes = 0) {
    const queue = this.waiting.get(address) ?? { size: 0, sockets: new Map() };
    if (queue.size > DEVICE_LIMITS.waiting) return false;
    const size = Math.max(bytes, MIN_PACKET_BYTES);
    queue.size += size;
    const jobs = queue.sockets.get(socket) ?? [];
    jobs.push({ run, size });
    queue.sockets.set(socket, jobs);
    if (this.waiting.size === 0) setImmediate(() => this.next());
    this.waiting.set(address, queue);
    return true;
  }

  /** Handles one queued packet. Between two packets Node can handle network events. */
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

/**
 * Limits for data that devices store on the server. `each`: maximum per device. `all`: maximum of all devices together.
 * `always`: what a device may store even if `all` is exceeded.
 */
interface StorageLimit {
  always: number;
  each: number;
  all: number;
}

/** Limits for what devices can store on the server without proving who they are. */
export const STORAGE_LIMITS = {
  /**
   * Limits, in characters, for problem reports and orders that are sent without login. `always`, which every device may
   * store, is enough for the longest report.
   */
  post: { always: 70_000, each: 200_000, all: 4_000_000 },
  /** Limits for the number of new characters that devices can create per day. */
  characters: { always: 3, each: 30, all: 100 },
};

/**
 * Whether a device may store more data. `own` is the new total of this device, `together` that of all devices. The
 * server's own machine isn't limited by what other devices have stored.
 */
export function fitsStorageLimit(
  { always, each, all }: StorageLimit,
  { isOnServerMachine }: Sender,
  own: number,
  together: number,
) {
  return own <= each && (isOnServerMachine || own <= always || together <= all);
}
