import { mkdir, readFile, writeFile } from "node:fs/promises";
import { dirname, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { Cache } from "./cache";
import { Gathered, Mistakes } from "./Mistake";
import { Output } from "./Output";
import { Painter } from "./Painter";
import { buildScreens, screenTypes } from "./screens";
import { findSources, GENERATED, SANDBOX } from "./sources";

export interface ContentOptions {
  /** Where the client's downloads go; the environment's CONTENT_DIR, or build/content. */
  out?: string;
  sandbox?: string;
  /** Where the types go that the client compiles against. */
  types?: string;
}

/** Turns the sources in sandbox/ into what the client downloads; gives the paths of what has changed. */
export async function buildContent(options: ContentOptions = {}): Promise<string[]> {
  const out = resolve(options.out ?? process.env.CONTENT_DIR ?? "build/content");
  const types = options.types ?? GENERATED;
  const sources = findSources(options.sandbox ?? SANDBOX);
  const output = new Output(out);
  const cache = new Cache(resolve("build/cache"));
  const painter = new Painter(cache);
  const mistakes = new Gathered();
  try {
    const texts = new Map<string, string>();
    const screens = await buildScreens(sources, texts, output, painter, cache, mistakes);
    mistakes.check();
    await writeChanged(join(types, "screens.d.ts"), screenTypes(screens));
    return await output.write();
  } finally {
    await painter.close();
  }
}

/** Leaves equal files alone, so that nothing that watches them wakes up. */
async function writeChanged(file: string, content: string) {
  if ((await readFile(file, "utf8").catch(() => "")) === content) return;
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, content);
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now();
  try {
    const changed = await buildContent();
    console.log(`content: ${changed.length} files changed, ${Math.round(performance.now() - start)} ms`);
  } catch (error) {
    if (!(error instanceof Mistakes)) throw error;
    console.error(error.message);
    process.exitCode = 1;
  }
}
