const ABSOLUTE = /^(https?|wxfile):\/\//;

/** Finds the address of each game file. All properties are set once at the start. */
export class AssetUtil {
  /** File names on the content server by lower-case path. Without this list, files are stored under their paths. */
  static FileMd5Map: ReadonlyMap<string, string> | undefined;
  /**
   * For each file that is part of a parcel, by file name: the parcel's path. A parcel is a zip of many small files that
   * are needed together.
   */
  static parcels: ReadonlyMap<string, string> | undefined;
  /** Address of the content server, with which the addresses of its files begin. */
  static serverAddress = "";
  /** Names of files that are part of the installed app. */
  static filesInApp: ReadonlySet<string> = new Set();
  /**
   * The player's language. Files for languages other than "CN" are in a folder with the language's code, if they
   * differ.
   */
  static language = "CN";

  /** Returns a file's name on the content server, or an empty text if it doesn't exist. Ignores case. */
  static getFileMd5(path: string) {
    const { FileMd5Map, language } = AssetUtil;
    if (!FileMd5Map) return path;
    const key = path.toLowerCase();
    const translated = language !== "CN" && FileMd5Map.get(`${language}/${key}`.toLowerCase());
    return translated || (FileMd5Map.get(key) ?? "");
  }

  /** Returns a file's full address, or an empty text if it doesn't exist. */
  static addressOf(path: string, server = AssetUtil.serverAddress) {
    if (ABSOLUTE.test(path)) return path;
    const name = AssetUtil.getFileMd5(path);
    if (AssetUtil.filesInApp.has(name)) return `assets/GameAssets/${name}`;
    return name && server + name;
  }

  /**
   * Returns the path of the parcel (an archive of many small files) that contains the file at this address; undefined
   * if there is none.
   */
  static parcelOf(address: string) {
    const { parcels, serverAddress } = AssetUtil;
    return address.startsWith(serverAddress) ? parcels?.get(address.slice(serverAddress.length)) : undefined;
  }
}
