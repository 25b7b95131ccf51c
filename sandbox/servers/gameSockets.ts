import type { Server } from "node:http";
import type { Socket } from "node:net";
import { type WebSocket, WebSocketServer } from "ws";
import { MINUTE_MS, SECOND_MS } from "./core/time";
import type { DeviceQuotas } from "./DeviceQuotas";
import type { GameServer } from "./game/GameServer";
import type { OriginCheck, Sender } from "./OriginCheck";

const GAME_PATH = /^\/game\b/;
const MAX_PACKET_BYTES = 65_536;
/** Browsers send a packet in one piece. */
const MAX_FRAGMENTS = 100;
/** A client that keeps sending without reading the replies would otherwise fill the memory. */
const MAX_UNREAD_BYTES = 1_000_000;
/**
 * Pings and pongs that a client may send, plus one per second. They can't be queued like packets, so a flood of them
 * would delay other devices.
 */
const FREE_PINGS = 1000;
/** Without a packet for this long a client counts as gone. Even a hidden page sends one every minute. */
const MAX_SILENCE_MS = 3 * MINUTE_MS;

export function acceptGameSockets(
  server: Server,
  originCheck: OriginCheck,
  devices: DeviceQuotas,
  game: GameServer,
) {
  const webSocketServer = new WebSocketServer({
    noServer: true,
    maxPayload: MAX_PACKET_BYTES,
    maxFragments: MAX_FRAGMENTS,
  });
  server.on("upgrade", (request, socket: Socket, head) => {
    socket.on("error", () => socket.destroy());
    const isForGame = GAME_PATH.test(request.url!);
    // Other paths belong to the page's development tools, if these have registered a handler of their own.
    if (!isForGame && server.listenerCount("upgrade") > 1) return;
    if (!isForGame || originCheck.isCrossSite(request) || game.faults.active.gone)
      return void socket.destroy();
    const sender = originCheck.senderOf(request);
    if (devices.isRefused(sender.address) || !devices.admit("webSockets", sender.address, socket))
      return void socket.destroy();
    webSocketServer.handleUpgrade(request, socket, head, (webSocket) =>
      connect(webSocket, sender, devices, game),
    );
  });
  return webSocketServer;
}

function connect(webSocket: WebSocket, sender: Sender, devices: DeviceQuotas, game: GameServer) {
  const openedAt = performance.now();
  let freePings = FREE_PINGS;
  const connection = game.accept({
    sender,
    send: (packet) => webSocket.send(packet),
    close: () => webSocket.close(),
  });
  const countPing = () => {
    if (--freePings + (performance.now() - openedAt) / SECOND_MS < 0) devices.refuse(sender.address);
  };
  webSocket.on("ping", countPing);
  webSocket.on("pong", countPing);
  const startSilenceTimer = () => game.clock.after(MAX_SILENCE_MS, () => webSocket.terminate());
  let stopSilenceTimer = startSilenceTimer();
  webSocket.on("message", (data) => {
    if (devices.isRefused(sender.address)) return;
    stopSilenceTimer();
    stopSilenceTimer = startSilenceTimer();
    const packet = new Uint8Array(data as Buffer);
    const handlePacket = () => {
      if (webSocket.bufferedAmount > MAX_UNREAD_BYTES) webSocket.terminate();
      else if (webSocket.readyState !== webSocket.CLOSED) connection.receive(packet);
    };
    devices.enqueue(sender.address, webSocket, handlePacket, packet.length);
  });
  webSocket.on("close", () => {
    stopSilenceTimer();
    game.closed(connection);
  });
  webSocket.on("error", (error) => {
    game.noteUnreadablePacket(error);
    webSocket.terminate();
  });
}
