import { existsSync } from "node:fs";
import { dirname } from "node:path";
import { CLIENT_DIR, CONTENT_DIR } from "../sandbox/buildFolders";
import { lockStateFile } from "../sandbox/servers/lockStateFile";
import { checkWritable, StartupError, withStateFile } from "../sandbox/servers/StartupError";
import { GENERATED } from "./content/sources";

/**
 * Checks, before the long first build, that its results can be saved. Also locks the state file until the returned
 * function is called.
 */
export async function checkBeforeBuild(stateFile: string) {
  for (const folder of [CONTENT_DIR, CLIENT_DIR, GENERATED])
    try {
      if (!existsSync(folder)) checkWritable(folder);
    } catch (error) {
      throw new StartupError(
        `The game can't be built in ${folder}: ${(error as Error).message}. Fix that, or start the game from your own copy of the project.`,
      );
    }
  if (!existsSync(stateFile)) withStateFile(stateFile, () => checkWritable(dirname(stateFile)));
  return lockStateFile(stateFile);
}
