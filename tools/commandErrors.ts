import { resolve } from "node:path";
import { StartupError } from "../sandbox/servers/StartupError";
import { Mistakes } from "./content/Mistake";

/** An error that the person who ran a command can correct. Its message says how, so it is all that is printed. */
export class CommandError extends Error {
  override stack = this.message;
}

export function endCommand(error: unknown): never {
  const isExpected = [CommandError, StartupError, Mistakes].some((type) => error instanceof type);
  console.error(isExpected ? (error as Error).message : error);
  process.exit(1);
}

/** The build tools take these characters in a path for parts of a URL. */
const UNUSABLE = ["#", "%", "?"];

/** Call this first: in a folder with an unusable path, commands fail later with unclear errors. */
export function checkProjectFolder(folder = resolve(import.meta.dirname, "..")) {
  const found = UNUSABLE.filter((character) => folder.includes(character));
  if (found.length > 0)
    throw new CommandError(
      `The game can't be built in ${folder}: rename the folder so that its path contains no ${found.map((character) => `"${character}"`).join(" and no ")}.`,
    );
}
