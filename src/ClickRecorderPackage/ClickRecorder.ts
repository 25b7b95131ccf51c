/*
 * Connects to a recording server by WebSocket, sends it the tester's taps and answers its
 * requests, all as JSON. The constructor connects at once. An incoming message either names the
 * case to record, which lets `record_step` send, or calls a method from the dispatch map, whose
 * result goes back as a reply. Everything leaves through `send`, which drops messages while no
 * connection is open.
 */
import { reportError } from "#engine";
import { host, type Socket } from "#host";
import { AbstractDumper } from "./AbstractDumper";

const VERSION = "1.1.0";
const PORT_AND_PATH = ":9000/clickrecordersdk";
const RECORD = "clickrecorder_record";
const OPEN = 1;

interface Request {
  id?: number | string;
  jsonrpc?: string;
  method: string;
  params?: unknown[];
}

/**
 * Has either `result` or `error`. The id and version are copied from the request, so that the
 * server can match the two.
 */
interface Reply extends Pick<Request, "id" | "jsonrpc"> {
  result?: unknown;
  error?: { message?: string };
}

/** Connection to a server that records a tester's taps. */
export class ClickRecorder {
  private socket?: Socket;
  /** Set by the server. Until then, steps aren't sent. */
  private caseName?: string;
  /**
   * The constructor uses one of the two, so a failed first connection is tried once more. Each
   * success sets it to 1, which allows one new attempt after a loss.
   */
  private attemptsLeft = 2;

  private readonly rpc_dispacher = new Map<string, (...params: any[]) => unknown>([
    ["getSDKVersion", () => VERSION],
    ["GetSDKVersion", () => VERSION],
    ["dump", () => new AbstractDumper().dumpHierarchy()],
    ["Dump", () => new AbstractDumper().dumpHierarchy()],
    ["test", () => "test"],
  ]);

  constructor(private readonly machine: string) {
    this.init_server();
  }

  init_server() {
    // Counted before the socket opens, so that `onclose` sees what is left and a server that keeps
    // refusing doesn't cause an endless loop.
    this.attemptsLeft--;
    const socket = host.openSocket(`ws://${this.machine}${PORT_AND_PATH}`);
    this.socket = socket;
    socket.onopen = () => {
      this.attemptsLeft = 1;
    };
    socket.ontext = (text) => this.handleMessage(text);
    socket.onclose = () => {
      this.socket = undefined;
      if (this.attemptsLeft > 0) this.init_server();
    };
  }

  private handleMessage(text: string) {
    let message: Request & { name?: string };
    try {
      message = JSON.parse(text);
    } catch (error) {
      return reportError("the recording server sent invalid JSON", error);
    }
    // Gets no reply. Without a name it clears the case, and steps are no longer sent.
    if (message.method === RECORD) this.caseName = message.name;
    else this.send(this.handle_request(message));
  }

  handle_request({ id, jsonrpc, method, params = [] }: Request): Reply {
    const handler = this.rpc_dispacher.get(method);
    if (!handler) return { id, jsonrpc, error: { message: `No such rpc method "${method}", reqid: ${id}` } };
    try {
      return { id, jsonrpc, result: handler(...params) };
    } catch (error) {
      // An exception in a handler becomes a reply with its stack, and the connection goes on.
      return { id, jsonrpc, error: { message: (error as Error).stack } };
    }
  }

  record_start() {
    this.send({ method: RECORD, sub_method: "start" });
  }

  record_step(type: number, timestamp: number, name: string, start_pos: number, end_pos: number) {
    if (!this.caseName) return;
    const payload = { type, timestamp, name, start_pos, end_pos };
    this.send({ method: RECORD, sub_method: "step", case_name: this.caseName, payload });
  }

  /** @published */
  record_end() {
    this.caseName = undefined;
  }

  report(data: unknown) {
    this.send({ method: "clickrecorder_report", data });
  }

  private send(message: object) {
    // Nothing is queued: what is sent before the connection opens, or after it closes, is lost.
    if (this.socket?.readyState === OPEN) this.socket.send(JSON.stringify(message));
  }
}
