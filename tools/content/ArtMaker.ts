import { readFileSync } from "node:fs";
import { basename, join } from "node:path";
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import { sounds } from "../../sandbox/art/sounds";
import { type Cache, hashOf } from "./cache";
import { SANDBOX, withImports } from "./sources";
import { ThreadPool } from "./ThreadPool";

/** On an atlas page. */
export interface Piece {
  png: Uint8Array;
  x: number;
  y: number;
}

export type Job =
  | { svg: string; scale: number }
  | { pieces: Piece[]; width: number; height: number }
  | { png: Uint8Array; as: "webp" | "jpeg"; quality: number }
  | { skeleton: string; file: string }
  | { sound: string }
  | { font: string; characters: string };

type Files = Record<string, Uint8Array>;

/** Up to 100. With lower values, the outlines of small things become blurred. */
const QUALITY = { usual: 82, fine: 90 };
export type CompressionQuality = keyof typeof QUALITY;

/** Makes pictures, skeletons, sounds and fonts on several threads. Earlier results come from the cache. */
export class ArtMaker {
  private readonly threads = new ThreadPool<Job, Files>("./artWorker.ts");
  private readonly startedJobs = new Map<string, Promise<Uint8Array[]>>();
  private mayDraw = true;

  constructor(private readonly cache: Cache) {}

  /** Meanwhile no job starts: it fails if its result isn't in the cache. */
  async withoutDrawing(work: () => Promise<unknown>) {
    this.mayDraw = false;
    await work();
    this.mayDraw = true;
    this.startedJobs.clear();
  }

  async paint(picture: SvgPicture) {
    const [svg, scale] = [picture.svg(), picture.scale];
    const [png] = await this.runCached({ svg, scale }, keyOf(picture, svg), ["png"]);
    return png;
  }

  async compose(pieces: Piece[], width: number, height: number) {
    const key = hashOf(`${width} ${height}`, ...pieces.flatMap(({ png, x, y }) => [png, `${x} ${y}`]));
    const [png] = await this.runCached({ pieces, width, height }, key, ["png"]);
    return png;
  }

  async compress(png: Uint8Array, as: "webp" | "jpeg", compression: CompressionQuality) {
    const quality = QUALITY[compression];
    const [file] = await this.runCached({ png, as, quality }, hashOf(png, `${quality} bare`), [as]);
    return file;
  }

  /** Functions that draw the files, by path. `skeletons` says which module creates each skeleton. */
  skeletonFiles(skeletons: Record<string, string>) {
    const codes = new Map([...new Set(Object.values(skeletons))].map((file) => [file, codeHashOf(file)]));
    const extensions = ["skel", "atlas", "png"];
    return Object.entries(skeletons).flatMap(([skeleton, file]) => {
      const draw = () => this.runCached({ skeleton, file }, hashOf(skeleton, codes.get(file)!), extensions);
      return extensions.map(
        (extension, i) => [`${skeleton}.${extension}`, async () => (await draw())[i]] as const,
      );
    });
  }

  soundFiles() {
    const code = codeHashOf(join(SANDBOX, "art/sounds.ts"));
    const play = async (sound: string) =>
      (await this.runCached({ sound }, hashOf(sound, code), ["sound"]))[0];
    return Object.keys(sounds).map((sound) => [sound, () => play(sound)] as const);
  }

  async subsetFont(font: string, characters: string) {
    const [file] = await this.runCached({ font, characters }, hashOf(basename(font), characters), ["woff2"]);
    return file;
  }

  /**
   * Equal jobs run only once: later calls get the first one's result, even if it is an error. After `withoutDrawing`,
   * failed ones can start again.
   */
  private runCached(job: Job, key: string, extensions: string[]) {
    const wanted = `${key}.${extensions}`;
    const files = this.startedJobs.get(wanted) ?? this.draw(job, key, extensions);
    this.startedJobs.set(wanted, files);
    return files;
  }

  private async draw(job: Job, key: string, extensions: string[]) {
    const kept = extensions.map((extension) => this.cache.get(`${key}.${extension}`));
    if (kept.every((file) => file !== undefined)) return kept;
    if (!this.mayDraw) throw new Error("it isn't drawn yet");
    const files = await this.threads.run(job);
    for (const extension of extensions) this.cache.set(`${key}.${extension}`, files[extension]);
    return extensions.map((extension) => files[extension]);
  }

  close() {
    return this.threads.close();
  }
}

export const keyOf = ({ svg, scale }: SvgPicture, markup = svg()) => hashOf(markup, String(scale));

/** If it changes, all skeletons and sounds that the module creates are made again. */
const codeHashOf = (module: string) => hashOf(...withImports([module]).map((file) => readFileSync(file)));
