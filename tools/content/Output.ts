import { createHash } from "node:crypto";
import { existsSync, readFileSync, rmSync, statSync, utimesSync } from "node:fs";
import { extname, join, relative } from "node:path";
import { strFromU8, strToU8, unzipSync, type Zippable, zipSync } from "fflate";
import { DAY_MS } from "../../sandbox/servers/core/time";
import { filesBelow } from "./sources";
import { writeAtomically } from "./writeAtomically";

/** The client checks patch archives against the same digits. */
const digestOf = (bytes: Uint8Array) => createHash("md5").update(bytes).digest("hex").slice(0, 8);

/** The lists that clients ask for: those that read WebP pictures, and the others. */
const FILE_LISTS = ["server_res_list", "server_res_list_astc"];
const PLAIN_LISTS = ["server_res_list_cp", "server_res_list_app"];
const LIST_ENTRY = "server_res_list.txt";

/** What isn't drawn yet lies below this folder, by its path, until the next list gives it a name of its own. */
const LATER = "later";

/** How long a file outlives its last mention in a list, in milliseconds. */
const KEPT = DAY_MS;

const fileOf = (folder: string, list: string) => join(folder, "lists", `${list}.bin`);

/** Whether there is something to download, even if not all of it is drawn. */
export const hasLists = (folder: string) => PLAIN_LISTS.every((list) => existsSync(fileOf(folder, list)));

/** A file, and for pictures a smaller one for clients that can read it. */
export interface Drawn {
  plain: Uint8Array;
  webp?: Uint8Array;
}

/**
 * What clients download. Every file lies under a name made from its content, so that an unchanged one keeps its name
 * and stays in their caches; the file list leads from the path that the game knows to that name.
 */
export class Output {
  private readonly names = new Map<string, { plain: string; webp: string }>();
  private readonly contents = new Map<string, Uint8Array>();
  private readonly later = new Map<string, () => Promise<Drawn>>();
  /** Of the files that travel with others. */
  private readonly parcels = new Map<string, string>();

  /** The files of another output. */
  include({ names, contents, later }: Output) {
    for (const [path, draw] of later) this.later.set(path, draw);
    for (const [path, name] of names) this.names.set(path, name);
    for (const [name, bytes] of contents) this.contents.set(name, bytes);
  }

  /** With `webp`, the same picture for clients that can read it. */
  add(path: string, content: Uint8Array | string, webp?: Uint8Array) {
    const plain = this.keep(typeof content === "string" ? strToU8(content) : content, extname(path));
    this.names.set(path.toLowerCase(), { plain, webp: webp ? this.keep(webp, ".webp") : plain });
  }

  /** What takes its time is drawn when it is asked for, or with all the rest. */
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

  /** In a folder it lies at once, for clients with a list that was written before. */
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
   * Files that are wanted together can be had as one. The list names the parcel behind each of them; clients that don't
   * read that far fetch them one by one.
   */
  addParcel(path: string, members: readonly string[]) {
    const pack = (form: "plain" | "webp") => {
      const names = members.map((member) => this.names.get(member)![form]).sort();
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

  /** The files of a package, a skeleton or a picture, by their path without page and ending. */
  filesOf(path: string) {
    const files = [...this.names.keys()].filter((file) => file.startsWith(path.toLowerCase()));
    return files.filter((file) => /^(_\d+)?\.\w+$/.test(file.slice(path.length)));
  }

  private keep(bytes: Uint8Array, ending: string) {
    const digest = digestOf(bytes);
    const name = `1${digest.slice(0, 2)}/${digest}${ending}`;
    this.contents.set(name, bytes);
    return name;
  }

  /** Writes what is new and removes what nobody needs any more; gives the paths whose content has changed. */
  write(folder: string) {
    const assets = join(folder, "GameAssets");
    const missing = new Set([...this.contents.keys()].filter((name) => !existsSync(join(assets, name))));
    const listed = [...FILE_LISTS, ...PLAIN_LISTS].map((list) => fileOf(folder, list));
    const before = new Set(listed.flatMap(namesIn));
    for (const [name, bytes] of this.contents)
      if (missing.has(name)) writeAtomically(join(assets, name), bytes);
    this.writeLists(folder, FILE_LISTS, "webp");
    this.writeLists(folder, PLAIN_LISTS, "plain");
    removeOld(assets, this.contents, before);
    return [...this.names]
      .filter(([, { plain, webp }]) => missing.has(plain) || missing.has(webp))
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
 * The same entries always give the same bytes. They lie unpacked: like code and screens, an archive is packed on its way,
 * where that saves a quarter more, and unpacking takes nothing of the game's frames.
 */
function zipped(entries: Record<string, Uint8Array | string>) {
  const files: Zippable = {};
  for (const [name, content] of Object.entries(entries))
    files[name] = typeof content === "string" ? strToU8(content) : content;
  return zipSync(files, { mtime: new Date(1980, 0, 1), level: 0 });
}

function namesIn(list: string) {
  if (!existsSync(list)) return [];
  const lines = strFromU8(unzipSync(readFileSync(list))[LIST_ENTRY]!).split("\n");
  return lines.map((line) => line.split(",")[1]!);
}

/** What clients with an older list may still ask for stays for a while. */
function removeOld(folder: string, needed: ReadonlyMap<string, unknown>, neededBefore: ReadonlySet<string>) {
  const now = Date.now();
  for (const file of filesBelow(folder)) {
    const name = relative(folder, file).replaceAll("\\", "/");
    if (needed.has(name)) continue;
    const stats = statSync(file, { throwIfNoEntry: false });
    if (!stats) continue;
    // Its time begins now, however old it is.
    if (neededBefore.has(name)) utimesSync(file, now / 1000, now / 1000);
    else if (stats.mtimeMs < now - KEPT) rmSync(file, { force: true });
  }
}
