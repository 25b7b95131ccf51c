import { existsSync } from "node:fs";
import { dirname } from "node:path";
import { CLIENT_DIR, CONTENT_DIR } from "../sandbox/folders";
import { CannotStart, onFile, tryFolder } from "../sandbox/servers/CannotStart";
import { lock } from "../sandbox/servers/lock";
import { withoutLinks } from "../sandbox/servers/Store";
import { GENERATED } from "./content/sources";

/**
 * A first start takes its time. That what it makes can be kept is tried before, and no other one may keep its players in
 * the same file until the answer is called.
 */
export async function expectRoom(stateFile: string) {
  for (const folder of [CONTENT_DIR, CLIENT_DIR, GENERATED])
    try {
      if (!existsSync(folder)) tryFolder(folder);
    } catch (error) {
      throw new CannotStart(
        `The game can't be built in ${folder}: ${(error as Error).message}. Mend that, or start it from a copy of your own.`,
      );
    }
  if (!existsSync(stateFile)) onFile(stateFile, () => tryFolder(dirname(stateFile)));
  return onFile(stateFile, () => lock(withoutLinks(stateFile)));
}
