import { randomBytes } from "node:crypto";
import type { Player } from "../core";
import type { ClientSocket } from "./ClientSocket";

/** More than this unconfirmed, and a client that was away has to log in again. */
const MOST_KEPT = 2000;

/** A player's stay in the game. It outlives a lost line: the client takes it up again on the next. */
export class Session {
  readonly secret = randomBytes(16).toString("hex");
  /** When the line was lost. */
  disconnectedAt?: number;
  /** Counts what was sent. The client does too, and each heartbeat tells it. */
  sent = 1;
  private kept: { id: number; packet: Uint8Array }[] = [];

  constructor(
    readonly handle: number,
    readonly player: Player,
    public socket: ClientSocket,
    readonly since: number,
  ) {}

  /** Sends now, and again on the next line unless it arrives. */
  send(packet: Uint8Array) {
    const id = ++this.sent;
    if (!this.hasOverflowed) this.kept.push({ id, packet });
    if (this.disconnectedAt === undefined) this.socket.send(packet, id);
  }

  /** The client has this one, and all before it. */
  acknowledge(last: number) {
    this.kept = this.kept.filter(({ id }) => id > last);
  }

  get isOnServerMachine() {
    return this.socket.sender.isOnServerMachine;
  }

  get hasOverflowed() {
    return this.kept.length > MOST_KEPT;
  }

  /**
   * Goes on with a new line, where the client hears first what it has missed after the last one that it `heard`. What it
   * said on the old line and hasn't arrived counts as lost, for the client asks again.
   */
  resume(line: ClientSocket, greeting: Uint8Array, heard: number) {
    this.acknowledge(heard);
    this.socket.close();
    this.socket = line;
    this.disconnectedAt = undefined;
    line.send(greeting);
    for (const { packet, id } of this.kept) line.send(packet, id);
  }
}
