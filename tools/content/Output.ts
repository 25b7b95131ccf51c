import { createHash } from "node:crypto";
import { existsSync } from "node:fs";
import { mkdir, rename, rm, stat, writeFile } from "node:fs/promises";
import { dirname, extname, join, relative } from "node:path";
import { strToU8, type Zippable, zipSync } from "fflate";
import { filesBelow } from "./sources";

/** The client checks patch archives against the same digits. */
const digestOf = (bytes: Uint8Array) => createHash("md5").update(bytes).digest("hex").slice(0, 8);

/** The lists that clients of different kinds ask for. */
const FILE_LISTS = ["server_res_list", "server_res_list_app", "server_res_list_astc", "server_res_list_cp"];

/** How long a file outlives its last mention in a list, in milliseconds. */
const KEPT = 24 * 3600 * 1000;

/**
 * What clients download. Every file lies under a name made from its content, so that an unchanged one keeps its name
 * and stays in their caches; the file list leads from the path that the game knows to that name.
 */
export class Output {
  private readonly files = new Map<string, { name: string; bytes: Uint8Array }>();

  constructor(private readonly folder: string) {}

  add(path: string, content: Uint8Array | string) {
    const bytes = typeof content === "string" ? strToU8(content) : content;
    const digest = digestOf(bytes);
    this.files.set(path.toLowerCase(), { name: `1${digest.slice(0, 2)}/${digest}${extname(path)}`, bytes });
  }

  addArchive(path: string, entries: Record<string, Uint8Array | string>) {
    this.add(path, zipped(entries));
  }

  /** Writes what is new and removes what nobody needs any more; gives the paths whose content has changed. */
  async write() {
    const assets = join(this.folder, "GameAssets");
    const contents = new Map([...this.files.values()].map(({ name, bytes }) => [name, bytes]));
    const missing = new Set([...contents.keys()].filter((name) => !existsSync(join(assets, name))));
    await Promise.all([...missing].map((name) => write(join(assets, name), contents.get(name)!)));
    const list = [...this.files]
      .map(([path, { name }]) => `${path},${name}`)
      .sort()
      .join("\n");
    const archive = zipped({ "server_res_list.txt": list });
    for (const name of FILE_LISTS) await write(join(this.folder, "lists", `${name}.bin`), archive);
    await removeOld(assets, contents);
    return [...this.files].filter(([, { name }]) => missing.has(name)).map(([path]) => path);
  }
}

/** The same entries always give the same bytes. */
function zipped(entries: Record<string, Uint8Array | string>) {
  const files: Zippable = {};
  for (const [name, content] of Object.entries(entries))
    files[name] = typeof content === "string" ? strToU8(content) : content;
  return zipSync(files, { mtime: new Date(1980, 0, 1), level: 9 });
}

/** A client may read the file at any time, so it appears whole or not at all. */
async function write(file: string, bytes: Uint8Array) {
  await mkdir(dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}.draft`;
  await writeFile(draft, bytes);
  await rename(draft, file);
}

/** What clients with an older list may still ask for stays for a while. */
async function removeOld(folder: string, needed: ReadonlyMap<string, unknown>) {
  const oldest = Date.now() - KEPT;
  for (const file of filesBelow(folder)) {
    if (needed.has(relative(folder, file).replaceAll("\\", "/"))) continue;
    const stats = await stat(file).catch(() => undefined);
    if (stats && stats.mtimeMs < oldest) await rm(file, { force: true });
  }
}
