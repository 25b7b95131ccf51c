import { type HttpRequest, type HttpResponse, host } from "#host";
import { Clock } from "../Clock";
import { later } from "../Tween";

/** In seconds. When no transfer has got a byte for so long, their line counts as dead. */
const PATIENCE = 5;
/** When the line is known to be back, what has been silent for so long was lost with it. */
const MOMENT = 1;

const underWay = new Set<Transfer>();
let anyLastByteAt = 0;

/**
 * A request that outlasts a gap in the line. As when a phone changes masts, its answer may be lost without anybody being
 * told. So it is asked anew when all lines have fallen silent, within its own time limit.
 */
export function requestWithStallRetry(request: HttpRequest): Promise<HttpResponse> {
  return new Promise((resolve, reject) => new Transfer(request, resolve, reject));
}

/** The line is back after a loss. */
export function retryStalledRequests() {
  for (const one of [...underWay]) one.onReconnect();
}

class Transfer {
  private readonly askedAt = Clock.now();
  /** By which request; the ones before are given up. */
  private attempt = 0;
  private begunAt = 0;
  private lastByteAt = 0;
  /** It doubles, for a server may need longer than that. */
  private stallTimeout = PATIENCE;
  private abortLast = () => {};
  private cancelStallTimer = () => {};

  constructor(
    private readonly request: HttpRequest,
    private readonly resolve: (answer: HttpResponse) => void,
    private readonly reject: (error: unknown) => void,
  ) {
    underWay.add(this);
    this.begin();
  }

  onReconnect() {
    if (Clock.now() - this.lastByteAt < MOMENT) return;
    this.stallTimeout = PATIENCE;
    this.begin();
  }

  private begin() {
    this.abortLast();
    const attempt = ++this.attempt;
    const isLast = () => attempt === this.attempt;
    this.begunAt = this.lastByteAt = Clock.now();
    this.watch(this.stallTimeout);
    const abortWhen = new Promise<void>((resolve) => {
      this.abortLast = resolve;
    });
    const onProgress = (received: number, total: number) => {
      if (!isLast()) return;
      this.lastByteAt = anyLastByteAt = Clock.now();
      this.request.onProgress?.(received, total);
    };
    host.request({ ...this.request, timeout: this.timeLeft, onProgress, abortWhen }).then(
      // An answer that was thought lost is as good as any.
      (answer) => this.end(() => this.resolve(answer)),
      (error) => isLast() && this.end(() => this.reject(error)),
    );
  }

  private watch(seconds: number) {
    this.cancelStallTimer();
    if (!host.reportsProgress) return;
    this.cancelStallTimer = later(seconds, () => {
      const silence = Clock.now() - Math.max(anyLastByteAt, this.begunAt);
      if (silence < this.stallTimeout) return this.watch(this.stallTimeout - silence);
      this.stallTimeout *= 2;
      this.begin();
    });
  }

  /** Milliseconds. However often it is asked anew, the whole takes no longer than its caller allows. */
  private get timeLeft() {
    const { timeout } = this.request;
    return timeout && Math.max(timeout - (Clock.now() - this.askedAt) * 1000, 1);
  }

  private end(tell: () => void) {
    this.cancelStallTimer();
    underWay.delete(this);
    anyLastByteAt = Clock.now();
    tell();
  }
}
