const ABSOLUTE = /^(https?|wxfile):\/\//;

/** All properties are set once at the start. */
export class AssetUtil {
  /** File names on the content server by lower-case path. Without this list, files are stored under their paths. */
  static FileMd5Map: ReadonlyMap<string, string> | undefined;
  /** Paths of parcels (zips of small files that are needed together), by the names of the files in them. */
  static parcels: ReadonlyMap<string, string> | undefined;
  /** Of the content server. */
  static serverAddress = "";
  /** File names, not paths. */
  static filesInApp: ReadonlySet<string> = new Set();
  /** Files for languages other than "CN" are in a folder with the language's code, if they differ. */
  static language = "CN";

  /** The file's name on the content server; empty if the file doesn't exist. */
  static getFileMd5(path: string) {
    const { FileMd5Map, language } = AssetUtil;
    if (!FileMd5Map) return path;
    const key = path.toLowerCase();
    const translated = language !== "CN" && FileMd5Map.get(`${language}/${key}`.toLowerCase());
    return translated || (FileMd5Map.get(key) ?? "");
  }

  /** Empty if the file doesn't exist. */
  static addressOf(path: string, server = AssetUtil.serverAddress) {
    if (ABSOLUTE.test(path)) return path;
    const name = AssetUtil.getFileMd5(path);
    if (AssetUtil.filesInApp.has(name)) return `assets/GameAssets/${name}`;
    return name && server + name;
  }

  static parcelOf(address: string) {
    const { parcels, serverAddress } = AssetUtil;
    return address.startsWith(serverAddress) ? parcels?.get(address.slice(serverAddress.length)) : undefined;
  }
}
