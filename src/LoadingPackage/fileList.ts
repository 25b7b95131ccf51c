import { strFromU8, unzipSync } from "fflate";
import { runSafely } from "#engine";
import { host, storage } from "#host";

const ENTRY = "server_res_list.txt";
/** The login can't start without them. */
const FIRST_FILES = ["loginconfig/logindesc.json", "uikit_ver/login.bin"];
const STORAGE_KEYS = { version: "server_res_md5", text: "server_res_data" };

export interface FileList {
  /** File names on the content server, by the path that the game uses. */
  nameByPath: Map<string, string>;
  pathByName: Map<string, string>;
  /** For files that are also in a parcel (a zip of many small files): the parcel's path, by file name. */
  parcelByName: Map<string, string>;
}

export function unpackFileList(archive: Uint8Array) {
  const { [ENTRY]: text } = unzipSync(archive, { filter: ({ name }) => name === ENTRY });
  if (!text) throw new Error(`the archive has no entry ${ENTRY}`);
  return strFromU8(text);
}

export function readFileList(text: string): FileList {
  const lines = text.split("\n").map((line) => line.split(","));
  const list: FileList = { nameByPath: new Map(), pathByName: new Map(), parcelByName: new Map() };
  for (const [path, name, parcel] of lines) {
    if (!path || !name) continue;
    list.nameByPath.set(path, name);
    list.pathByName.set(name, path);
    if (parcel) list.parcelByName.set(name, parcel);
  }
  return list;
}

export function isCompleteList({ nameByPath }: FileList) {
  return FIRST_FILES.every((path) => nameByPath.has(path));
}

/** WeChat doesn't cache downloads. */
export function keepFileList(version: string, text: string) {
  if (host.kind !== "wechat") return;
  runSafely("the file list can't be kept", () => {
    storage.setItem(STORAGE_KEYS.text, text);
    storage.setItem(STORAGE_KEYS.version, version);
  });
}

export function keptFileList(version: string) {
  const isKept = host.kind === "wechat" && storage.getItem(STORAGE_KEYS.version) === version;
  const list = readFileList((isKept && storage.getItem(STORAGE_KEYS.text)) || "");
  return isCompleteList(list) ? list : undefined;
}
