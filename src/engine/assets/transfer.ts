import { type HttpRequest, type HttpResponse, host } from "#host";
import { Clock } from "../Clock";
import { later } from "../Tween";

/** In seconds. When no transfer has got a byte for so long, their line counts as dead. */
const PATIENCE = 5;
/** When the line is known to be back, what has been silent for so long was lost with it. */
const MOMENT = 1;

const underWay = new Set<Transfer>();
let heardAt = 0;

/**
 * A request that outlasts a gap in the line. As when a phone changes masts, its answer may be lost without anybody being
 * told. So it is asked anew when all lines have fallen silent, within its own time limit.
 */
export function transfer(request: HttpRequest): Promise<HttpResponse> {
  return new Promise((resolve, reject) => new Transfer(request, resolve, reject));
}

/** The line is back after a loss. */
export function renewTransfers() {
  for (const one of [...underWay]) one.lineIsBack();
}

class Transfer {
  private readonly askedAt = Clock.now();
  /** By which request; the ones before are given up. */
  private attempt = 0;
  private begunAt = 0;
  private heardAt = 0;
  /** It doubles, for a server may need longer than that. */
  private patience = PATIENCE;
  private abandon = () => {};
  private stopWatch = () => {};

  constructor(
    private readonly request: HttpRequest,
    private readonly resolve: (answer: HttpResponse) => void,
    private readonly reject: (error: unknown) => void,
  ) {
    underWay.add(this);
    this.begin();
  }

  lineIsBack() {
    if (Clock.now() - this.heardAt < MOMENT) return;
    this.patience = PATIENCE;
    this.begin();
  }

  private begin() {
    this.abandon();
    const attempt = ++this.attempt;
    const isLast = () => attempt === this.attempt;
    this.begunAt = this.heardAt = Clock.now();
    this.watch(this.patience);
    const abandoned = new Promise<void>((resolve) => {
      this.abandon = resolve;
    });
    const onProgress = (received: number, total: number) => {
      if (!isLast()) return;
      this.heardAt = heardAt = Clock.now();
      this.request.onProgress?.(received, total);
    };
    host.request({ ...this.request, timeout: this.timeLeft, onProgress, abandoned }).then(
      // An answer that was thought lost is as good as any.
      (answer) => this.end(() => this.resolve(answer)),
      (error) => isLast() && this.end(() => this.reject(error)),
    );
  }

  private watch(seconds: number) {
    this.stopWatch();
    if (!host.tellsProgress) return;
    this.stopWatch = later(seconds, () => {
      const silence = Clock.now() - Math.max(heardAt, this.begunAt);
      if (silence < this.patience) return this.watch(this.patience - silence);
      this.patience *= 2;
      this.begin();
    });
  }

  /** Milliseconds. However often it is asked anew, the whole takes no longer than its caller allows. */
  private get timeLeft() {
    const { timeout } = this.request;
    return timeout && Math.max(timeout - (Clock.now() - this.askedAt) * 1000, 1);
  }

  private end(tell: () => void) {
    this.stopWatch();
    underWay.delete(this);
    heardAt = Clock.now();
    tell();
  }
}
