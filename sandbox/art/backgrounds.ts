import type { SvgPicture } from "./SvgPicture";
import {
  FOREGROUND,
  type LayerName,
  MOOD_NAMES,
  type Mood,
  mapLayer,
  mapSky,
  paintHighSky,
  paintLayer,
  paintSky,
  SKY_HEIGHT,
} from "./scenery/battleMap";
import { DUNGEON_LANDSCAPES, type DungeonLandscape } from "./scenery/dungeonLandscapes";
import { emblem, loadingScene, loginScene, logo, stageScene, wallScene } from "./scenery/screenBackgrounds";
import { place, svgDocument } from "./svg";

const scene = (width: number, height: number, svg: () => string, scale = 1.5): SvgPicture => ({
  svg,
  width,
  height,
  scale,
});

const stage = (width: number, height: number) => scene(width, height, () => stageScene(width, height));

/** On shorter screens, `login` is cut off at the top, and `loading` at the top and bottom. */
export const scenes = {
  login: scene(720, 1600, loginScene, 1.4),
  loading: scene(720, 1600, loadingScene),
  wall: scene(720, 1600, wallScene, 1),
  stage: stage(616, 446),
  stageLow: stage(616, 300),
  stageSmall: stage(548, 280),
  emblem: scene(360, 368, () => svgDocument(360, 368, emblem()), 2),
  logo: scene(500, 392, () => svgDocument(500, 392, logo())),
};

/** Distant ones need fewer pixels. */
const LAYERS: [layer: Exclude<LayerName, "ground">, scale: number][] = [
  ["near", 1.5],
  ["middle", 1.25],
  ["far", 1],
];

/** Below and above the map, where the screen has space. */
const groundAndSky = (map: number, ground: () => string, sky: () => string) => ({
  [`Map/${map}_ground.png`]: scene(1440, FOREGROUND, ground, 1),
  [`Map/${map}_sky.png`]: scene(720, SKY_HEIGHT, sky, 1),
});

/** Each mood (colours, plants and buildings) is used twice, the second time with other mountains. */
export const MAP_COUNT = MOOD_NAMES.length * 2;

/** By the path under which the client loads them. */
export const battleMaps: Record<string, SvgPicture> = Object.fromEntries(
  Array.from({ length: MAP_COUNT }, (_, map) => {
    const mood = MOOD_NAMES[map % MOOD_NAMES.length];
    const variation = Math.floor(map / MOOD_NAMES.length);
    const layers = LAYERS.map(([layer, scale], i) => [
      `Map/${map + 1}_${i + 1}.png`,
      scene(1440, 548, () => mapLayer(mood, layer, variation), scale),
    ]);
    const more = groundAndSky(
      map + 1,
      () => mapLayer(mood, "ground", variation),
      () => mapSky(mood),
    );
    return [...layers, ...Object.entries(more)];
  }).flat(),
);

/** For the column `map` of `t_fight`. */
export const mapOf = (name: DungeonLandscape) =>
  MAP_COUNT + 1 + Object.keys(DUNGEON_LANDSCAPES).indexOf(name);

const layerOf = (name: DungeonLandscape, layer: LayerName, changes: Partial<Mood> = {}) =>
  paintLayer({ ...DUNGEON_LANDSCAPES[name], ...changes }, layer, 100 * mapOf(name));

/** Added to the pictures of a feature whose fights show this landscape. */
export const mapFiles = (name: DungeonLandscape): Record<string, SvgPicture> => ({
  ...Object.fromEntries(
    LAYERS.map(([layer, scale], i) => [
      `Map/${mapOf(name)}_${i + 1}.png`,
      scene(1440, 548, () => svgDocument(1440, 548, layerOf(name, layer)), scale),
    ]),
  ),
  ...groundAndSky(
    mapOf(name),
    () => svgDocument(1440, FOREGROUND, layerOf(name, "ground")),
    () => svgDocument(720, SKY_HEIGHT, paintHighSky(DUNGEON_LANDSCAPES[name], mapOf(name))),
  ),
});

/** As SVG markup, 1440 x 548. The sky above y = 0 is only 720 wide. `changes`: for calmer grounds behind texts. */
export const panorama = (name: DungeonLandscape, changes: Partial<Mood> = {}) =>
  place(0, -479, paintSky(DUNGEON_LANDSCAPES[name])) +
  LAYERS.toReversed()
    .map(([layer]) => layerOf(name, layer, changes))
    .join("");
