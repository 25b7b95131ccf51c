/*
 * Finds the pictures for players' avatars and frames, and copies a WeChat avatar to the game's
 * picture storage. getWechatHead passes the avatar's address to copyToStorage, which downloads,
 * names, signs and uploads the picture. The resulting file name, not an address, is what the
 * player model sends on as `head`, and getUserHead appends such a name to the configured path.
 * Until init has found a storage with both credentials, copying ends before any download.
 */
import { md5 } from "js-md5";
import { AssetPriority, DownloadManager } from "#core";
import { host } from "#host";
import { AgentConfiger, SDKUtil } from "#login";
import { settings } from "../../../settings";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";

const builtIn = new Map([
  ["0", "Icon/head/10006.png"],
  ["-1", "Icon/head/10002.png"],
]);

/** HTTP status if the storage refuses to replace a picture. One with the same name is of the same avatar. */
const ALREADY_STORED = 409;

export class PlayerHeadUtil {
  private static storage?: typeof settings.portraitStorage;

  static init() {
    const { portraitStorage: storage } = settings;
    PlayerHeadUtil.storage = storage.accessId && storage.secret ? storage : undefined;
  }

  /** A player's client chooses the value `head`, so it is encoded and can only name a file in the storage. */
  static getUserHead(head?: number | string | null) {
    // Null, undefined, 0 and "" all become "0", so they get the first built-in picture.
    const name = String(head || 0);
    return builtIn.get(name) ?? AgentConfiger.PlayerHeadPath + encodeURIComponent(name);
  }

  static getCurUserFrame(id: number) {
    const frame = DynamicConfigData.t_HeadFrame?.[id];
    return frame ? `Icon/HeadFrame/${frame.resource}.png` : "";
  }

  /** Copies the player's nickname and avatar from WeChat. */
  static getWechatHead(callback?: (name: string, head: string) => void) {
    if (host.kind !== "wechat") return;
    SDKUtil.getPlayerWxInfo(async ({ name, head: address }) => {
      const head = await PlayerHeadUtil.copyToStorage(address);
      if (!head) return console.error(`the avatar ${address} could not be stored`);
      ModelManager.PlayerModel.reqPlatformIdentity(name, head, () => callback?.(name, head));
    });
  }

  private static async copyToStorage(address: string) {
    const { storage } = PlayerHeadUtil;
    const body = storage && (await download(address));
    if (!storage || !body) return undefined;
    // The name depends on the address alone, so storing an unchanged address again leads to
    // ALREADY_STORED, which counts as success below.
    const name = `${md5(address)}.jpg`;
    const path = `${storage.region}/${storage.bucket}/${name}`;
    // Covers the path and the hash of the body, so both must be exactly what the request sends.
    const signature = md5.hmac(storage.secret, `${path}\n${md5(body)}`);
    const headers = { "Content-Type": "image/jpeg", Authorization: `${storage.accessId}:${signature}` };
    const response = await host
      .request({ address: storage.address + path, method: "POST", headers, body })
      .catch(() => undefined);
    return response && (response.status < 300 || response.status === ALREADY_STORED) ? name : undefined;
  }
}

function download(path: string) {
  return new Promise<Uint8Array | undefined>((resolve) =>
    DownloadManager.addTask({
      path,
      kind: "bytes",
      priority: AssetPriority.Level_2,
      onDownloadComplete(_error, file) {
        // The content is read before the file is released. Without a file this resolves to
        // undefined, so copyToStorage gives up instead of throwing.
        resolve(file?.content);
        file?.releaseIfUnused();
      },
    }),
  );
}
