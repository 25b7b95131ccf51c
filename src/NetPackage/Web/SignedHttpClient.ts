import { unzlibSync } from "fflate";
import { md5 } from "js-md5";
import { type HttpRequest, host } from "#host";
import { globals } from "../../main/globals";

export type WebParams = Record<string, unknown>;

/** The backend's reply, or the client's own record of a failure. */
export interface WebReply {
  /** 1000 is success, -1 a failed request, -2 one that was refused because its like is still running. */
  code: number | string;
  data?: any;
  reason?: string;
}

export interface HttpRequestOptions {
  /** Address of the backend's service, with a slash at its end. */
  ip: string;
  action: string;
  params: WebParams;
  /** Signs the request; the backend knows it too. */
  key: string;
  /** POST unless this is 1 or true. */
  isGet?: boolean | number;
  /** For backends with one address for everything: the action travels as the parameter `event`. */
  isNew?: boolean;
  /** Sent to such backends only. */
  server_time?: number;
  /** "v2" takes the second version of the service. */
  service?: string;
  /** Tries in all. */
  retryTimes?: number;
  /** Milliseconds between two tries. */
  retryDelay?: number;
  /** Refuses the request while another one runs to the same address; on unless false. */
  filterRepeat?: boolean;
  onSuccess?: (reply: WebReply) => void;
  /** Called once, after the last try. */
  onFailed?: (failure: WebReply) => void;
}

const SUCCESS = 1000;
const FAILED = -1;
const REPEATED = -2;

/** Asks the web backend: signs the parameters, tries again, and reads the compressed replies. */
export class SignedHttpClient {
  private _requestingURLs = new Set<string>();

  constructor(
    /** Milliseconds that a try may take. */
    private timeout: number,
    /** The form in which a value is signed, agreed with the backend. */
    private signedText: (value: string) => string,
  ) {}

  send(options: HttpRequestOptions) {
    const { ip, action, isNew, filterRepeat = true, onFailed } = options;
    const address = isNew ? ip : ip + action;
    if (filterRepeat && this._requestingURLs.has(address)) {
      onFailed?.({ code: REPEATED, reason: `The url is requesting:${address}` });
      return;
    }
    void this.tryOften(address, options);
  }

  /** The query with its signature, the parameters with `sign` among them, and the signature's own part. */
  getFormatedURLData(params: WebParams, key: string) {
    const form: string[] = [];
    const signed: string[] = [];
    for (const [name, value] of Object.entries(params)) {
      // Half a character, as cutting a text leaves it, has no place in UTF-8.
      const text = value ? String(value).replace(/\p{Surrogate}/gu, "\uFFFD") : "";
      if (text === "") continue;
      form.push(`${name}=${encodeURIComponent(text)}`);
      if (name !== "0" && text !== "0") signed.push(`${name}=${this.signedText(text)}`);
    }
    const digest = md5(signed.sort().join("&") + key);
    const md5Sign = `&sign=${digest}`;
    return { sign: form.sort().join("&") + md5Sign, params: { ...params, sign: digest }, md5Sign };
  }

  /** One request; every outcome is a record. */
  async request(request: HttpRequest): Promise<WebReply> {
    try {
      const { status, body } = await host.request(request);
      return status >= 200 && status < 300 ? read(body) : failure(`状态错误${status}`);
    } catch (error) {
      return failure((error as Error)?.name === "TimeoutError" ? "调用超时" : "网络错误");
    }
  }

  private async tryOften(address: string, options: HttpRequestOptions) {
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

/** Tells the backend which kind of build is asking. */
function buildParams({ isNew, action, server_time }: HttpRequestOptions): WebParams {
  const isRelease = globals.__IS_RELEASE__;
  if (!isNew) return isRelease ? {} : { isDebug: "1" };
  return { event: action, is_test: isRelease ? "regular" : "test", server_time: server_time || -1 };
}

function read(body: Uint8Array): WebReply {
  try {
    const reply = JSON.parse(new TextDecoder().decode(unzlibSync(body)).trim());
    if (typeof reply === "object" && reply) return reply;
  } catch {
    // Told like any other answer that makes no sense.
  }
  return failure("数据错误");
}

function failure(data: string): WebReply {
  return { code: FAILED, data };
}
