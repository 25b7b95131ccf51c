import { strFromU8, unzipSync } from "fflate";
import { runSafely } from "#engine";
import { host, storage } from "#host";

const ENTRY = "server_res_list.txt";
/** The login asks for these until it has them. */
const FIRST_FILES = ["loginconfig/logindesc.json", "uikit_ver/login.bin"];
const KEPT = { version: "server_res_md5", text: "server_res_data" };

export interface FileList {
  /** What a file is called on the server, by the path that the game knows it by. */
  nameByPath: Map<string, string>;
  pathByName: Map<string, string>;
  /** The path of the parcel in which a file can be had with others, by its name. */
  parcelByName: Map<string, string>;
}

/** The list's text out of its archive; throws when it is not there. */
export function unpackFileList(archive: Uint8Array) {
  const { [ENTRY]: text } = unzipSync(archive, { filter: ({ name }) => name === ENTRY });
  if (!text) throw new Error(`the archive has no entry ${ENTRY}`);
  return strFromU8(text);
}

/** Lines of a path, a comma and a name, and perhaps another comma and a parcel. */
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

/** A list that was cut, or is none, leads nobody to the login. */
export function isCompleteList({ nameByPath }: FileList) {
  return FIRST_FILES.every((path) => nameByPath.has(path));
}

/** One host caches nothing that it downloads, so there the list of a version stays in the storage. */
export function keepFileList(version: string, text: string) {
  if (host.kind !== "wechat") return;
  runSafely("the file list can't be kept", () => {
    storage.setItem(KEPT.text, text);
    storage.setItem(KEPT.version, version);
  });
}

export function keptFileList(version: string) {
  const isKept = host.kind === "wechat" && storage.getItem(KEPT.version) === version;
  const list = readFileList((isKept && storage.getItem(KEPT.text)) || "");
  return isCompleteList(list) ? list : undefined;
}
