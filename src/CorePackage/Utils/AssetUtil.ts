const ABSOLUTE = /^(https?|wxfile):\/\//;

/** Where the files are that the game knows by path. All of this is set once at start. */
export class AssetUtil {
  /** The content server's name of each file, by its path in small letters. Without a list, files lie under their paths. */
  static FileMd5Map: ReadonlyMap<string, string> | undefined;
  /** Small files that are wanted together travel in a parcel. The paths of those, by the names of the files. */
  static parcels: ReadonlyMap<string, string> | undefined;
  /** Begins the address of every file on the content server. */
  static serverAddress = "";
  /** Names of files that came with the app. */
  static filesInApp: ReadonlySet<string> = new Set();
  /** Files of other languages than "CN" lie below their language's code, as far as there are any. */
  static language = "CN";

  /** The name under which the content server keeps a file; empty when it has none. Case doesn't matter. */
  static getFileMd5(path: string) {
    const { FileMd5Map, language } = AssetUtil;
    if (!FileMd5Map) return path;
    const key = path.toLowerCase();
    const translated = language !== "CN" && FileMd5Map.get(`${language}/${key}`.toLowerCase());
    return translated || (FileMd5Map.get(key) ?? "");
  }

  /** The whole address of a file; empty when there is no such file. */
  static addressOf(path: string, server = AssetUtil.serverAddress) {
    if (ABSOLUTE.test(path)) return path;
    const name = AssetUtil.getFileMd5(path);
    if (AssetUtil.filesInApp.has(name)) return `assets/GameAssets/${name}`;
    return name && server + name;
  }

  /** The path of the parcel in which the file at an address of the content server travels, if it does. */
  static parcelOf(address: string) {
    const { parcels, serverAddress } = AssetUtil;
    return address.startsWith(serverAddress) ? parcels?.get(address.slice(serverAddress.length)) : undefined;
  }
}
