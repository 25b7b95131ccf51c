import { type HttpRequest, type HttpResponse, host } from "#host";
import { Clock } from "../Clock";
import { later } from "../Tween";

/** The connection counts as stalled when no request has received a byte for this long. */
const STALL_SECONDS = 5;
/** After a reconnect, requests that received nothing for this long are sent again. */
const RECENT_SECONDS = 1;

const runningTransfers = new Set<Transfer>();
let anyLastByteAt = 0;

/**
 * When a phone changes cells, a reply may get lost without an error. So requests are sent again after a reconnect, and
 * on hosts that report progress also when none of them has received data for a while; always within the request's own
 * timeout.
 */
export function requestWithStallRetry(request: HttpRequest): Promise<HttpResponse> {
  return new Promise((resolve, reject) => new Transfer(request, resolve, reject));
}

/** Called when the connection to the game server is back. */
export function retryStalledRequests() {
  for (const one of [...runningTransfers]) one.onReconnect();
}

class Transfer {
  private readonly requestedAt = Clock.now();
  /** Errors of earlier attempts are ignored. */
  private attempt = 0;
  private attemptStartedAt = 0;
  private lastByteAt = 0;
  /** Doubled after each stall, because a server may simply be slow. */
  private stallTimeout = STALL_SECONDS;
  private abortLast = () => {};
  private cancelStallTimer = () => {};

  constructor(
    private readonly request: HttpRequest,
    private readonly resolve: (response: HttpResponse) => void,
    private readonly reject: (error: unknown) => void,
  ) {
    runningTransfers.add(this);
    this.begin();
  }

  onReconnect() {
    if (Clock.now() - this.lastByteAt < RECENT_SECONDS) return;
    this.stallTimeout = STALL_SECONDS;
    this.begin();
  }

  private begin() {
    this.abortLast();
    const attempt = ++this.attempt;
    const isLast = () => attempt === this.attempt;
    this.attemptStartedAt = this.lastByteAt = Clock.now();
    this.watch(this.stallTimeout);
    const abortWhen = new Promise<void>((resolve) => {
      this.abortLast = resolve;
    });
    const onProgress = (received: number, total: number, body?: Uint8Array) => {
      if (!isLast()) return;
      this.lastByteAt = anyLastByteAt = Clock.now();
      this.request.onProgress?.(received, total, body);
    };
    host.request({ ...this.request, timeout: this.timeLeft, onProgress, abortWhen }).then(
      // The reply to any attempt counts.
      (response) => this.end(() => this.resolve(response)),
      (error) => isLast() && this.end(() => this.reject(error)),
    );
  }

  private watch(seconds: number) {
    this.cancelStallTimer();
    if (!host.reportsProgress) return;
    this.cancelStallTimer = later(seconds, () => {
      const silence = Clock.now() - Math.max(anyLastByteAt, this.attemptStartedAt);
      if (silence < this.stallTimeout) return this.watch(this.stallTimeout - silence);
      this.stallTimeout *= 2;
      this.begin();
    });
  }

  /** Milliseconds. */
  private get timeLeft() {
    const { timeout } = this.request;
    return timeout && Math.max(timeout - (Clock.now() - this.requestedAt) * 1000, 1);
  }

  private end(settle: () => void) {
    this.cancelStallTimer();
    runningTransfers.delete(this);
    anyLastByteAt = Clock.now();
    settle();
  }
}
