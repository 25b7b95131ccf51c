/*
 * Derives a screen's feature from the path of its example or, without one, of its class.
 */
import { readFileSync } from "node:fs";
import { filesBelow } from "../content/sources";

let classFiles: Map<string, string> | undefined;

/** `file`: the one with the screen's example. */
export function featureOf({ screen, file }: { screen: string; file?: string }) {
  const path = (file ?? fileOf(screen) ?? "").replaceAll("\\", "/");
  // A path with Modules/Gallery/ in it gives "Gallery".
  return /Modules\/(\w+)/.exec(path)?.[1] ?? (path.includes("LoginPackage") ? "Login" : "Shared");
}

function fileOf(className: string) {
  // The sources are read once, at the first lookup that needs them.
  classFiles ??= new Map(filesBelow("src").flatMap(classesIn));
  return classFiles.get(className);
}

const classesIn = (file: string) =>
  [...readFileSync(file, "utf8").matchAll(/^export class (\w+)/gm)].map(([, name]) => [name, file] as const);
