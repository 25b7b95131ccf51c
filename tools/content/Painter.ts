import { readFileSync } from "node:fs";
import { basename, join } from "node:path";
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import { sounds } from "../../sandbox/art/sounds";
import { type Cache, hashOf } from "./cache";
import { SANDBOX, withImports } from "./sources";
import { ThreadPool } from "./ThreadPool";

/** A PNG file and its place on a page. */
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

/** Of 100; below this the outlines of small things get soft. */
const QUALITY = { usual: 82, fine: 90 };
export type CompressionQuality = keyof typeof QUALITY;

/** Draws pictures and skeletons on several threads; what was drawn before comes from the cache. */
export class Painter {
  private readonly threads = new ThreadPool<Job, Files>("./artWorker.ts");
  private readonly drawing = new Map<string, Promise<Uint8Array[]>>();

  constructor(private readonly cache: Cache) {}

  /** A PNG file. */
  async paint(picture: SvgPicture) {
    const [svg, scale] = [picture.svg(), picture.scale];
    const [png] = await this.ask({ svg, scale }, keyOf(picture, svg), ["png"]);
    return png;
  }

  /** A PNG file of several. */
  async compose(pieces: Piece[], width: number, height: number) {
    const key = hashOf(`${width} ${height}`, ...pieces.flatMap(({ png, x, y }) => [png, `${x} ${y}`]));
    const [png] = await this.ask({ pieces, width, height }, key, ["png"]);
    return png;
  }

  /** A picture in a smaller form. */
  async compress(png: Uint8Array, as: "webp" | "jpeg", care: CompressionQuality) {
    const quality = QUALITY[care];
    const [file] = await this.ask({ png, as, quality }, hashOf(png, `${quality} bare`), [as]);
    return file;
  }

  /** The files of all skeletons by path, each drawn by the module that it names. */
  skeletonFiles(skeletons: Record<string, string>) {
    const codes = new Map([...new Set(Object.values(skeletons))].map((file) => [file, codeOf(file)]));
    const endings = ["skel", "atlas", "png"];
    return Object.entries(skeletons).flatMap(([skeleton, file]) => {
      const draw = () => this.ask({ skeleton, file }, hashOf(skeleton, codes.get(file)!), endings);
      return endings.map((ending, i) => [`${skeleton}.${ending}`, async () => (await draw())[i]] as const);
    });
  }

  /** All sounds by path. */
  soundFiles() {
    const code = codeOf(join(SANDBOX, "art/sounds.ts"));
    const play = async (sound: string) => (await this.ask({ sound }, hashOf(sound, code), ["sound"]))[0];
    return Object.keys(sounds).map((sound) => [sound, () => play(sound)] as const);
  }

  /** A WOFF2 file of so much of a font. */
  async cutFont(font: string, characters: string) {
    const [file] = await this.ask({ font, characters }, hashOf(basename(font), characters), ["woff2"]);
    return file;
  }

  /** Equal pictures under several names are drawn once. */
  private ask(job: Job, key: string, endings: string[]) {
    const wanted = `${key}.${endings}`;
    const running = this.drawing.get(wanted) ?? this.draw(job, key, endings);
    this.drawing.set(wanted, running);
    return running;
  }

  private async draw(job: Job, key: string, endings: string[]) {
    const kept = endings.map((ending) => this.cache.get(`${key}.${ending}`));
    if (kept.every((file) => file !== undefined)) return kept;
    const files = await this.threads.run(job);
    for (const ending of endings) this.cache.set(`${key}.${ending}`, files[ending]);
    return endings.map((ending) => files[ending]);
  }

  close() {
    return this.threads.close();
  }
}

/** Pictures with the same one look the same. */
export const keyOf = ({ svg, scale }: SvgPicture, markup = svg()) => hashOf(markup, String(scale));

/** What skeletons and sounds are made of can't be told from outside, so a change of a module's code means all of its. */
const codeOf = (module: string) => hashOf(...withImports([module]).map((file) => readFileSync(file)));
