import { once } from "node:events";
import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import { type AddressInfo, connect, type Socket } from "node:net";
import type { Page } from "./builtClient";
import { DeviceQuotas } from "./DeviceQuotas";
import type { GameServer } from "./game/GameServer";
import { acceptGameSockets } from "./gameSockets";
import { crossSiteRefusal, OriginCheck } from "./OriginCheck";
import { textResponse, type WebRequest, type WebResponse } from "./requestAndResponse";
import { StartupError } from "./StartupError";
import { sendResponse } from "./sendResponse";

/** The photos that players attach to problem reports are rarely larger. */
const MAX_BODY_BYTES = 20_000_000;
/** Of a request's body: `free`, plus one per `bytes` bytes. Real browsers send larger chunks. */
const MAX_CHUNKS = { free: 100, bytes: 200 };
/** After this much of a body the device's other requests, and other devices, get their turn. */
const BYTES_PER_TURN = 64_000;
/** Enough for any form, and for the beginning of an uploaded file, which shows its type. */
const KEPT_BODY_BYTES = 64_000;
/** Waiting on one connection. Browsers send only one request at a time. */
const MAX_PIPELINED_REQUESTS = 20;

/** First parts. All other requests get the client's page. */
const SERVER_PATHS = ["v1", "v2", "content", "sandbox"];

export interface NetworkOptions {
  port: number;
  host: string;
  /** Further host names under which players reach the servers, for example those of a proxy. */
  names?: readonly string[];
  page?: Page;
  /** Rejects to simulate a server that can't be reached. */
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
    const inTurn = (work: () => void) => {
      devices.enqueue(address, request.socket, work);
      if (devices.isRefused(address)) request.socket.destroy();
    };
    // Read the body at once, even if the request has to wait or needs none. Otherwise Node would keep thousands of its
    // chunks, if they are tiny.
    const body = readBody(request, inTurn, refuse);
    body.catch(() => response.destroy());
    const begin = () => inTurn(() => respond(request, response, body));
    afterEarlierRequests(request, response, () => devices.whenRead(address, response, begin), refuse);
  });
  if (LOCALHOST.test(host)) while (port > 0 && port < HIGHEST_PORT && (await isAnswered(port))) port++;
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

/** A client may send several requests on one connection (HTTP pipelining). */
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

const waitingRequests = new WeakMap<Socket, number>();

/** Calls `refuse` if the body comes in tiny chunks, since each costs time. */
async function readBody(request: IncomingMessage, inTurn: (work: () => void) => void, refuse: () => void) {
  const parts: Buffer[] = [];
  let [size, chunks, end] = [0, 0, BYTES_PER_TURN];
  request.on("data", (part: Buffer) => {
    if (size < KEPT_BODY_BYTES) parts.push(part);
    size += part.length;
    if (++chunks > MAX_CHUNKS.free + size / MAX_CHUNKS.bytes) refuse();
    if (size < end) return;
    end = size + BYTES_PER_TURN;
    request.pause();
    inTurn(() => request.resume());
  });
  await once(request, "end");
  return size > MAX_BODY_BYTES ? undefined : Buffer.concat(parts);
}

function addressOf({ url = "", headers }: IncomingMessage, origin = `http://${headers.host}`) {
  return URL.canParse(url, origin) ? new URL(url, origin) : undefined;
}

const HIGHEST_PORT = 65_535;

/** Hosts that browsers may reach as "localhost". */
const LOCALHOST = /^(localhost|0\.0\.0\.0|127\..+|::1?)$/;
/** Windows takes seconds to report that nobody answers. */
const MAX_ANSWER_MS = 200;

/**
 * Two programs can listen on one port without an error, one at 0.0.0.0 and one at ::1. At "localhost", browsers then
 * reach only one of them.
 */
async function isAnswered(port: number) {
  const answers = ["127.0.0.1", "::1"].map(
    (host) =>
      new Promise<boolean>((resolve) => {
        const socket = connect({ host, port, timeout: MAX_ANSWER_MS });
        const end = (isOpen: boolean) => {
          socket.destroy();
          resolve(isOpen);
        };
        socket.on("connect", () => end(true));
        socket.on("error", () => end(false));
        socket.on("timeout", () => end(false));
      }),
  );
  return (await Promise.all(answers)).includes(true);
}

const unknownHost = (_port: number, host: string) =>
  `There is no host named ${host}. Set HOST to an address of this machine.`;

const LISTEN_ADVICE: Record<string, (port: number, host: string) => string> = {
  EADDRINUSE: (port) => `The port ${port} is in use, and there is no higher one. Set PORT to a lower one.`,
  EACCES: (port) =>
    `This user may not use the port ${port}: on many systems only the administrator may use ports below 1024. Set PORT to a higher one.`,
  EADDRNOTAVAIL: (_port, host) =>
    `${host} isn't an address of this machine. Set HOST to one of its own; 0.0.0.0 means all of them.`,
  ENOTFOUND: unknownHost,
  // Without a connection to the internet.
  EAI_AGAIN: unknownHost,
};

function listen(server: Server, port: number, host: string) {
  return new Promise<void>((resolve, reject) => {
    server.on("error", (error: NodeJS.ErrnoException) => {
      if (error.code === "EADDRINUSE" && port < HIGHEST_PORT) return void server.listen(++port, host);
      const advice = LISTEN_ADVICE[error.code ?? ""]?.(port, host);
      reject(advice ? new StartupError(advice) : error);
    });
    server.listen(port, host, resolve);
  });
}
