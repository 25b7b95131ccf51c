import { once } from "node:events";
import { readdirSync, readFileSync, statSync } from "node:fs";
import { mkdir, readFile, writeFile } from "node:fs/promises";
import { dirname, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import { CONTENT_DIR } from "../../sandbox/buildFolders";
import { ArtMaker } from "./ArtMaker";
import { Cache } from "./cache";
import { drawRemainingFiles } from "./drawRemainingFiles";
import { FOR_PLAYERS, noteBuilt, noteUnfinished, OLD_VERSION_HINT, stampOfSources } from "./ensureContent";
import { addFonts } from "./fonts";
import { Mistake, MistakeCollector, Mistakes } from "./Mistake";
import { hasLists, Output, removeDrawnLater } from "./Output";
import { packParcels } from "./packParcels";
import { readPatches } from "./patches";
import { addPicture, addPictures, readPictures } from "./pictures";
import { Protocol } from "./protocol";
import { packScreens, readScreens, screenTypes } from "./screens";
import { readSkeletons } from "./skeletons";
import { filesBelow, findSources, GENERATED, SANDBOX, type SourceFile } from "./sources";
import { startThread } from "./startThread";
import { packTables, readTables, tableTypes } from "./tables";
import { checkPlaceholders, readTexts, textTypes } from "./texts";
import { isDiskFull, retryWhileDiskFull } from "./writeAtomically";

export interface ContentOptions {
  /** Folder for the files that clients download. */
  out?: string;
  sandbox?: string;
  /** Folder for the generated TypeScript declarations. */
  types?: string;
  /**
   * Called when the game can be played, before new pictures, skeletons, sounds and fonts are finished. If there are
   * none, it may never be called.
   */
  onPlayable?: () => void;
}

const changeTimesOfModules = () =>
  readdirSync(SANDBOX, { recursive: true, encoding: "utf8" })
    .filter((file) => file.endsWith(".ts"))
    .map((file) => `${file} ${statSync(join(SANDBOX, file)).mtimeMs}`)
    .join();
const changeTimesWhenLoaded = changeTimesOfModules();

/** Shown before the client knows the address of the content server. */
const LOADING_PICTURE = "loading/loading_bg.jpg";

/** Turns the sources in sandbox/ into the files that clients download. Returns the paths of changed files. */
export async function buildContent(options: ContentOptions = {}): Promise<string[]> {
  // Node never loads a module twice.
  return changeTimesOfModules() === changeTimesWhenLoaded ? build(options) : buildAfresh(options);
}

async function buildAfresh(options: ContentOptions) {
  const thread = startThread("./buildWorker.ts", options);
  try {
    const [reply] = await once(thread, "message");
    if (reply.changed) return reply.changed as string[];
    throw new Mistakes(
      reply.mistakes.map((mistake: ConstructorParameters<typeof Mistake>) => new Mistake(...mistake)),
    );
  } finally {
    await thread.terminate();
  }
}

async function build(options: ContentOptions) {
  const out = resolve(options.out ?? CONTENT_DIR);
  const types = options.types ?? GENERATED;
  const sandbox = options.sandbox ?? SANDBOX;
  const stamp = stampOfSources(sandbox);
  const sources = findSources(sandbox);
  const cache = new Cache(resolve(process.env.CACHE_DIR ?? "build/cache"));
  const artMaker = new ArtMaker(cache);
  const mistakes = new MistakeCollector();
  try {
    const texts = readTexts(sourcesNamed(sources, "texts.txt"), mistakes);
    const loginTexts = readTexts(sourcesNamed(sources, "texts.login.txt"), mistakes);
    const protocol = new Protocol(sources, mistakes);
    const tables = await readTables(sources, mistakes);
    const allTexts = new Map([...loginTexts, ...texts]);
    const drawings = await readPictures(sources, mistakes);
    const { pictures, files } = drawings;
    const skeletons = await readSkeletons(sources, mistakes);
    const art = artOf(sandbox, files, skeletons, artMaker);
    // Starts this early, while the screens are read, because the first drawing takes a second. If it fails,
    // `output.draw` below throws the error.
    if (options.onPlayable) art.draw(LOADING_PICTURE).catch(() => {});
    const code = clientCode();
    checkPlaceholders(code, allTexts, mistakes);
    const screens = readScreens(sources, drawings, allTexts, mistakes);
    const patches = readPatches(sandbox, mistakes);
    // With errors in the sources, the build only goes on if the game can be played with an older build.
    if (!options.onPlayable || !hasLists(out)) mistakes.check();

    const output = new Output();
    // The slowest jobs, such as making the fonts, come first.
    addFonts([...shownCode(code), ...writtenIn(sandbox)], output, artMaker);
    packScreens(screens, pictures, output, artMaker);
    if (mistakes.all) {
      console.error(`${mistakes.all.message}\n${OLD_VERSION_HINT}`);
      output.include(art);
      options.onPlayable?.();
      // The older build stays in use. It may have been interrupted while drawing, so all pictures are drawn under
      // temporary names. The next build without errors gives them their final names.
      await drawRemainingFiles(output, out);
      return [];
    }
    if (!options.onPlayable) await Promise.all([output.drawAll(), art.drawAll()]);
    output.include(art);
    packTables(tables, texts, output);
    output.addArchive("bin_config/sproto.bin", { "proto.txt": protocol.schema });
    for (const [bundle, entries] of patches) output.addArchive(`bin_config/${bundle}.bin`, entries);
    output.add("LoginConfig/LoginDesc.json", JSON.stringify(Object.fromEntries(loginTexts)));
    output.addArchive("Filter/filter.bin", { "filter.data": bannedWords(sources) });
    addFiles(sources, output);

    await writeChanged(join(types, "screens.d.ts"), screenTypes(screens));
    await writeChanged(join(types, "texts.d.ts"), textTypes(texts, loginTexts));
    await writeChanged(join(types, "tables.d.ts"), tableTypes(tables));
    await writeChanged(join(types, "protocol.d.ts"), protocol.declarations);
    // After an update, most pictures are still in the cache.
    if (options.onPlayable && hasLists(out))
      await artMaker.withoutDrawing(() =>
        Promise.allSettled(output.undrawn.map((path) => output.draw(path))),
      );
    const isPlayedEarly = output.undrawn.length > 0;
    if (isPlayedEarly) {
      // Before all others, because the build of the client copies it.
      await output.draw(LOADING_PICTURE);
      noteUnfinished(out);
      removeDrawnLater(out);
      output.write(out);
      options.onPlayable?.();
      await drawRemainingFiles(output, out);
    }
    packParcels(output);
    const write = () => output.write(out);
    const changed = isPlayedEarly ? await retryWhileDiskFull(write) : write();
    noteBuilt(out, stamp);
    cache.clean();
    return changed;
  } finally {
    await artMaker.close();
  }
}

/**
 * Skeletons, sounds, and the pictures that the client loads by path. The keys are sandbox folders. Later builds on the
 * same thread reuse these files: they only depend on modules, which can't change while the thread runs.
 */
const art = new Map<string, Output>();

function artOf(
  sandbox: string,
  files: Record<string, SvgPicture>,
  skeletons: Record<string, string>,
  artMaker: ArtMaker,
) {
  const known = art.get(sandbox);
  if (known?.undrawn.length === 0) return known;
  const output = new Output();
  art.set(sandbox, output);
  addPictures(files, artMaker, output);
  for (const [path, draw] of [...artMaker.skeletonFiles(skeletons), ...artMaker.soundFiles()])
    if (path.endsWith(".png")) addPicture(path, draw, artMaker, output);
    else output.addLater(path, async () => ({ plain: await draw() }));
  return output;
}

const clientCode = () =>
  filesBelow(join(SANDBOX, "../src"))
    .filter((file) => file.endsWith(".ts"))
    .map((file) => ({ file, content: readFileSync(file, "utf8") }));

const shownCode = (code: ReturnType<typeof clientCode>) =>
  code.filter(({ file }) => !file.endsWith(".test.ts")).map(({ content }) => content);

/** All source files with texts that players may see, except the client's code. */
const writtenIn = (sandbox: string) =>
  filesBelow(sandbox)
    .filter((file) => /\.(ts|txt|xml)$/.test(file) && !file.endsWith(".test.ts"))
    .map((file) => readFileSync(file, "utf8"));

const sourcesNamed = (sources: SourceFile[], path: string) =>
  sources.filter((source) => source.path === path);

const bannedWords = (sources: SourceFile[]) =>
  sourcesNamed(sources, "banned.txt")
    .flatMap(({ read }) => read().split(/\r?\n/))
    .filter((word) => word !== "")
    .join("\r\n");

function addFiles(sources: SourceFile[], output: Output) {
  for (const { path, file } of sources)
    if (path.startsWith("files/")) output.add(path.slice("files/".length), readFileSync(file));
}

/** So that file watchers aren't triggered for nothing. */
async function writeChanged(file: string, content: string) {
  if ((await readFile(file, "utf8").catch(() => "")) === content) return;
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, content);
}

export async function runBuild() {
  const start = performance.now();
  try {
    const onPlayable = process.argv.includes(FOR_PLAYERS) ? () => process.send?.("playable") : undefined;
    const changed = await buildContent({ onPlayable });
    console.log(`content: ${changed.length} files changed, ${Math.round(performance.now() - start)} ms`);
  } catch (error) {
    if (isDiskFull(error)) console.error("The disk is full: the game's content takes 500 MB.");
    else if (error instanceof Mistakes) console.error(error.message);
    else throw error;
    process.exitCode = 1;
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) await runBuild();
