import { existsSync } from "node:fs";
import { dirname } from "node:path";
import { CLIENT_DIR, CONTENT_DIR } from "../sandbox/folders";
import { lockStateFile } from "../sandbox/servers/lockStateFile";
import { checkWritable, StartupError, withStateFile } from "../sandbox/servers/StartupError";
import { withoutLinks } from "../sandbox/servers/Store";
import { GENERATED } from "./content/sources";

/**
 * A first start takes its time. That what it makes can be kept is tried before, and no other one may keep its players in
 * the same file until the answer is called.
 */
export async function checkBeforeBuild(stateFile: string) {
  for (const folder of [CONTENT_DIR, CLIENT_DIR, GENERATED])
    try {
      if (!existsSync(folder)) checkWritable(folder);
    } catch (error) {
      throw new StartupError(
        `The game can't be built in ${folder}: ${(error as Error).message}. Mend that, or start it from a copy of your own.`,
      );
    }
  if (!existsSync(stateFile)) withStateFile(stateFile, () => checkWritable(dirname(stateFile)));
  return withStateFile(stateFile, () => lockStateFile(withoutLinks(stateFile)));
}
