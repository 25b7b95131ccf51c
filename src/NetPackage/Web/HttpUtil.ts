/*
 * Sends signed requests to the web backend through one shared `SignedHttpClient`, and also handles
 * form posts, file uploads and text checks. `send` completes the parameters and leaves the reply
 * to the handlers in the options, whereas `sendPostFile` returns the reply as a promise; both pass
 * their promise to the button spinners.
 */
import { ViewManager } from "#core";
import { host } from "#host";
import { RPUtil } from "./RPUtil";
import { laterClasses } from "./start/classesOfLaterBundles";
import { LoadingHttpUtil } from "./start/LoadingHttpUtil";
import {
  type HttpRequestOptions,
  SignedHttpClient,
  type WebParams,
  type WebReply,
} from "./start/SignedHttpClient";

const TIMEOUT_MS = 5000;
/** Enough for a photo of 10 MB on a slow connection. */
const UPLOAD_TIMEOUT_MS = 180_000;

/** Their platforms check the texts that players write. */
const CHECKED_HOSTS = ["wechat", "alipay", "bytedance", "huawei"];

/** For the web backend, from the login on. `send` adds data about the device. */
export class HttpUtil {
  private static client = new SignedHttpClient(TIMEOUT_MS, (value) =>
    LoadingHttpUtil.htmlSpecialchars(value.trim()).replace("&", "%26"),
  );

  static send({ ip, service, ...options }: HttpRequestOptions) {
    // The parameters are copied, so filling in the common data leaves the caller's object
    // unchanged. For "v2" the first `/v1/` in the address becomes `/v2/`.
    const sent = HttpUtil.client.send({
      ...options,
      ip: service === "v2" ? ip.replace("/v1/", "/v2/") : ip,
      params: RPUtil.fillCommonInfos({ ...options.params }),
    });
    ViewManager.buttonSpinners.waitFor(sent);
  }

  static getFormatedURLData(params: WebParams, key: string) {
    return HttpUtil.client.getFormatedURLData(params, key);
  }

  static sendToPlatform(address: string, params: WebParams) {
    // The signed string itself is the form body. The reply is ignored.
    const body = HttpUtil.getFormatedURLData(params, "").sign;
    const headers = { "Content-Type": "application/x-www-form-urlencoded" };
    void HttpUtil.client.request({ address, method: "POST", headers, body, timeout: TIMEOUT_MS });
  }

  /** The signed URL contains the parameters. */
  static sendPostFile(address: string, file: Uint8Array): Promise<WebReply> {
    const headers = { "Content-Type": "application/octet-stream" };
    const reply = HttpUtil.client.request({
      address,
      method: "POST",
      headers,
      body: file,
      timeout: UPLOAD_TIMEOUT_MS,
    });
    ViewManager.buttonSpinners.waitFor(reply);
    return reply;
  }

  /**
   * Elsewhere the callback runs at once, before this method returns. On a checked host any `ret`
   * other than 1 replaces the whole text with "*".
   */
  static checkWords(text: string, callback: (text: string) => void) {
    if (!CHECKED_HOSTS.includes(host.kind)) callback(text);
    else laterClasses.SDKUtil.checkMsg(text, ({ ret }) => callback(ret === 1 ? text : "*"));
  }
}
