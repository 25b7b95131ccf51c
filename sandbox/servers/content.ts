import { createHash } from "node:crypto";
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { strFromU8, unzipSync } from "fflate";

const FILE_LIST = "lists/server_res_list.bin";

/** What the content build has made, read the way clients do. */
export class Content {
  constructor(readonly folder: string) {}

  /** Changes with every build that changed something. */
  get version() {
    const list = join(this.folder, FILE_LIST);
    return existsSync(list) ? createHash("md5").update(readFileSync(list)).digest("hex").slice(0, 8) : "0";
  }

  /** An entry of an archive, by the archive's logical path. */
  text(path: string, entry: string) {
    const list = unzipSync(readFileSync(join(this.folder, FILE_LIST)))["server_res_list.txt"];
    const line = strFromU8(list)
      .split("\n")
      .find((one) => one.startsWith(`${path},`));
    if (!line) throw new Error(`${path} is not in the content; build it first`);
    return strFromU8(unzipSync(readFileSync(join(this.folder, "GameAssets", line.split(",")[1])))[entry]);
  }
}
