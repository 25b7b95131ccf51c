import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { strFromU8, unzipSync } from "fflate";
import { digestOf, fileResponse } from "./fileResponse";
import type { WebResponse } from "./requestAndResponse";

const FILE_LIST = "lists/server_res_list.bin";

/** The built game content, read in the same way as clients do. */
export class Content {
  constructor(readonly folder: string) {}

  answer(path: string): WebResponse {
    return fileResponse(this.folder, path);
  }

  /** Version of the content: changes with every build that changed something. */
  get version() {
    const list = join(this.folder, FILE_LIST);
    return existsSync(list) ? digestOf(readFileSync(list)) : "0";
  }

  /** Unpacks the content archives whose path matches `path`, and returns all their files as pairs of name and bytes. */
  entries(path: RegExp) {
    return this.fileList()
      .filter(([key]) => path.test(key))
      .flatMap(([, name]) => Object.entries(unzipSync(readFileSync(join(this.folder, "GameAssets", name)))));
  }

  get schema() {
    const [[, text] = []] = this.entries(/^bin_config\/sproto\.bin$/);
    if (!text) throw new Error(`${this.folder} doesn't contain the protocol: build the content first`);
    return strFromU8(text);
  }

  /**
   * Returns the list of the built content's files. Each entry has the path that the game uses, the name on the
   * disk, and for some files the archive that also contains them.
   */
  fileList() {
    const list = join(this.folder, FILE_LIST);
    if (!existsSync(list)) return [];
    const text = strFromU8(unzipSync(readFileSync(list))["server_res_list.txt"]);
    return text.split("\n").map((line) => line.split(","));
  }
}
