import { strFromU8, unzipSync } from "fflate";

const ENTRY = "server_res_list.txt";

export interface FileList {
  /** What a file is called on the server, by the path that the game knows it by. */
  names: Map<string, string>;
  paths: Map<string, string>;
}

/** The list's text out of its archive; throws when it is not there. */
export function unpackFileList(archive: Uint8Array) {
  const { [ENTRY]: text } = unzipSync(archive, { filter: ({ name }) => name === ENTRY });
  if (!text) throw new Error(`the archive has no entry ${ENTRY}`);
  return strFromU8(text);
}

/** Lines of a path, a comma and a name. */
export function readFileList(text: string): FileList {
  const lines = text.split("\n").map((line) => line.split(","));
  const list: FileList = { names: new Map(), paths: new Map() };
  for (const [path, name] of lines) {
    if (!path || !name) continue;
    list.names.set(path, name);
    list.paths.set(name, path);
  }
  return list;
}
