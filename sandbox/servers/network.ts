import { createServer, type IncomingMessage, type RequestListener, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { WebSocketServer } from "ws";
import { MINUTE } from "./core/calendar";
import { Doorkeeper, refusalFor, type Sender } from "./Doorkeeper";
import { answerFile, digestOf } from "./files";
import type { GameServer } from "./game/GameServer";
import { type Answer, type Ask, answerText } from "./http";
import { send } from "./sending";

const LARGEST_BODY = 8_000_000;
const LARGEST_PACKET = 65_536;

/** What the servers answer, by the start of its path; the rest is the page's. */
const SERVERS = ["v1", "v2", "content", "sandbox"];
const PAGE = "index.html";
const GAME = /^\/game\b/;

/** A hidden page speaks once a minute; whoever says nothing for so long has gone without hanging up. */
const LONGEST_SILENCE = 3 * MINUTE;

/** Serves the client itself. */
export interface Page {
  (server: Server, doorkeeper: Doorkeeper): RequestListener | Promise<RequestListener>;
  /** Changes with the client's code. */
  version?(): string;
  /** Ends the lines of its own. */
  close?(): Promise<void>;
}

/** The client as it was built into a folder. */
export function builtClient(folder: string): Page {
  const page: Page = () => (request, response) => {
    const path = request.url!.split("?")[0];
    const found = answerFile(folder, path === "/" ? PAGE : path);
    send(request, response, found).catch(() => response.destroy());
  };
  // It names its scripts, whose names follow from what they hold.
  page.version = () => digestOf(answerFile(folder, PAGE).body);
  return page;
}

export interface NetworkOptions {
  port: number;
  host: string;
  /** Under which players reach it besides, as through a proxy. */
  names?: readonly string[];
  page?: Page;
  /** Rejected when nobody answers. */
  answer(ask: Ask): Promise<Answer>;
  game: GameServer;
}

/** Puts the servers on a port of this machine, or on the next free one when it is taken. */
export async function openNetwork({ port, host, names = [], page, answer, game }: NetworkOptions) {
  const doorkeeper = new Doorkeeper(host, names);
  const server = createServer();
  const lines = acceptLines(server, doorkeeper, game);
  const showPage = await page?.(server, doorkeeper);
  server.on("request", (request, response) => {
    const service = addressOf(request)?.pathname.split("/")[1] ?? "";
    if (doorkeeper.isStranger(request)) return send(request, response, refusalFor(request));
    if (showPage && !SERVERS.includes(service)) return showPage(request, response);
    readAsk(request, doorkeeper.senderOf(request))
      .then((ask) => (ask ? answer(ask) : answerText(413, "too much")))
      .then((found) => send(request, response, found))
      .catch(() => response.destroy());
  });
  await listen(server, port, host);
  return {
    address: `http://${host}:${(server.address() as AddressInfo).port}`,
    async close() {
      for (const line of lines.clients) line.terminate();
      await page?.close?.();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

function acceptLines(server: Server, doorkeeper: Doorkeeper, game: GameServer) {
  // One packet of each line at a time: whoever sends hundreds at once lets all others go before.
  const lines = new WebSocketServer({
    noServer: true,
    maxPayload: LARGEST_PACKET,
    allowSynchronousEvents: false,
  });
  server.on("upgrade", (request, socket, head) => {
    socket.on("error", () => socket.destroy());
    const isForGame = GAME.test(request.url!);
    // The page's tools have lines of their own.
    if (!isForGame && server.listenerCount("upgrade") > 1) return;
    if (!isForGame || doorkeeper.isStranger(request) || game.faults.now.gone) return void socket.destroy();
    lines.handleUpgrade(request, socket, head, (line) => {
      const connection = game.accept({
        sender: doorkeeper.senderOf(request),
        send(packet, mark) {
          line.send(packet);
          if (mark !== undefined) line.ping(mark);
        },
        close: () => line.close(),
      });
      const awaitWord = () => game.clock.after(LONGEST_SILENCE, () => line.terminate());
      let stopWaiting = awaitWord();
      line.on("pong", (mark) => connection.arrived(Number(mark)));
      line.on("message", (data) => {
        stopWaiting();
        stopWaiting = awaitWord();
        connection.receive(new Uint8Array(data as Buffer));
      });
      line.on("close", () => {
        stopWaiting();
        game.closed(connection);
      });
      line.on("error", (error) => game.noteBroken(error));
    });
  });
  return lines;
}

/** Of a body that is too large nothing is kept. */
async function readAsk(request: IncomingMessage, sender: Sender): Promise<Ask | undefined> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request) {
    size += part.length;
    if (size <= LARGEST_BODY) parts.push(part);
  }
  if (size > LARGEST_BODY) return undefined;
  return { method: request.method!, url: addressOf(request)!, body: Buffer.concat(parts), sender };
}

/** As the servers read it, which is not always as it was written. */
function addressOf({ url = "", headers: { host } }: IncomingMessage) {
  const origin = `http://${host}`;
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
