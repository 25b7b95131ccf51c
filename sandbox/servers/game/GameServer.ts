import { ReasonType } from "../../../src/GamePackage/Configs/GameDefType/ReasonType";
import { Sproto } from "../../../src/NetPackage/Net/sproto";
import { MINUTE_MS, type Player } from "../core";
import { World, type WorldOptions } from "../core/World";
import type { FaultInjector } from "../networkFaults";
import type { ServerClock } from "../ServerClock";
import type { WorldStore } from "../WorldStore";
import { ClientSocket, type SocketTransport } from "./ClientSocket";
import { Connection } from "./Connection";
import { countOnlineTime } from "./onlineTime";
import { Session } from "./Session";

/** After a lost connection a player can resume the session for this long, for example after using another app. */
const RESUMABLE_MS = 10 * MINUTE_MS;
/** Clients can cause any number of errors. */
const LOGGED_PER_KIND = 5;

export interface GameServerOptions extends Omit<WorldOptions, "encode"> {
  faults: FaultInjector;
  /** Of the game protocol, in sproto syntax. */
  schema: string;
  /** The only version of the client's scripts that may log in; any if unset. */
  clientVersion?: number;
  /** Refuses clients that use another version of the protocol, such as a page that was open during an update. */
  checksProtocol?: boolean;
}

/** The sessions and connections of all game servers in the server list, which run as one. */
export class GameServer {
  readonly codec: Sproto;
  /** Names of the requests that the client may send as reports. */
  readonly reportNames: ReadonlySet<string>;
  readonly clock: ServerClock;
  readonly store: WorldStore;
  readonly world: World;
  readonly faults: FaultInjector;
  readonly clientVersion?: number;
  readonly checksProtocol?: boolean;
  unreadablePackets = 0;
  private readonly clientErrors = new Map<string, number>();
  private sessions = new Map<number, Session>();
  /** By the session's secret. A client that was offline meanwhile is told the reason when it tries to resume. */
  readonly kickReasons = new Map<string, ReasonType>();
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
    const reports = options.schema.matchAll(/^# Report\n(\w+)/gm);
    this.reportNames = new Set(Array.from(reports, ([, name]) => name));
    this.codec.sizeLimit = Number.POSITIVE_INFINITY;
    this.encode = this.codec.attach();
    this.world = new World({ ...options, encode: (name, body) => this.packet(name, body) });
  }

  accept(transport: SocketTransport) {
    const connection = new Connection(this, new ClientSocket(transport, this.clock, this.faults));
    this.connections.add(connection);
    return connection;
  }

  /** Whichever side closed the socket. */
  closed(connection: Connection) {
    this.connections.delete(connection);
    const { session, socket } = connection;
    // The client may already have resumed the session on another connection.
    if (session?.socket === socket) this.keepForResume(session);
  }

  noteUnreadablePacket({ message }: Error) {
    this.unreadablePackets++;
    this.logClientError("a client sent a packet that can't be decoded:", message);
  }

  logClientError(kind: string, ...details: unknown[]) {
    const times = (this.clientErrors.get(kind) ?? 0) + 1;
    this.clientErrors.set(kind, times);
    if (times <= LOGGED_PER_KIND) console.error(kind, ...details);
  }

  /** Without bots. */
  allPlayers() {
    return this.store.state.players.flatMap(({ id }) => this.world.player(id) ?? []);
  }

  packet<Name extends keyof Pushes>(name: Name, body: Pushes[Name]) {
    const packet = this.encode(name, body);
    if (!packet) throw new Error(`the push ${name} doesn't fit its type in the protocol`);
    return packet;
  }

  enter(player: Player, socket: ClientSocket) {
    for (const other of this.sessions.values()) {
      if (other.socket === socket) this.leave(other);
      else if (other.player.record.account === player.record.account) this.kick(other, ReasonType.ReLogin);
    }
    player.record.lastLogin = this.world.now();
    this.store.scheduleSave();
    const session = new Session(++this.handles, player, socket, this.world.now());
    this.sessions.set(player.id, session);
    return session;
  }

  kick(session: Session, reason: ReasonType) {
    session.send(this.packet("CloseClient", { reason }));
    session.socket.close();
    this.kickReasons.set(session.secret, reason);
    this.clock.after(RESUMABLE_MS, () => this.kickReasons.delete(session.secret));
    this.leave(session);
  }

  resumableSession(handle: number | undefined, secret: string) {
    const session = [...this.sessions.values()].find((one) => one.handle === handle);
    return session?.secret === secret && !session?.hasOverflowed ? session : undefined;
  }

  /** Simulates dead connections. New ones work. */
  freeze() {
    for (const connection of this.connections) connection.socket.isFrozen = true;
  }

  disconnectAll() {
    for (const connection of this.connections) connection.socket.close();
  }

  close() {
    for (const session of this.sessions.values()) this.leave(session);
    this.world.close();
    this.disconnectAll();
  }

  private keepForResume(session: Session) {
    const lostAt = this.world.now();
    session.disconnectedAt = lostAt;
    this.clock.after(RESUMABLE_MS, () => {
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
