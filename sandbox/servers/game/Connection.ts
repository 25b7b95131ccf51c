/*
 * Takes one client's packets from decoding to reply. A connection passes through ConnectHost,
 * StartAuth and DoLogin in that order: the greeting sets the challenge, authentication needs it
 * and sets the account and player, and entering needs the account and sets the session. A client
 * that resumes a session gets it from ConnectHost and skips the other two steps. After that,
 * requests go to the world with the session's player, and replies go out through the session,
 * which numbers and keeps them. Between StartAuth and DoLogin, only resent reports get through to
 * the world.
 */
import { randomBytes } from "node:crypto";
import { inspect } from "node:util";
import { ServerStatus } from "../../../src/LoginPackage/servers";
import type { IncomingRequest } from "../../../src/NetPackage/Net/sproto";
import { DAY_MS, dayNumber, ErrorCode, Refusal, refuse } from "../core";
import type { Player } from "../core/Player";
import { beginSession, mayCountReport, noteUnacknowledged, reportStart } from "../core/resentReports";
import { SaveTip } from "../notices";
import { gameServers } from "../serverList";
import { belongsTo } from "../stateFormat";
import { fitsStorageLimit, STORAGE_LIMITS } from "../storageLimits";
import { checkToken } from "../tokens";
import type { ClientSocket } from "./ClientSocket";
import type { GameServer } from "./GameServer";
import type { Session } from "./Session";

/** `handleType` of SwitchConfirm: whether the client got a new session. */
enum Switch {
  Entered = 0,
  Resumed = 1,
}

/** They prove who a player is. */
const SECRET_FIELDS = ["secret", "eAccount", "eToken"];

/** Handles the steps of the login, then the requests. */
export class Connection {
  /**
   * Set by a resume or by DoLogin. Another connection may take the session over later, so compare
   * `session.socket` with `socket` before treating it as this connection's own.
   */
  session?: Session;
  /**
   * Empty until the client is greeted with a challenge. `authenticate` refuses while it is empty,
   * so StartAuth can't come first.
   */
  private challenge = "";
  /**
   * Stays empty until StartAuth has passed its checks; `enter` refuses without it.
   */
  private account = "";
  /** Set once the client's login token was checked. */
  private player?: Player;

  constructor(
    private server: GameServer,
    readonly socket: ClientSocket,
  ) {}

  receive(packet: Uint8Array) {
    if (this.socket.isFrozen || this.socket.isClosed) return;
    const request = this.read(packet);
    // Without a decoded request there is nothing to reply to, so the error goes out as a push
    // without a request name.
    if (!request) return this.pushError(new Refusal("ProtoIsInvalid"));
    try {
      this.run(request);
    } catch (error) {
      // A refusal is a normal answer and isn't logged, unless no rule handles the request. Any
      // other error is logged in full here, while the client only learns "ServiceError".
      if (!(error instanceof Refusal)) this.logFailure(request, error);
      else if (error.code === ErrorCode.MethodNotFound)
        this.server.logClientError(`no feature's rules answer ${request.name}`);
      this.refuse(request, error instanceof Refusal ? error : new Refusal("ServiceError"));
    }
  }

  /** Logs all that is needed to send the request again, except secrets. */
  private logFailure({ name, result: body = {} }: IncomingRequest, error: unknown) {
    const shown = Object.entries(body).filter(([field]) => !SECRET_FIELDS.includes(field));
    // The defaults of `inspect` would shorten nested objects, long arrays and long strings, and
    // the logged request could not be sent again. The infinite `breakLength` keeps it on one line.
    const text = inspect(Object.fromEntries(shown), {
      depth: null,
      breakLength: Number.POSITIVE_INFINITY,
      maxArrayLength: null,
      maxStringLength: null,
    });
    // Between StartAuth and DoLogin there is no session yet, so the authenticated player is logged
    // instead.
    const player = this.session?.player ?? this.player;
    this.server.logClientError(`${name} failed`, `for the player ${player?.id} with ${text}:`, error);
  }

  private read(packet: Uint8Array) {
    try {
      return this.server.codec.dispatchRequest(packet);
    } catch (error) {
      this.server.noteUnreadablePacket(error as Error);
      return undefined;
    }
  }

