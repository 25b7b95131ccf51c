import type { DispatchResult } from "./sproto";
import { WebSocketClient } from "./WebSocketClient";

/** What must reach the server. */
export interface Owed {
  name: string;
  body?: object;
  /** Of its last try, if the server may have got that. */
  number?: number;
}

/** How packets are written and read. Each request has the next number; only one that has it in its packet is answered. */
export interface Language {
  write(name: string, body: object | undefined, isAnswered: boolean): { number: number; packet?: Uint8Array };
  read(bytes: Uint8Array): DispatchResult | undefined;
}

/** Nobody who wants to play again waits longer for it. */
const PATIENCE_MS = 5000;

/**
 * The last word on a session that was lost with its line. The next login ends the fights that its player was in, as lost,
 * so what they have come to is told before, where it belongs. What the server answers, that login's data hold too.
 */
export class LastWord {
  private readonly line = new WebSocketClient();
  private readonly timer = setTimeout(() => this.end(), PATIENCE_MS);
  /** The number of the question after whose answer nothing more comes from before. */
  private question?: number;
  private isOver = false;

  constructor(
    private readonly language: Language,
    private owed: readonly Owed[],
    private readonly onEnd: () => void,
  ) {}

  /** `greeting` takes the session up again. */
  speak(address: Parameters<WebSocketClient["initWebSocket"]>, greeting: object) {
    const { line } = this;
    line.onOpen = () => line.send(this.language.write("ConnectHost", greeting, false).packet);
    line.onMessage = (bytes) => this.hear(this.language.read(bytes));
    line.onClose = line.onError = () => this.end();
    line.initWebSocket(...address);
  }

  private hear(packet?: DispatchResult) {
    if (packet?.replay === "REQUEST" && packet.name === "SwitchConfirm") {
      const question = this.language.write("Heartbeat", { reciveId: 1 }, true);
      this.question = question.number;
      this.line.send(question.packet);
    }
    if (packet?.replay !== "RESPONSE") return;
    this.owed = this.owed.filter(({ number }) => number !== packet.session);
    if (packet.session === this.question) this.tell();
    if (this.question && this.owed.length === 0) this.end();
  }

  private tell() {
    const words = this.owed.map(({ name, body }) => ({ name, ...this.language.write(name, body, true) }));
    this.owed = words;
    for (const { packet } of words) this.line.send(packet);
  }

  private end() {
    if (this.isOver) return;
    this.isOver = true;
    clearTimeout(this.timer);
    this.line.close();
    this.onEnd();
  }
}
