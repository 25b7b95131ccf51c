import type { EventEmitter } from "node:events";
import type { Sender } from "./OriginCheck";

/**
 * What one device may have here at a time, with room for four who play behind one address: `answers` are those that it
 * hasn't read to the end. What waits is counted in bytes, and each thing as `LEAST` at least.
 */
const MOST = { connections: 200, lines: 20, answers: 24, waiting: 1_000_000 };
const LEAST = 500;

interface QueuedJob {
  size: number;
  run(): void;
}

/** What waits of one device, by the line on which it came. */
interface Queue {
  size: number;
  lines: Map<object, QueuedJob[]>;
}

/** Shares the servers out among the devices: whatever one sends, the others have their turn, and room. */
export class DeviceQuotas {
  private readonly counts = new Map<string, number>();
  /** What begins each device's answers, in the order of its questions. Those that it may have at a time have begun. */
  private readonly answers = new Map<string, (() => void)[]>();
  /** Whose turn is next comes first. */
  private readonly waiting = new Map<string, Queue>();

  /** Counts what the device has opened until it is closed. False if it has too many already. */
  admit(kind: "connections" | "lines", address: string, opened: EventEmitter) {
    const key = `${kind} ${address}`;
    const count = (change: number) => {
      const now = (this.counts.get(key) ?? 0) + change;
      if (now > 0) this.counts.set(key, now);
      else this.counts.delete(key);
      return now;
    };
    opened.once("close", () => count(-1));
    return count(1) <= MOST[kind];
  }

  /** Begins an answer once the device has read enough of those before. */
  whenRead(address: string, answer: EventEmitter, begin: () => void) {
    const own = this.answers.get(address) ?? [];
    this.answers.set(address, own);
    own.push(begin);
    answer.once("close", () => {
      const place = own.indexOf(begin);
      own.splice(place, 1);
      if (place < MOST.answers) own[MOST.answers - 1]?.();
      if (own.length === 0) this.answers.delete(address);
    });
    if (own.length <= MOST.answers) begin();
  }

  /** Runs it when it is the device's turn, and the line's among its own. False if too much of the device waits already. */
  takeTurn(address: string, line: object, run: () => void, bytes = 0) {
    const queue = this.waiting.get(address) ?? { size: 0, lines: new Map() };
    if (queue.size > MOST.waiting) return false;
    const size = Math.max(bytes, LEAST);
    queue.size += size;
    const deeds = queue.lines.get(line) ?? [];
    deeds.push({ run, size });
    queue.lines.set(line, deeds);
    if (this.waiting.size === 0) setImmediate(() => this.next());
    this.waiting.set(address, queue);
    return true;
  }

  /** One deed at a time, so that the network is heard in between. */
  private next() {
    const [address, queue] = takeFirst(this.waiting);
    const [line, deeds] = takeFirst(queue.lines);
    const { run, size } = deeds.shift()!;
    queue.size -= size;
    if (deeds.length > 0) queue.lines.set(line, deeds);
    if (queue.lines.size > 0) this.waiting.set(address, queue);
    if (this.waiting.size > 0) setImmediate(() => this.next());
    run();
  }
}

function takeFirst<Key, Value>(map: Map<Key, Value>) {
  const [first] = map;
  map.delete(first[0]);
  return first;
}

/** How much may lie in the world's file: of a device in any case, of one device, and of all together. */
interface StorageLimit {
  always: number;
  each: number;
  all: number;
}

/** What anybody can leave in the world's file under any name. */
export const STORAGE_LIMITS = {
  /** Letters of reports and orders. The longest report fits in any case. */
  post: { always: 70_000, each: 200_000, all: 4_000_000 },
  /** New characters of a day. */
  characters: { always: 3, each: 30, all: 100 },
};

/** Whether so much of a device finds room. What others have sent doesn't matter to whoever sits at the machine. */
export function fitsStorageLimit(
  { always, each, all }: StorageLimit,
  { isOnServerMachine }: Sender,
  own: number,
  together: number,
) {
  return own <= each && (isOnServerMachine || own <= always || together <= all);
}