  private run(request: IncomingRequest) {
    const { name, result: body = {} } = request;
    // `encode` checks and packs the reply, and returns a function that sends it. The login steps
    // below call that at once. They run before their reply is encoded, so packets they send
    // themselves, such as the challenge, arrive before it.
    const encode = (reply: object = {}) => this.encode(request, reply);
    if (name === "ConnectHost") return encode(this.greet(body))();
    if (name === "StartAuth") return encode(this.authenticate(body))();
    if (name === "DoLogin") return encode(this.enter(body))();
    // Only reports may count for an earlier day, so the number of any other request is ignored.
    const reportNumber = this.server.reportNames.has(name) ? request.ud?.reportNumber : undefined;
    if (!this.session) return this.handleResentReport(request, reportNumber);
    // Must come before the heartbeat branch, so that heartbeats also prove that earlier reports
    // have arrived.
    if (reportNumber === undefined) this.noteReported(this.session);
    if (name === "Heartbeat") {
      // Frees the packets the client has received. The reply isn't numbered itself, so `sendId` is
      // still the number of the last packet the client should have.
      this.session.acknowledge((body as Requests["Heartbeat"]["request"]).reciveId);
      return encode({ sendId: this.session.sent, serverMs: this.server.world.now() })();
    }
    this.server.world.handleRequest(this.session.player, name, body, encode, reportNumber);
  }

  /** Also begins a new day that has waited for this. */
  private noteReported(session: Session) {
    const { world } = this.server;
    const { reportedUntil } = session;
    session.noteReported(world.now());
    // Shortly after a resume the session leaves `reportedUntil` as it was, so the two values are
    // compared instead of using the clock. If the day number goes from 5 to 6, the world is
    // updated; within day 5 nothing happens.
    if (dayNumber(session.reportedUntil) > dayNumber(reportedUntil)) world.update(session.player);
  }

  /**
   * The client resends what the player has earned, such as a won fight, before login, because the login ends the fight.
   * Reports that were already answered come again too, in case the server was killed before it had saved the result.
   */
  private handleResentReport(request: IncomingRequest, signedNumber?: number) {
    const { player } = this;
    const { name, result: body = {} } = request;
    if (!player || signedNumber === undefined) return refuse("NotPassAuthCheck");
    // The sign only tells whether the client already had a reply: both 1001 and -1001 mean report
    // 1001. With 1001 the number is noted as unacknowledged in any case, with -1001 only if the
    // report may still count.
    const reportNumber = Math.abs(signedNumber);
    const hadReply = signedNumber < 0;
    player.inTransaction(() => {
      if (!hadReply || mayCountReport(player, reportNumber)) noteUnacknowledged(player, reportNumber);
    });
    this.server.world.handleRequest(player, name, body, (reply) => this.encode(request, reply), reportNumber);
  }

  /** A client whose session has ended is greeted like a new one, or told why. */
  private greet({ srvHandle, secret = "", recvId = 0 }: Requests["ConnectHost"]["request"]) {
    const { world } = this.server;
    const session = this.server.resumableSession(srvHandle, secret);
    const kickReason = this.server.kickReasons.get(secret);
    if (session) {
      this.session = session;
      // Closes the session's old socket, then sends the confirmation and after it the kept packets
      // with numbers above `recvId`.
      session.resume(this.socket, this.confirmation(session, Switch.Resumed), recvId, world.now());
    } else if (kickReason !== undefined) {
      this.socket.send(this.server.packet("CloseClient", { reason: kickReason }));
      this.socket.close();
    } else {
      // Each such greeting replaces the challenge, so a proof made for an earlier one no longer
      // matches.
      this.challenge = randomBytes(12).toString("hex");
      this.socket.send(this.server.packet("Challenge", { challenge: this.challenge }));
    }
    return undefined;
  }

  private authenticate(body: Requests["StartAuth"]["request"]) {
    const { store, clock, codec, clientVersion, checksProtocol } = this.server;
    const proof = Buffer.from(body.eAccount ?? "", "base64").toString();
    const account = checkToken("login", body.eToken ?? "", store.state.secret, clock.now());
    // The proof is the challenge followed by the account: for the challenge "ab12" and the account
    // "yun" it must decode to "ab12yun". `refuse` throws, so the lines below can rely on an
    // account.
    if (!account || !this.challenge || proof !== this.challenge + account) refuse("LoginAuthError");
    if (clientVersion && body.version !== clientVersion)
      refuse("ClientVerError", `${body.version},${clientVersion}`);
    // The versions are hashes, which don't tell which one is newer. Older clients send none.
    if (checksProtocol && body.protocol !== codec.version)
      refuse("ClientVerError", `${body.protocol ?? "?"},${codec.version}`);
    const { serverId = 0, regServerId = serverId } = body;
    const server = gameServers.find(({ id }) => id === serverId) ?? refuse("ServerDoesNotExist");
    if (server.health === ServerStatus.Maintenance || server.health === ServerStatus.OpeningSoon)
      refuse("ServerNotStart");
    // A merged server also takes players of the servers merged into it. If server 5 has merged 2
    // and 3, `homes` is [5, 2, 3], and a client with `regServerId` 3 gets the character whose home
    // is 3.
    const homes = [serverId, ...(server.merged ?? []).map(({ unit_server_id }) => unit_server_id)];
    if (!homes.includes(regServerId)) refuse("ServerDoesNotExist");
    const record = store.state.players
      .filter(belongsTo(account))
      .find(({ homeId }) => homeId === regServerId);
    // A full server turns away new characters only; existing ones can still log in.
    if (!record && server.health === ServerStatus.Full) refuse("RegisterLimitCount");
    this.account = account;
    const { id: playerId, name } = record ?? this.create(account, serverId, regServerId);
    this.player = this.server.world.player(playerId);
    return { isNew: !record, userDataSeq: [{ playerId, name, serverId }] };
  }

