import { once } from "node:events";
import {
  createServer,
  type IncomingMessage,
  type RequestListener,
  type Server,
  type ServerResponse,
} from "node:http";
import type { AddressInfo, Socket } from "node:net";
import { WebSocketServer } from "ws";
import { MINUTE_MS } from "./core/time";
import { DeviceQuotas } from "./DeviceQuotas";
import { digestOf, fileResponse } from "./fileResponse";
import type { GameServer } from "./game/GameServer";
import { crossSiteRefusal, OriginCheck } from "./OriginCheck";
import { textResponse, type WebRequest, type WebResponse } from "./requestAndResponse";
import { sendResponse } from "./sendResponse";

/** Maximum size in bytes of a request's body: enough for any photo that players attach to a problem report. */
const MAX_BODY_BYTES = 20_000_000;
/**
 * Maximum number of chunks in which an HTTP request's body may arrive: `free`, plus one per `bytes` bytes. Real
 * browsers send larger chunks.
 */
const MAX_CHUNKS = { free: 100, bytes: 200 };
/**
 * Number of bytes of a request's body that are kept: enough for any form, and for the beginning of an uploaded file,
 * which shows the file's type.
 */
const KEPT_BODY_BYTES = 64_000;
const MAX_PACKET_BYTES = 65_536;
/**
 * Maximum number of bytes that wait to be sent to a client that doesn't read them. With more the client is
 * disconnected when it sends the next packet.
 */
const MAX_UNREAD_BYTES = 1_000_000;
/**
 * Maximum number of HTTP requests that a client may send on one connection before the first is answered. Browsers wait
 * for each response.
 */
const MAX_PIPELINED_REQUESTS = 20;

/**
 * Maximum number of WebSocket pongs that a client may send on a connection without being asked. Each costs time;
 * browsers only answer pings.
 */
const MAX_SPARE_PONGS = 1000;

/** First parts of the URL paths that the sandbox's servers handle; all other paths belong to the client's page. */
const SERVER_PATHS = ["v1", "v2", "content", "sandbox"];
const PAGE_FILE = "index.html";
const GAME_PATH = /^\/game\b/;

/** Milliseconds without a packet after which a client counts as gone. Even a hidden page sends one every minute. */
const MAX_SILENCE_MS = 3 * MINUTE_MS;

/** Serves the client's own files to browsers: page, scripts and styles. */
export interface Page {
  (server: Server, originCheck: OriginCheck): RequestListener | Promise<RequestListener>;
  /** Returns the version of the client's code. */
  version?(): string;
  /** Stops what serves the page, such as the development server with its connections to browsers. */
  close?(): Promise<void>;
}

/** Serves a client that was built into a folder. */
export function builtClient(folder: string): Page {
  const page: Page = () => (request, response) => {
    const path = request.url!.split("?")[0];
    const found = fileResponse(folder, path === "/" ? PAGE_FILE : path);
    sendResponse(request, response, found).catch(() => response.destroy());
  };
  // The page's hash serves as the client's version. It changes with any script, because the page contains the scripts'
  // names, and these contain hashes.
  page.version = () => digestOf(fileResponse(folder, PAGE_FILE).body);
  return page;
}

export interface NetworkOptions {
  port: number;
  host: string;
  /** Further host names under which players reach the servers, for example those of a proxy. */
  names?: readonly string[];
  page?: Page;
  /** Handles an HTTP request. The promise is rejected to simulate a server that can't be reached. */
  answer(request: WebRequest): Promise<WebResponse>;
  game: GameServer;
}

