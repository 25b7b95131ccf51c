import { decodeTexture, publish } from "#engine";
import { host } from "#host";
import { settings } from "../settings";
import { globals } from "./globals";

/** One pixel (base64), to find out whether the device can decode WebP. */
const WEBP = "UklGRhoAAABXRUJQVlA4TA0AAAAvAAAAEAcQERGIiP4HAA==";

export class AppConfig {
  /**
   * URL of the content server's folder with the game's files, which are named by the hash of their content. Known once
   * the version record is loaded.
   */
  static RemoteResourceServer = "";
  /** Logs messages to and from the game server. */
  static printMsg = false;
  static uikitPath = "uikit_ver/";
  static readsWebp = false;

  static init() {
    Object.assign(globals, {
      __LANGUAGE__: settings.language,
      __LANGUAGE_BASE__: "CN",
      __NET_TEST__: AppConfig.isNetTest,
      __AGENT_SUFFIX__: "",
      __AGENT_LOGIN__: "",
      __DEFAULT_USERNAME__: "",
      __ENTER_GAME__: false,
    });
    // Only for patch scripts.
    publish({
      __DEFAULT_PASSWORD__: "",
      __VER_MODE__: true,
      __PRINT_TYPE__: 33,
      __CLOSE_PAY__: false,
      __SERVER_LIST_MD5__: "",
      __IN_AUDITING__: false,
      __KVT_BattleTest__: false,
    });
  }

  /** Selects the game server for network tests. */
  static get isNetTest() {
    return AppConfig.getUrlParam("netTest") === "1";
  }

  /** Developers can try another size. */
  static get designSize(): [width: number, height: number] {
    const [, width, height] = /^(\d+)x(\d+)$/.exec(AppConfig.getUrlParam("designSize") ?? "") ?? [];
    return Number(width) && Number(height) ? [Number(width), Number(height)] : [720, 1280];
  }

  static get address(): string {
    return globalThis.location?.href ?? "";
  }

  /** Null if the parameter is missing or empty. */
  static getUrlParam(name: string): string | null {
    return AppConfig.address ? readParameter(AppConfig.address, name) : host.query[name] || null;
  }

  static isHttps() {
    return AppConfig.address.startsWith("https:");
  }

  /** Parameters don't count: they may contain other addresses. */
  static get isIntranet() {
    return /localhost|127\.0\.0\.1|192\.168\./.test(AppConfig.address.replace(/[?#].*/s, ""));
  }

  static async isSupportWebp(): Promise<boolean> {
    const texture = await decodeTexture(Uint8Array.from(atob(WEBP), (character) => character.charCodeAt(0)));
    texture?.destroy(true);
    AppConfig.readsWebp = texture !== null;
    return AppConfig.readsWebp;
  }
}

/** Links may have been escaped twice on their way, so an escaped "&" also separates parameters. */
export function readParameter(address: string, name: string): string | null {
  const escaped = name.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  const [, text] = new RegExp(`[?&]${escaped}=([^&#]+)`).exec(address.replaceAll("%26", "&")) ?? [];
  if (text === undefined) return null;
  for (const times of [2, 1]) {
    try {
      return Array(times).fill(0).reduce<string>(decodeURIComponent, text);
    } catch {
      // The text was escaped fewer times: its "%" belongs to the value.
    }
  }
  return text;
}

declare global {
  interface PublishedClasses {
    AppConfig: typeof AppConfig;
  }
}

publish({ AppConfig });
