/*
 * Builds the pictures for the valleys, their bosses and the fight's controls, and hands them out
 * in two tables: `files`, keyed by image path, and `pictures`, keyed by bare name. A valley's mood
 * and a boss's kind or mark become part of the path, so a new valley or boss gets its pictures
 * from the lists in `valleys`. Boss pictures start from one figure, which is then cropped to a
 * head, put to sleep or knocked out. Most drawings are passed as functions together with their
 * size.
 */
import { type Figure, figureBounds, figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { monster } from "../../art/figures/monsters";
import { sceneBoss } from "../../art/figures/sceneBosses";
import { clipped } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { inscription, popupScene } from "../../art/scenery/signboard";
import { portraitGround, portraitRing } from "../../art/skin/cellsAndBadges";
import { speechBubble } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, place, ring, scaled, verticalGradient } from "../../art/svg";
import { titlePictures } from "../Appearance/titleArt";
import { portraitOf, rowBackground } from "../Copy/dungeonArt";
import { asleep, knockedOut, SLEEPER, sleeper } from "./art/defeatedBossArt";
import { FIELD, field, valleyMap, vista, withExtraSky } from "./art/land";
import { fallenBossScene, victoriousBossScene, waySign } from "./art/outcomes";
import { robbersFlag, robbery } from "./art/robbery";
import { drumFace, warDrum } from "./art/warDrum";
import { keeperTitle } from "./killRewardBalance";
import { type Boss, bosses, COPY, isBeast, VALLEY_MAP, valleys } from "./valleys";

/**
 * Beasts have figures of their own, and any other kind is the chief variant of a monster. The
 * heads, sleepers and knocked-out pictures below start here, so a changed figure shows in each of
 * them.
 */
const figureOf = ({ kind }: Pick<Boss, "kind">): Figure =>
  isBeast(kind) ? sceneBoss(kind) : monster(kind, "chief");

/** For figures whose face isn't in the upper middle. */
const FACES: Partial<Record<Boss["kind"], [x: number, y: number, zoom: number]>> = {
  hillbear: [238, -202, 0.29],
  inkbear: [238, -202, 0.29],
  snowtusk: [222, -196, 0.27],
  lampram: [118, -344, 0.25],
  wolf: [64, -112, 0.56],
  snake: [22, -140, 0.6],
  crow: [58, -122, 0.48],
  spider: [62, -94, 0.5],
  toad: [30, -102, 0.46],
};

/**
 * `figure` can be replaced by the sleeping pose, while `boss` still selects the framing. Kinds
 * listed in `FACES` thus keep the same crop awake and asleep; for others it follows the bounds of
 * the pose.
 */
function headOf(boss: Boss, figure = figureOf(boss)) {
  const { left, top, width } = figureBounds(figure);
  // Figures stand on y = 0 and extend upwards into negative y. Without an entry, the face is taken
  // to be 58% of the way up: bounds with left -60, width 120 and top -200 give the point (0,
  // -116).
  const [x, y, zoom] = FACES[boss.kind] ?? [left + width / 2, top * 0.58, 0.52];
  // Of a beast only the head and neck: shapes that extend far beyond the picture are rendered incompletely.
  const parts = figure.parts.filter(({ slot }) => !isBeast(boss.kind) || !/leaf|tail|leg|body/.test(slot));
  // Moves the face point to the centre of the 88 by 88 picture. For the hillbear, 44 - 238 * 0.29
  // = -25.02 and 44 + 202 * 0.29 = 102.58.
  const head = scaled(44 - x * zoom, 44 - y * zoom, zoom, figureMarkup({ ...figure, parts }));
  // The ring comes last so that it lies over the ground and the head, which is cut off at radius
  // 35.
  return portraitGround() + clipped(disc(44, 44, 35, ""), head) + portraitRing();
}

/** At this scale the client shows the awake boss: 0.52 must be the scale of `spLoader` in `SceneBossMainView`. */
const sizeOf = (boss: Boss, { scale }: Figure) => (0.52 * scale * boss.size) / 100;

/**
 * Uses the awake boss's scale, so that the boss doesn't change size when it falls asleep. A `size`
 * of 100 with a figure scale of 1 gives 0.52.
 */
const sleeping = (boss: Boss) => {
  const figure = figureOf(boss);
  // The lampram is tested first, because the general test for beasts could otherwise claim it.
  const build = boss.kind === "lampram" ? "ram" : isBeast(boss.kind) ? "beast" : "monster";
  return sleeper(figure, sizeOf(boss, figure), build);
};

/**
 * The order of `bosses` matters: the first one is the portrait on the copy flag.
 */
const [chief] = bosses;
/** Background of the entrance screen, which shows a valley with one of its bosses. */
const HALL = { width: 720, height: 1300, foot: 470 };

function spoils() {
  const bear = sceneBoss("hillbear");
  const { left, top, width } = figureBounds(bear);
  // The tighter limit wins, so the bear fits into 390 by 178 undistorted. With width 500 and top
  // -400, the zoom is min(0.78, 0.445) = 0.445. Its feet are at 188, which leaves at least 10
  // above it.
  const zoom = Math.min(390 / width, 178 / -top);
  return [
    scaled(404 - (left + width / 2) * zoom, 188, zoom, figureMarkup(bear)),
    place(64, 56, icon("openChest", 124)),
    place(24, 132, icon("crystal", 48)),
    place(182, 146, icon("coins", 40)),
  ].join("");
}

/**
 * If two entries yield the same path, the later one wins. That makes no difference for bosses with
 * the same mark, since that picture depends on the mark alone, but a sleeper also depends on the
 * boss's `size`.
 */
