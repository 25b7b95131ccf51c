import { type HttpRequestOptions, SignedHttpClient } from "./SignedHttpClient";

const TIMEOUT_MS = 10_000;

/** For the web backend, from the game's start on. Unlike `HttpUtil`, it adds no data about the device. */
export class LoadingHttpUtil {
  private static client = new SignedHttpClient(TIMEOUT_MS, (value) =>
    LoadingHttpUtil.htmlSpecialchars(LoadingHttpUtil.trim(value)),
  );

  static send(options: HttpRequestOptions) {
    LoadingHttpUtil.client.send(options);
  }

  /** Only the first occurrence of each character, as the backend does when it checks a signature. */
  static htmlSpecialchars(text: string) {
    return text.replace("&", "&amp;").replace('"', "&quot;").replace("<", "&lt;").replace(">", "&gt;");
  }

  static trim(text: string) {
    return text.replace(/\s/g, "");
  }
}
