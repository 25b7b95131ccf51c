import { resolve } from "node:path";
import { StartupError } from "../sandbox/servers/StartupError";
import { Mistakes } from "./content/Mistake";

/** An error that the person who ran a command can correct. Its message says how. */
export class CommandError extends Error {}

/** Ends the running command with an error. Only unexpected errors are printed with their stack trace. */
export function endCommand(error: unknown): never {
  const isExpected = [CommandError, StartupError, Mistakes].some((type) => error instanceof type);
  console.error(isExpected ? (error as Error).message : error);
  process.exit(1);
}

/**
 * Characters that the path of the project's folder may not contain, because the build tools take them for parts of a
 * URL.
 */
const UNUSABLE = /[#%?]/;

/**
 * Checks that the build tools can use the path of the project's folder. Call this first: otherwise commands fail later,
 * with unclear errors.
 */
export function checkProjectFolder(folder = resolve(import.meta.dirname, "..")) {
  const [character] = UNUSABLE.exec(folder) ?? [];
  if (character)
    throw new CommandError(
      `The game can't be built in ${folder}: rename the folder so that its path contains no "${character}".`,
    );
}