  /** Any account name is accepted and characters are never removed, so their number per device and day is limited. */
  private create(account: string, serverId: number, homeId: number) {
    const { world, store } = this.server;
    const { sender } = this.socket;
    const { address, isOnServerMachine } = sender;
    const yesterday = world.now() - DAY_MS;
    const today = store.state.players.filter((one) => one.madeAt !== undefined && one.createdAt > yesterday);
    const own = isOnServerMachine ? [] : today.filter(({ madeAt }) => madeAt === address);
    // The character about to be made is counted too: with 4 from this address and 30 in all during
    // the last day, 5 and 31 are checked. Those made on the server's machine have no `madeAt` and
    // count in neither number.
    if (!fitsStorageLimit(STORAGE_LIMITS.characters, sender, own.length + 1, today.length + 1))
      refuse("CreatRoleMax");
    const { record } = world.create(account, serverId, homeId);
    if (!isOnServerMachine) record.madeAt = address;
    return record;
  }

  private enter({ playerId }: Requests["DoLogin"]["request"]) {
    const player = this.server.world.player(playerId ?? 0);
    // The client names the player, so the record must belong to the account that this connection
    // has authenticated.
    if (!this.account || !player || !belongsTo(this.account)(player.record))
      return refuse("PlayerNotExistInAccount");
    const session = this.server.enter(player, this.socket);
    this.session = session;
    // The order matters: the confirmation contains `reportStart`, which is read after the player's
    // new session has begun, and it is sent before `logIn` can push anything. It goes directly to
    // the socket and so takes no number.
    player.inTransaction(() => beginSession(player));
    this.socket.send(this.confirmation(session, Switch.Entered));
    this.server.world.logIn(player, session);
    if (!this.server.store.canSave) player.push("Player_TipsNotify", { code: SaveTip.Fails });
    return undefined;
  }

  /**
   * The client sends `srvHandle` and `secret` back in ConnectHost to resume this session.
   */
  private confirmation({ handle, secret, player }: Session, handleType: Switch) {
    return this.server.packet("SwitchConfirm", {
      srvType: 1,
      srvHandle: handle,
      canSendId: 0,
      secret,
      intUid: player.id,
      handleType,
      reportStart: reportStart(player),
    });
  }

  private encode({ name, response }: IncomingRequest, body: object) {
    const packet = response?.(body);
    // Thrown before anything is sent, so the client can still get an error as its only reply. A
    // request without `response` expects none, and the returned function then does nothing.
    if (response && !packet) throw new Error("the reply doesn't fit its type in the protocol");
    return () => packet && this.send(packet, name);
  }

  private refuse({ name, response }: IncomingRequest, refusal: Refusal) {
    // Without a reply to carry the error, it is pushed with the request's name.
    if (!response) return this.pushError(refusal, name);
    const packet = response({}, { repError: refusal.code, repErrorStr: refusal.detail, rpcName: name });
    if (packet) this.send(packet, name);
  }

  private pushError({ code, detail }: Refusal, rpcName = "") {
    const packet = this.server.packet("Error", { code, what: detail, rpcName });
    (this.session ?? this.socket).send(packet);
  }

  /**
   * Through the session, so that the packet is sent again after a reconnect. Replies to heartbeats are neither numbered
   * nor resent.
   */
  private send(packet: Uint8Array, name: string) {
    if (!this.session || name === "Heartbeat") return this.socket.send(packet);
    // Simulates a reply lost on the way. The frozen socket drops the packet, but the session still
    // numbers and keeps it: if it becomes number 8, a client that resumes with `recvId` 7 gets it
    // then.
    if (this.server.faults.losesReply()) this.socket.isFrozen = true;
    this.session.send(packet);
  }
}
