import { readFileSync, utimesSync } from "node:fs";
import { join } from "node:path";
import { strFromU8, unzipSync } from "fflate";
import { fileResponse, filesInMemory } from "./fileResponse";
import type { WebResponse } from "./requestAndResponse";

const FILE_LIST = "server_res_list.bin";

/**
 * The built game content, read as clients do. A later build changes it only after `reload`: the servers' rules fit only
 * the content with which they were started.
 */
export class Content {
  private lists = new Map<string, WebResponse>();

  constructor(readonly folder: string) {
    this.reload();
  }

  reload() {
    this.lists = filesInMemory(join(this.folder, "lists"));
  }

  /** Marks all files as used: builds delete those that they no longer need and nobody has used for a day. */
  keepFiles() {
    const now = new Date();
    const files = [...this.lists.keys()].flatMap((list) => this.fileList(list));
    for (const [, name] of files) {
      try {
        utimesSync(this.pathOf(name), now, now);
      } catch {
        // The file is missing or another user's, or the disk has become read-only.
      }
    }
  }

  answer(path: string) {
    return this.lists.get(path.replace(/^lists\//, "")) ?? fileResponse(this.folder, path);
  }

  get version() {
    return this.lists.get(FILE_LIST)?.tag ?? "0";
  }

  entries(path: RegExp) {
    return this.fileList()
      .filter(([key]) => path.test(key))
      .flatMap(([, name]) => Object.entries(unzipSync(readFileSync(this.pathOf(name)))));
  }

  get schema() {
    const [[, text] = []] = this.entries(/^bin_config\/sproto\.bin$/);
    if (!text) throw new Error(`${this.folder} doesn't contain the protocol: build the content first`);
    return strFromU8(text);
  }

  /**
   * For each file: the path that the game uses, the name on the disk, and the parcel (see `packParcels`) that
   * also contains it, if any.
   */
  fileList(list = FILE_LIST) {
    const archive = this.lists.get(list)?.body;
    if (!archive) return [];
    const text = strFromU8(unzipSync(archive)["server_res_list.txt"]);
    return text.split("\n").map((line) => line.split(","));
  }

  private pathOf(name: string) {
    return join(this.folder, "GameAssets", name);
  }
}
