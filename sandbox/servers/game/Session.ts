import { randomBytes } from "node:crypto";
import type { Player } from "../core";
import type { Line } from "./Line";

/** More than this unconfirmed, and a client that was away has to log in again. */
const MOST_KEPT = 2000;

/** A player's stay in the game. It outlives a lost line: the client takes it up again on the next. */
export class Session {
  readonly secret = randomBytes(16).toString("hex");
  /** When the line was lost. */
  lostAt?: number;
  /** Counts what was sent. The client does too, and each heartbeat tells it. */
  sent = 1;
  private kept: { id: number; packet: Uint8Array }[] = [];

  constructor(
    readonly handle: number,
    readonly player: Player,
    public line: Line,
    readonly since: number,
  ) {}

  /** Sends now, and again on the next line unless it arrives. */
  send(packet: Uint8Array) {
    const id = ++this.sent;
    if (!this.isBeyondRepair) this.kept.push({ id, packet });
    if (this.lostAt === undefined) this.line.send(packet, id);
  }

  /** The client has this one, and all before it. */
  arrived(last: number) {
    this.kept = this.kept.filter(({ id }) => id > last);
  }

  get isAtMachine() {
    return this.line.sender.isAtMachine;
  }

  get isBeyondRepair() {
    return this.kept.length > MOST_KEPT;
  }

  /**
   * Goes on with a new line, where the client hears first what it has missed after the last one that it `heard`. What it
   * said on the old line and hasn't arrived counts as lost, for the client asks again.
   */
  resume(line: Line, greeting: Uint8Array, heard: number) {
    this.arrived(heard);
    this.line.close();
    this.line = line;
    this.lostAt = undefined;
    line.send(greeting);
    for (const { packet, id } of this.kept) line.send(packet, id);
  }
}