export const files: Record<string, SvgPicture> = {
  "UI/SceneBoss/drum.png": warDrum,
  "UI/SceneBoss/fallenBoss.png": fallenBossScene,
  "UI/SceneBoss/victoriousBoss.png": victoriousBossScene,
  "UI/SceneBoss/robbery.png": robbery(),
  "UI/SceneBoss/spoils.png": framed(616, 200, () => [vista("dusk", 616, 200, 90)], spoils),
  ...Object.fromEntries(
    valleys.flatMap(({ mood }) => [
      [
        `Bg/valleyMap_${mood}.jpg`,
        pictureWithScale(VALLEY_MAP.width, VALLEY_MAP.height, () => valleyMap(mood), 1.25),
      ],
      [`Bg/valleyFight_${mood}.jpg`, withExtraSky(mood, FIELD, field)],
      [
        `Bg/valley_${mood}.jpg`,
        withExtraSky(mood, HALL, () => vista(mood, HALL.width, HALL.height, HALL.foot)),
      ],
      [
        `UI/SceneBoss/BossInfo/${mood}.png`,
        pictureWithScale(616, 400, () => vista(mood, 616, 400, 130), 1.5),
      ],
      [
        `UI/SceneBoss/BossCall/${mood}.png`,
        popupScene(620, () => [vista(mood, 606, 620, 330), inscription(303, 473, 400)]),
      ],
    ]),
  ),
  ...Object.fromEntries(
    bosses.flatMap((boss) => [
      [`UI/SceneBoss/bossHead/${boss.kind}.png`, sharpPicture(88, 88, () => headOf(boss))],
      [
        `UI/SceneBoss/asleep/${boss.kind}_head.png`,
        sharpPicture(88, 88, () => headOf(boss, asleep(figureOf(boss), isBeast(boss.kind) ? 1.6 : 1))),
      ],
      [
        `UI/SceneBoss/asleep/${boss.kind}.png`,
        pictureWithScale(SLEEPER.width, SLEEPER.height, () => sleeping(boss), 1.25),
      ],
      [
        `UI/SceneBoss/knockedOut/${boss.kind}.png`,
        pictureWithScale(
          SLEEPER.width,
          SLEEPER.height,
          () => knockedOut(figureOf(boss), isBeast(boss.kind)),
          1,
        ),
      ],
      [
        `UI/SceneBoss/BossFeature/${boss.mark}.png`,
        sharpPicture(
          64,
          64,
          () => ring(32, 32, 30, verticalGradient("#3F6470", "#15212B")) + place(12, 12, icon(boss.mark, 40)),
        ),
      ],
    ]),
  ),
  [`UI/Copy/copyListBg_${COPY}.png`]: rowBackground(() => scaled(0, -640, 0.945, field("dusk"))),
  [`UI/Copy/copyFlag_${COPY}.png`]: portraitOf(() => figureOf(chief)),
  ...titlePictures([keeperTitle]),
};

/** At the top of the screen, so that text over a valley's picture can be read. */
const skyShade = () =>
  gradientShape("M0 0H16V64H0Z", { 0: "#1B1830/80", 60: "#1B1830/40", 100: "#1B1830/0" });

/**
 * Strokes need room inside the picture: `headRing` reaches 41 + 2.5 = 43.5 of the 44 available,
 * and `footLight` reaches 13 + 2 = 15 of 16 vertically.
 */
export const pictures: Record<string, SvgPicture> = {
  skyShade: sharpPicture(16, 64, skyShade, [2, 0, 2, 0]),
  headRing: sharpPicture(88, 88, () => disc(44, 44, 41, 'fill="none" stroke="#FFE19A" stroke-width="5"')),
  /** Glows behind the portrait of a boss that is awake. */
  coinLight: sharpPicture(
    128,
    128,
    () => glow(64, 64, 64, 64, "#FFD873/100") + disc(64, 64, 45, 'fill="#FFE9A8"'),
  ),
  snore: sharpPicture(96, 96, () =>
    [
      [68, 66, 20],
      [38, 36, 26],
      [6, 4, 30],
    ]
      .map(([x, y, size]) => {
        // The top bar is 4 lower than `y`, which makes the letter wider than it is high: [68, 66,
        // 20] runs from (68, 70) to (88, 86).
        const z = `M${x} ${y + 4}H${x + size}L${x} ${y + size}H${x + size}`;
        // The wide dark stroke must come first; the cream one covers its middle and leaves an
        // outline of 2.5 on each side.
        return line(z, COLOR.ink, 10) + line(z, COLOR.cream, 5);
      })
      .join(""),
  ),
  foldArrow: sharpPicture(22, 26, () => line("M15 4L6 13L15 22", COLOR.cream, 5)),
  stickArrow: sharpPicture(44, 44, () => draw("shape bronze M22 4L40 34Q22 24 4 34Z")),
  lifeFill: sharpPicture(
    20,
    18,
    () => box(20, 18, 0, 8, `fill="${verticalGradient("#F27A50", "#C23324")}"`),
    [8, 0, 8, 0],
  ),
  footShadow: sharpPicture(
    48,
    12,
    () => `<ellipse cx="24" cy="6" rx="24" ry="6" fill="#2A1A1C" fill-opacity=".32"/>`,
  ),
  footLight: sharpPicture(
    92,
    32,
    () =>
      `<ellipse cx="46" cy="16" rx="42" ry="13" fill="#FFE19A" fill-opacity=".25" stroke="#FFE19A" stroke-width="4"/>`,
  ),
  drumFace,
  robbersFlag_own: robbersFlag("#2F8F7C"),
  robbersFlag_other: robbersFlag("#C9402E"),
  waySign: sharpPicture(128, 156, () => waySign),
  speechBubble: sharpPicture(96, 56, () => speechBubble(96, 56), [48, 24, 24, 24]),
};
