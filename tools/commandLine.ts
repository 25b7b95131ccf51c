import { resolve } from "node:path";
import { StartupError } from "../sandbox/servers/StartupError";
import { Mistakes } from "./content/Mistake";

/** A mistake that the person who ran a command can correct. Its message says how. */
export class CommandError extends Error {}

/** Ends a command. Only unexpected errors are printed with their stack trace. */
export function endCommand(error: unknown): never {
  const isExpected = [CommandError, StartupError, Mistakes].some((type) => error instanceof type);
  console.error(isExpected ? (error as Error).message : error);
  process.exit(1);
}

/** The build tools take these characters in a path for parts of an address. */
const UNUSABLE = /[#%?]/;

/** Checks the path of the project's folder. Call this first: otherwise commands fail later, with unclear errors. */
export function checkProjectFolder(folder = resolve(import.meta.dirname, "..")) {
  const [character] = UNUSABLE.exec(folder) ?? [];
  if (character)
    throw new CommandError(
      `The game can't be built in ${folder}: rename the folder so that its path contains no "${character}".`,
    );
}
