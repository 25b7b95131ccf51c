import { randomBytes } from "node:crypto";
import type { Line } from "./Line";
import type { Player } from "./Player";

/** More than this unconfirmed, and a client that was away has to log in again. */
const MOST_KEPT = 2000;

/** A player's stay in the game. It outlives a lost line: the client takes it up again on the next. */
export class Session {
  readonly secret = randomBytes(16).toString("hex");
  /** When the line was lost. */
  lostAt?: number;
  private sent = 1;
  /** The count that the last heartbeat told the client, which sends it back as proof of what arrived. */
  private told = 1;
  private kept: { id: number; packet: Uint8Array }[] = [];

  constructor(
    readonly handle: number,
    readonly player: Player,
    public line: Line,
    readonly since: number,
  ) {}

  /** Sends now, and again on the next line unless the client confirms it. */
  send(packet: Uint8Array) {
    this.sent++;
    if (!this.isBeyondRepair) this.kept.push({ id: this.sent, packet });
    if (this.lostAt === undefined) this.line.send(packet);
  }

  get isBeyondRepair() {
    return this.kept.length > MOST_KEPT;
  }

  /** Takes the client's count and gives the new one. */
  heartbeat(received: number | undefined) {
    this.confirm(received);
    this.told = this.sent;
    return this.told;
  }

  /** Goes on with a new line, where the client hears first what it may have missed. */
  resume(line: Line, received: number | undefined, greeting: Uint8Array) {
    this.confirm(received);
    this.line = line;
    this.lostAt = undefined;
    line.send(greeting);
    for (const { packet } of this.kept) line.send(packet);
  }

  /** A client that has been in the game before may still count what an earlier session sent. */
  private confirm(received: number | undefined) {
    if (received === this.told) this.kept = this.kept.filter(({ id }) => id > received);
  }
}
