import { existsSync, readdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";

const FEATURES = fileURLToPath(new URL("./features", import.meta.url));

/** What the features add to a table that many of them share: the lists in their files `rows/<table>.ts`. */
export async function rowsOf<R>(table: string): Promise<R[]> {
  const files = readdirSync(FEATURES)
    .sort()
    .map((feature) => join(FEATURES, feature, "rows", `${table}.ts`))
    .filter(existsSync);
  const modules: { default: R[] }[] = await Promise.all(files.map((file) => import(/* @vite-ignore */ file)));
  return modules.flatMap((module) => module.default);
}
