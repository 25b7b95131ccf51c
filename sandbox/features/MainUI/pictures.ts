import type { Picture } from "../../art/Picture";
import { type LayerName, type MoodName, mapLayer } from "../../art/scenery/battleMap";
import { stars, wash } from "../../art/scenery/painting";
import { picture, scaled } from "../../art/svg";

const WIDTH = 720;
/** So much sky stands above the map, which is so much larger than in battle. */
const [SKY, SIZE] = [500, 1.6];
const HEIGHT = SKY + Math.floor(548 * SIZE);

/** A battle map as one sees it when there is no battle: near, and under a wide sky. */
function home(mood: MoodName, heaven: string, sky: string, lights = "") {
  // The renderer cuts pictures within a picture too early, so their frames are taken off.
  const layer = (name: LayerName, x: number) =>
    scaled(-x * SIZE, SKY, SIZE, mapLayer(mood, name).replace(/^<svg[^>]*>|<\/svg>$/g, ""));
  const air = wash(`M0 0H${WIDTH}V${SKY * 1.5}H0Z`, { 0: heaven, 60: sky, 68: sky, 100: `${sky}/0` });
  const view = [layer("far", 90), air, lights, layer("middle", 46), layer("near", 60)];
  return picture(WIDTH, HEIGHT, view.join(""));
}

const scene = (svg: () => string): Picture => ({ svg, width: WIDTH, height: HEIGHT, scale: 1.5 });

const cloud = wash(
  "M24 74H300C326 74 326 46 300 44H276C276 20 244 14 230 28C218 2 166 0 156 30C138 14 104 22 104 44H40C10 46 4 72 24 74Z",
  { 0: "#FFFDF4/75", 100: "#FFFDF4/15" },
);

export const pictures: Record<string, Picture> = {
  home_cloud: { svg: () => picture(328, 76, cloud), width: 328, height: 76, scale: 1 },
};

export const files: Record<string, Picture> = {
  "Bg/home_day.jpg": scene(() => home("morning", "#3F838C", "#5FA0A6")),
  "Bg/home_night.jpg": scene(() => home("night", "#0E1A2A", "#16283C", stars(WIDTH, SKY, 70))),
};
