import { createHash } from "node:crypto";
import { existsSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { extname, join, relative } from "node:path";
import { strFromU8, strToU8, unzipSync, type Zippable, zipSync } from "fflate";
import { DAY_MS } from "../../sandbox/servers/core/time";
import { filesBelow } from "./sources";
import { writeAtomically } from "./writeAtomically";

/** Part of a content file's name. The client checks downloads against it. */
const digestOf = (bytes: Uint8Array) => createHash("md5").update(bytes).digest("hex").slice(0, 8);

/** For browsers that can read WebP pictures. The plain lists are for other browsers and for apps. */
const FILE_LISTS = ["server_res_list", "server_res_list_astc"];
const PLAIN_LISTS = ["server_res_list_cp", "server_res_list_app"];
const LIST_ENTRY = "server_res_list.txt";

/**
 * Folder for files that are drawn later. Until then the file lists contain their paths in this folder; the next lists
 * contain their final, hashed names.
 */
const LATER = "later";

/** After no file list names a file any more. */
const KEPT_MS = DAY_MS;

const fileOf = (folder: string, list: string) => join(folder, "lists", `${list}.bin`);

/** Clients can then download the content, even if some pictures aren't drawn yet. */
export const hasLists = (folder: string) => PLAIN_LISTS.every((list) => existsSync(fileOf(folder, list)));

/** From an earlier build: the same pictures may look different now. */
export const removeDrawnLater = (folder: string) =>
  rmSync(join(folder, "GameAssets", LATER), { recursive: true, force: true });

export interface Drawn {
  plain: Uint8Array;
  /** Only if it is smaller than `plain`. */
  webp?: Uint8Array;
}

/**
 * Files that clients download. Each is named after a hash of its content, so that unchanged files keep their name and
 * stay in the clients' caches. The file list maps the path that the game uses to that name.
 */
export class Output {
  private readonly names = new Map<string, { plain: string; webp: string }>();
  private readonly contents = new Map<string, Uint8Array>();
  private readonly later = new Map<string, () => Promise<Drawn>>();
  /** By the paths of the files in them. */
  private readonly parcels = new Map<string, string>();

  include({ names, contents, later }: Output) {
    for (const [path, draw] of later) this.later.set(path, draw);
    for (const [path, name] of names) this.names.set(path, name);
    for (const [name, bytes] of contents) this.store(name, bytes);
  }

  add(path: string, content: Uint8Array | string, webp?: Uint8Array) {
    // The file replaces a picture at this path that isn't drawn yet.
    this.later.delete(path.toLowerCase());
    const plain = this.keep(typeof content === "string" ? strToU8(content) : content, extname(path));
    this.names.set(path.toLowerCase(), { plain, webp: webp ? this.keep(webp, ".webp") : plain });
  }

  /**
   * For files that take long to draw. They are drawn when a client requests them, or together with all other undrawn
   * files.
   */
  addLater(path: string, draw: () => Promise<Drawn>) {
    const known = path.toLowerCase();
    this.later.set(known, draw);
    this.names.set(known, { plain: `${LATER}/plain/${known}`, webp: `${LATER}/webp/${known}` });
  }

  get undrawn() {
    return [...this.later.keys()];
  }

  drawAll() {
    return Promise.all(this.undrawn.map((path) => this.draw(path)));
  }

  /**
   * With `folder`, the file is also written there at once, under the temporary path that the current file list
   * contains.
   */
  async draw(path: string, folder?: string) {
    const drawn = await this.later.get(path)?.();
    if (!drawn) return;
    const { plain, webp } = drawn;
    if (folder)
      for (const [form, bytes] of Object.entries({ plain, webp: webp ?? plain }))
        writeAtomically(join(folder, "GameAssets", LATER, form, path), bytes);
    this.later.delete(path);
    this.add(path, plain, webp);
  }

  addArchive(path: string, entries: Record<string, Uint8Array | string>) {
    this.add(path, zipped(entries));
  }

  /**
   * Adds an archive of files that are needed together, in the order in which they are needed. The file list names the
   * archive beside each of these files. Older clients ignore that and download the files one by one.
   */
  addParcel(path: string, members: readonly string[]) {
    const pack = (form: "plain" | "webp") => {
      const names = members.map((member) => this.names.get(member)![form]);
      return this.keep(
        zipped(Object.fromEntries(names.map((name) => [name, this.contents.get(name)!]))),
        ".bin",
      );
    };
    this.names.set(path, { plain: pack("plain"), webp: pack("webp") });
    for (const member of members) this.parcels.set(member, path);
  }

  get paths() {
    return [...this.names.keys()];
  }

  read(path: string) {
    return this.contents.get(this.names.get(path.toLowerCase())?.plain ?? "");
  }

  /** Of a UI package, skeleton, picture or sound. `path` has no page number and no extension. */
  filesOf(path: string) {
    const files = [...this.names.keys()].filter((file) => file.startsWith(path.toLowerCase()));
    return files.filter((file) => /^(_\d+)?\.\w+$/.test(file.slice(path.length)));
  }

  private keep(bytes: Uint8Array, extension: string) {
    const digest = digestOf(bytes);
    const name = `1${digest.slice(0, 2)}/${digest}${extension}`;
    this.store(name, bytes);
    return name;
  }

  private store(name: string, bytes: Uint8Array) {
    const other = this.contents.get(name);
    if (other && Buffer.compare(other, bytes) !== 0)
      console.error(`Two files have the same hash, and clients get only one of them. Change one: ${name}`);
    this.contents.set(name, bytes);
  }

  /** Also removes outdated files. Returns the paths of the files whose content has changed. */
  write(folder: string) {
    const assets = join(folder, "GameAssets");
    const listed = [...FILE_LISTS, ...PLAIN_LISTS].map((list) => fileOf(folder, list));
    const before = listed.flatMap(entriesIn);
    for (const [name, bytes] of this.contents)
      if (!existsSync(join(assets, name))) writeAtomically(join(assets, name), bytes);
    this.writeLists(folder, FILE_LISTS, "webp");
    this.writeLists(folder, PLAIN_LISTS, "plain");
    removeOld(assets, this.contents, new Set(before.map(([, name]) => name!)));
    const known = new Set(before.map(String));
    return [...this.names]
      .filter(([path, { plain, webp }]) => [plain, webp].some((name) => !known.has(`${path},${name}`)))
      .map(([path]) => path);
  }

  private writeLists(folder: string, lists: string[], form: "plain" | "webp") {
    const lines = [...this.names].map(([path, names]) =>
      [path, names[form], this.parcels.get(path) ?? []].flat().join(","),
    );
    const archive = zipped({ [LIST_ENTRY]: lines.sort().join("\n") });
    for (const list of lists) writeAtomically(fileOf(folder, list), archive);
  }
}

/**
 * Always the same for the same entries. Not compressed: with the server's compression the download is smaller than a
 * compressed archive, and the client needs no time to unpack it.
 */
function zipped(entries: Record<string, Uint8Array | string>) {
  const files: Zippable = {};
  for (const [name, content] of Object.entries(entries))
    files[name] = typeof content === "string" ? strToU8(content) : content;
  return zipSync(files, { mtime: new Date(1980, 0, 1), level: 0 });
}

/** Each file's path and name. */
function entriesIn(list: string) {
  if (!existsSync(list)) return [];
  const lines = strFromU8(unzipSync(readFileSync(list))[LIST_ENTRY]!).split("\n");
  return lines.map((line) => line.split(",").slice(0, 2));
}

function removeOld(folder: string, needed: ReadonlyMap<string, unknown>, neededBefore: ReadonlySet<string>) {
  const now = Date.now();
  for (const file of filesBelow(folder)) {
    const name = relative(folder, file).replaceAll("\\", "/");
    if (needed.has(name)) continue;
    const stats = statSync(file, { throwIfNoEntry: false });
    if (!stats) continue;
    // This file was dropped from the file list only now. Clients may still use the previous list.
    if (neededBefore.has(name)) utimesSync(file, now / 1000, now / 1000);
    else if (stats.mtimeMs < now - KEPT_MS) rmSync(file, { force: true });
  }
}
