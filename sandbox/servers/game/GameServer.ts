import { ReasonType } from "../../../src/GamePackage/Configs/GameDefType/ReasonType";
import { Sproto } from "../../../src/NetPackage/Net/sproto";
import type { ServerClock } from "../clock";
import { MINUTE_MS, type Player } from "../core";
import { World, type WorldOptions } from "../core/World";
import type { FaultInjector } from "../faults";
import type { Store } from "../Store";
import { ClientSocket, type SocketTransport } from "./ClientSocket";
import { Connection } from "./Connection";
import { countOnlineTime } from "./onlineTime";
import { Session } from "./Session";

/** How long a player whose line was lost can take the session up again: a phone may be laid aside for a message. */
const PATIENCE = 10 * MINUTE_MS;
/** Anybody can send nonsense, as much as they like: of each kind the log tells only so often. */
const TOLD = 5;

export interface GameServerOptions extends Omit<WorldOptions, "encode"> {
  faults: FaultInjector;
  /** The protocol's text. */
  schema: string;
  /** The only script version that may enter. Without one, all may. */
  clientVersion?: number;
  /** Lets only those in who know the same messages, not a page that was open while these changed. */
  checksProtocol?: boolean;
}

/** All game servers of the list in one: who is there, and the way to them. */
export class GameServer {
  readonly codec: Sproto;
  readonly clock: ServerClock;
  readonly store: Store;
  readonly world: World;
  readonly faults: FaultInjector;
  readonly clientVersion?: number;
  readonly checksProtocol?: boolean;
  /** Packets that nobody could read. */
  broken = 0;
  private readonly complaints = new Map<string, number>();
  private sessions = new Map<number, Session>();
  private connections = new Set<Connection>();
  private encode;
  private handles = 0;

  constructor(options: GameServerOptions) {
    this.clock = options.clock;
    this.store = options.store;
    this.faults = options.faults;
    this.clientVersion = options.clientVersion;
    this.checksProtocol = options.checksProtocol;
    this.codec = new Sproto(options.schema);
    this.codec.sizeLimit = Number.POSITIVE_INFINITY;
    this.encode = this.codec.attach();
    this.world = new World({ ...options, encode: (name, body) => this.packet(name, body) });
  }

  accept(wire: SocketTransport) {
    const connection = new Connection(this, new ClientSocket(wire, this.clock, this.faults));
    this.connections.add(connection);
    return connection;
  }

  /** The socket is closed, by whomever. */
  closed(connection: Connection) {
    this.connections.delete(connection);
    const { session, socket } = connection;
    // The session may have gone on over another line by now.
    if (session?.socket === socket) this.lose(session);
  }

  /** A client has sent what nobody can read. */
  noteUnreadablePacket({ message }: Error) {
    this.broken++;
    this.complain("a packet can't be read:", message);
  }

  /** What a client may have caused. */
  complain(kind: string, ...details: unknown[]) {
    const times = (this.complaints.get(kind) ?? 0) + 1;
    this.complaints.set(kind, times);
    if (times <= TOLD) console.error(kind, ...details);
  }

  /** The players of all accounts, also those who are away. */
  allPlayers() {
    return this.store.state.players.flatMap(({ id }) => this.world.player(id) ?? []);
  }

  packet<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    const packet = this.encode(name, body);
    if (!packet) throw new Error(`${name} can't be sent`);
    return packet;
  }

  /** Lets a player in. An account plays in one place, and a line has one player: whoever was there has to go. */
  enter(player: Player, line: ClientSocket) {
    for (const other of this.sessions.values()) {
      if (other.socket === line) this.leave(other);
      else if (other.player.record.account === player.record.account) this.kick(other, ReasonType.ReLogin);
    }
    player.record.lastLogin = this.world.now();
    this.store.scheduleSave();
    const session = new Session(++this.handles, player, line, this.world.now());
    this.sessions.set(player.id, session);
    return session;
  }

  kick(session: Session, reason: ReasonType) {
    session.send(this.packet("CloseClient", { reason }));
    session.socket.close();
    this.leave(session);
  }

  /** The session that a client wants to take up again, if it is still there and the client's own. */
  resumableSession(handle: number, secret: string | undefined) {
    const session = [...this.sessions.values()].find((one) => one.handle === handle);
    return session?.secret === secret && !session?.hasOverflowed ? session : undefined;
  }

  /** Lines that are open now go silent, without a word to the client. */
  freeze() {
    for (const connection of this.connections) connection.socket.isFrozen = true;
  }

  disconnectAll() {
    for (const connection of this.connections) connection.socket.close();
  }

  /** Everybody has to go: the servers stop. */
  close() {
    for (const session of this.sessions.values()) this.leave(session);
    this.world.close();
    this.disconnectAll();
  }

  /** The player may come back soon. */
  private lose(session: Session) {
    const lostAt = this.world.now();
    session.disconnectedAt = lostAt;
    this.clock.after(PATIENCE, () => {
      if (session.disconnectedAt === lostAt) this.leave(session);
    });
  }

  private leave(session: Session) {
    const { player, since, disconnectedAt = this.world.now() } = session;
    if (this.sessions.get(player.id) !== session) return;
    this.sessions.delete(player.id);
    this.world.logOut(player);
    countOnlineTime(player.record, since, disconnectedAt);
    this.store.scheduleSave();
  }
}
