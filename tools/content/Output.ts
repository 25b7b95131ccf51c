import { createHash } from "node:crypto";
import { existsSync } from "node:fs";
import { mkdir, readdir, rename, rm, writeFile } from "node:fs/promises";
import { dirname, extname, join } from "node:path";
import { strToU8, type Zippable, zipSync } from "fflate";

/** The client checks patch archives against the same digits. */
const digestOf = (bytes: Uint8Array) => createHash("md5").update(bytes).digest("hex").slice(0, 8);

/** The lists that clients of different kinds ask for. */
const FILE_LISTS = ["server_res_list", "server_res_list_app", "server_res_list_astc", "server_res_list_cp"];

/**
 * What clients download. Every file lies under a name made from its content, so that an unchanged one keeps its name
 * and stays in their caches; the file list leads from the path that the game knows to that name.
 */
export class Output {
  private readonly files = new Map<string, { name: string; bytes: Uint8Array }>();
  private readonly lines = new Map<string, string>();

  constructor(private readonly folder: string) {}

  add(path: string, content: Uint8Array | string) {
    const bytes = typeof content === "string" ? strToU8(content) : content;
    const digest = digestOf(bytes);
    this.files.set(path.toLowerCase(), { name: `1${digest.slice(0, 2)}/${digest}${extname(path)}`, bytes });
  }

  addArchive(path: string, entries: Record<string, Uint8Array | string>) {
    this.add(path, zipped(entries));
  }

  /** A line of the file list that names no file, such as a bundle's version. */
  addLine(key: string, value: string) {
    this.lines.set(key, value);
  }

  /** Writes what is new and removes what nobody needs any more; gives the paths whose content has changed. */
  async write() {
    const assets = join(this.folder, "GameAssets");
    const contents = new Map([...this.files.values()].map(({ name, bytes }) => [name, bytes]));
    const missing = new Set([...contents.keys()].filter((name) => !existsSync(join(assets, name))));
    await Promise.all([...missing].map((name) => write(join(assets, name), contents.get(name)!)));
    const list = [...[...this.files].map(([path, { name }]) => [path, name]), ...this.lines]
      .map((line) => line.join(","))
      .sort()
      .join("\n");
    const archive = zipped({ "server_res_list.txt": list });
    for (const name of FILE_LISTS) await write(join(this.folder, "lists", `${name}.bin`), archive);
    await removeOthers(assets, contents);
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

async function removeOthers(folder: string, names: ReadonlyMap<string, unknown>) {
  const found = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => []);
  for (const entry of found) {
    const file = join(entry.parentPath, entry.name);
    const name = file.slice(folder.length + 1).replaceAll("\\", "/");
    if (entry.isFile() && !names.has(name) && !name.endsWith(".draft")) await rm(file, { force: true });
  }
}
