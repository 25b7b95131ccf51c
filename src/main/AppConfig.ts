import { decodeTexture, publish } from "#engine";
import { host } from "#host";
import { settings } from "../settings";
import { globals } from "./globals";

/** A picture of one pixel. */
const WEBP = "UklGRhoAAABXRUJQVlA4TA0AAAAvAAAAEAcQERGIiP4HAA==";

/** Settings that are known before anything was loaded, and what the page's address changes about them. */
export class AppConfig {
  /** Where files lie by the digest of their content. The version record says it. */
  static RemoteResourceServer = "";
  /** Messages to and from the game server go to the console. */
  static printMsg = false;
  /** Where UI packages lie. */
  static uikitPath = "uikit_ver/";
  /** What `isSupportWebp` has found. */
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
    // No bundle reads these; patch scripts may.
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

  /** The page's address leads to the game server for network tests. */
  static get isNetTest() {
    return AppConfig.getUrlParam("netTest") === "1";
  }

  /** Screens are drawn for the usual size; another shows developers what becomes of them. */
  static get designSize(): [width: number, height: number] {
    const [, width, height] = /^(\d+)x(\d+)$/.exec(AppConfig.getUrlParam("designSize") ?? "") ?? [];
    return Number(width) && Number(height) ? [Number(width), Number(height)] : [720, 1280];
  }

  static get address(): string {
    return globalThis.location?.href ?? "";
  }

  /** A parameter that the client was started with; null without it, or when it is empty. */
  static getUrlParam(name: string): string | null {
    return AppConfig.address ? readParameter(AppConfig.address, name) : (host.query[name] ?? null);
  }

  static isHttps() {
    return AppConfig.address.includes("https");
  }

  static get isIntranet() {
    return /localhost|127\.0\.0\.1|192\.168\./.test(AppConfig.address);
  }

  /** Whether the device can show WebP pictures. */
  static async isSupportWebp(): Promise<boolean> {
    const texture = await decodeTexture(Uint8Array.from(atob(WEBP), (character) => character.charCodeAt(0)));
    texture?.destroy(true);
    AppConfig.readsWebp = texture !== null;
    return AppConfig.readsWebp;
  }
}

/**
 * Reads a parameter out of an address. Links to the game pass through shops and messengers that escape them once more
 * than they should, so an escaped "&" separates too, and values are unescaped twice where that is possible.
 */
export function readParameter(address: string, name: string): string | null {
  const escaped = name.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  const [, text] = new RegExp(`[?&]${escaped}=([^&#]+)`).exec(address.replaceAll("%26", "&")) ?? [];
  if (text === undefined) return null;
  for (const times of [2, 1]) {
    try {
      return Array(times).fill(0).reduce<string>(decodeURIComponent, text);
    } catch {
      // Unescaped less often, or taken as it is.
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