/** Lets browsers connect to the servers, on this port or on the next free one if it is taken. */
export async function openNetwork({ port, host, names = [], page, answer, game }: NetworkOptions) {
  const originCheck = new OriginCheck(host, names);
  const devices = new DeviceQuotas(game.clock);
  const server = createServer();
  server.on("connection", (socket) => {
    const { remoteAddress = "" } = socket;
    const isWelcome =
      originCheck.isProxy(socket) ||
      (!devices.isRefused(remoteAddress) && devices.admit("connections", remoteAddress, socket));
    if (!isWelcome) socket.destroy();
  });
  const webSocketServer = acceptGameSockets(server, originCheck, devices, game);
  const showPage = await page?.(server, originCheck);

  function respond(request: IncomingMessage, response: ServerResponse, body: Promise<Buffer | undefined>) {
    const service = addressOf(request)?.pathname.split("/")[1] ?? "";
    if (originCheck.isCrossSite(request)) return sendResponse(request, response, crossSiteRefusal(request));
    if (showPage && !SERVER_PATHS.includes(service)) return showPage(request, response);
    const method = request.method!;
    const url = addressOf(request, originCheck.originOf(request))!;
    const sender = originCheck.senderOf(request);
    body
      .then((bytes) => (bytes ? answer({ method, url, body: bytes, sender }) : textResponse(413, "too much")))
      .then((found) => sendResponse(request, response, found))
      .catch(() => response.destroy());
  }

  server.on("request", (request, response) => {
    const { address } = originCheck.senderOf(request);
    if (devices.isRefused(address)) return void request.socket.destroy();
    const refuse = () => {
      devices.refuse(address);
      request.socket.destroy();
    };
    // Read the body at once, although the request may have to wait, or may be one for the page, which needs no body.
    // Otherwise it would be kept in memory in the chunks in which it has arrived.
    const body = readBody(request, refuse);
    body.catch(() => response.destroy());
    const begin = () => {
      if (!devices.enqueue(address, request.socket, () => respond(request, response, body)))
        response.destroy();
    };
    afterEarlierRequests(request, response, () => devices.whenRead(address, response, begin), refuse);
  });
  await listen(server, port, host);
  return {
    address: `http://${host}:${(server.address() as AddressInfo).port}`,
    async close() {
      for (const webSocket of webSocketServer.clients) webSocket.terminate();
      await page?.close?.();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

/**
 * A client may send several requests on one connection (HTTP pipelining). Calls `handle` once all
 * earlier requests have been answered, or `refuse` if too many wait.
 */
function afterEarlierRequests(
  { socket }: IncomingMessage,
  response: ServerResponse,
  handle: () => void,
  refuse: () => void,
) {
  if (response.socket) return handle();
  const count = (waitingRequests.get(socket) ?? 0) + 1;
  waitingRequests.set(socket, count);
  if (count > MAX_PIPELINED_REQUESTS) return refuse();
  response.once("socket", () => {
    waitingRequests.set(socket, waitingRequests.get(socket)! - 1);
    handle();
  });
}

/** Number of requests on each connection that wait for the response to an earlier one. */
const waitingRequests = new WeakMap<Socket, number>();

function acceptGameSockets(
  server: Server,
  originCheck: OriginCheck,
  devices: DeviceQuotas,
  game: GameServer,
) {
  const webSocketServer = new WebSocketServer({ noServer: true, maxPayload: MAX_PACKET_BYTES });
  server.on("upgrade", (request, socket, head) => {
    socket.on("error", () => socket.destroy());
    const isForGame = GAME_PATH.test(request.url!);
    // WebSockets with a path other than "/game" belong to the page's development tools, if these have registered a
    // handler of their own.
    if (!isForGame && server.listenerCount("upgrade") > 1) return;
    if (!isForGame || originCheck.isCrossSite(request) || game.faults.active.gone)
      return void socket.destroy();
    const sender = originCheck.senderOf(request);
    if (devices.isRefused(sender.address) || !devices.admit("webSockets", sender.address, socket))
      return void socket.destroy();
    webSocketServer.handleUpgrade(request, socket, head, (webSocket) => {
      let awaitedPongs = 0;
      const connection = game.accept({
        sender,
        send(packet, packetNumber) {
          webSocket.send(packet);
          if (packetNumber === undefined) return;
          webSocket.ping(packetNumber);
          awaitedPongs++;
        },
        close: () => webSocket.close(),
      });
      const startSilenceTimer = () => game.clock.after(MAX_SILENCE_MS, () => webSocket.terminate());
      let stopSilenceTimer = startSilenceTimer();
      webSocket.on("pong", (data) => {
        if (--awaitedPongs >= -MAX_SPARE_PONGS) return connection.acknowledge(Number(data));
        devices.refuse(sender.address);
        webSocket.terminate();
      });
      webSocket.on("message", (data) => {
        stopSilenceTimer();
        stopSilenceTimer = startSilenceTimer();
        const packet = new Uint8Array(data as Buffer);
        // Packets that were queued when their connection closed are dropped.
        const handlePacket = () => {
          if (webSocket.bufferedAmount > MAX_UNREAD_BYTES) webSocket.terminate();
          else if (webSocket.readyState !== webSocket.CLOSED) connection.receive(packet);
        };
        if (!devices.enqueue(sender.address, webSocket, handlePacket, packet.length)) webSocket.terminate();
      });
      webSocket.on("close", () => {
        stopSilenceTimer();
        game.closed(connection);
      });
      webSocket.on("error", (error) => game.noteUnreadablePacket(error));
    });
  });
  return webSocketServer;
}

/**
 * Reads the body of an HTTP request. Returns undefined if it is too large. Calls `refuse` if it comes in tiny chunks,
 * since each costs time.
 */
async function readBody(request: IncomingMessage, refuse: () => void) {
  const parts: Buffer[] = [];
  let [size, chunks] = [0, 0];
  request.on("data", (part: Buffer) => {
    if (size < KEPT_BODY_BYTES) parts.push(part);
    size += part.length;
    if (++chunks > MAX_CHUNKS.free + size / MAX_CHUNKS.bytes) refuse();
  });
  await once(request, "end");
  return size > MAX_BODY_BYTES ? undefined : Buffer.concat(parts);
}

/** Returns the address of an HTTP request as a URL object, which normalizes it. */
function addressOf({ url = "", headers }: IncomingMessage, origin = `http://${headers.host}`) {
  return URL.canParse(url, origin) ? new URL(url, origin) : undefined;
}

function listen(server: Server, port: number, host: string) {
  return new Promise<void>((resolve, reject) => {
    server.on("error", (error: NodeJS.ErrnoException) => {
      if (error.code === "EADDRINUSE") server.listen(++port, host);
      else reject(error);
    });
    server.listen(port, host, resolve);
  });
}
