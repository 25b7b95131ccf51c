import { unzlibSync } from "fflate";
import { md5 } from "js-md5";
import { type HttpRequest, host } from "#host";
import { globals } from "../../../main/globals";

export type WebParams = Record<string, unknown>;

/** The backend's reply, or a failure in the same form. */
export interface WebReply {
  /** 1000: success. -1: no valid reply. -2: refused, see `filterRepeat`. Others are errors of the backend. */
  code: number | string;
  data?: any;
  reason?: string;
  /** The HTTP status, if the request failed because of it. */
  status?: number;
}

export interface HttpRequestOptions {
  /** URL of the backend's service. Ends with a slash unless `isNew`. */
  ip: string;
  action: string;
  params: WebParams;
  /** For the signature, shared with the backend. */
  key: string;
  /** 1 or true for GET; otherwise POST. */
  isGet?: boolean | number;
  /** For backends with a single URL: the action is sent as the parameter `event`. */
  isNew?: boolean;
  /** The game server's time. Only sent with `isNew`. */
  server_time?: number;
  /** Only for `HttpUtil`: "v2" selects the second version of the backend's service. */
  service?: string;
  /** Total number of tries. */
  retryTimes?: number;
  /** Milliseconds. */
  retryDelay?: number;
  /** Refuses the request while another one to the same URL is running. On by default. */
  filterRepeat?: boolean;
  onSuccess?: (reply: WebReply) => void;
  /** Called once: after the last try, or if the request is refused. */
  onFailed?: (failure: WebReply) => void;
}

/** `data` of a failure without a reply in time. */
export const TIMED_OUT = "调用超时";

const SUCCESS = 1000;
const FAILED = -1;
const REPEATED = -2;

/** Signs parameters, retries, and unpacks compressed replies. */
export class SignedHttpClient {
  private _requestingURLs = new Set<string>();

  constructor(
    /** Milliseconds for each try. */
    private timeout: number,
    /** Escapes a parameter's value in the same way as the backend. */
    private signedText: (value: string) => string,
  ) {}

  /** Resolves after the callbacks were called. */
  async send(options: HttpRequestOptions) {
    const { ip, action, isNew, filterRepeat = true, onFailed } = options;
    const address = isNew ? ip : ip + action;
    if (filterRepeat && this._requestingURLs.has(address)) {
      onFailed?.({ code: REPEATED, reason: `The url is requesting:${address}` });
      return;
    }
    await this.sendWithRetries(address, options);
  }

  /** `sign`: the query string with its signature. `md5Sign`: only its last part, "&sign=…". */
  getFormatedURLData(params: WebParams, key: string) {
    const form: string[] = [];
    const signed: string[] = [];
    for (const [name, value] of Object.entries(params)) {
      // A cut text may end with half a surrogate pair, for which `encodeURIComponent` throws.
      const text = value ? String(value).replace(/\p{Surrogate}/gu, "\uFFFD") : "";
      if (text === "") continue;
      form.push(`${name}=${encodeURIComponent(text)}`);
      if (name !== "0" && text !== "0") signed.push(`${name}=${this.signedText(text)}`);
    }
    const digest = md5(signed.sort().join("&") + key);
    const md5Sign = `&sign=${digest}`;
    return { sign: form.sort().join("&") + md5Sign, params: { ...params, sign: digest }, md5Sign };
  }

  /** Never throws. */
  async request(request: HttpRequest): Promise<WebReply> {
    try {
      const { status, body } = await host.request(request);
      return status >= 200 && status < 300 ? read(body) : { ...failure(`状态错误${status}`), status };
    } catch (error) {
      return failure((error as Error)?.name === "TimeoutError" ? TIMED_OUT : "网络错误");
    }
  }

  private async sendWithRetries(address: string, options: HttpRequestOptions) {
    const { params, key, isGet, retryTimes = 1, retryDelay = 0, onSuccess, onFailed } = options;
    const query = this.getFormatedURLData({ ...params, ...buildParams(options) }, key).sign;
    const timeout = globals.HTTP_TIMEOUT || this.timeout;
    const headers = { "Content-Type": "application/x-www-form-urlencoded" };
    const request: HttpRequest =
      isGet === true || isGet === 1
        ? { address: `${address}?${query}`, method: "GET", headers, timeout }
        : { address, method: "POST", headers, body: query, timeout };

    for (let tries = 1; ; tries++) {
      this._requestingURLs.add(address);
      const reply = await this.request(request);
      const isDone = isSuccess(reply);
      if (isDone || tries >= retryTimes) {
        this._requestingURLs.delete(address);
        if (isDone) onSuccess?.(reply);
        else onFailed?.(reply);
        return;
      }
      if (retryDelay > 0) await new Promise((resolve) => setTimeout(resolve, retryDelay));
    }
  }
}

export function isSuccess({ code }: WebReply) {
  return Number(code) === SUCCESS;
}

function buildParams({ isNew, action, server_time }: HttpRequestOptions): WebParams {
  const isRelease = globals.__IS_RELEASE__;
  if (!isNew) return isRelease ? {} : { isDebug: "1" };
  return { event: action, is_test: isRelease ? "regular" : "test", server_time: server_time || -1 };
}

function read(body: Uint8Array): WebReply {
  try {
    const reply = JSON.parse(new TextDecoder().decode(unzlibSync(body)).trim());
    if (typeof reply === "object" && reply) return reply;
  } catch {}
  return failure("数据错误");
}

function failure(data: string): WebReply {
  return { code: FAILED, data };
}
