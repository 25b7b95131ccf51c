/*
 * Draws the battle's pictures as SVG: health bars, duel stage, prize panel, loot and monster
 * faces. Constant pieces are strings built once on loading, while those that depend on a width or
 * need calculation are functions handed to the picture helpers. Two maps come out: `pictures`, by
 * name, and `files`, by image path. `files` covers just the monsters in `sealed`, which is worked
 * out from the fight table and the first dungeon's bosses.
 */
import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { figureBounds, figureMarkup } from "../../art/figures/figure";
import { monster } from "../../art/figures/monsters";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { onlookers } from "../../art/scenery/arena";
import { flat, solid, stoneLamp } from "../../art/scenery/buildingParts";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { seededRandom } from "../../art/seededRandom";
import { box, COLOR, disc, flipped, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { FIRST_DUNGEON_BOSSES, monsters } from "./monsters";
import t_fight, { monstersIn } from "./tables/t_fight";

/**
 * The keys become part of the picture names, such as `hpFill_own`, so renaming one renames its
 * picture.
 */
const FILLS = { own: "#4FC9A4", other: "#5AA7E8", enemy: "#E8553A", trail: "#FFE9B8", shield: "#CDEBFF" };

/**
 * The margins of 3 equal the corner radius; change them together.
 */
const fill = (color: string) =>
  sharpPicture(
    12,
    8,
    box(12, 8, 0, 3, `fill="${verticalGradient(mix(color, "#FFFFFF", 0.35), color)}"`),
    [3, 3, 3, 3],
  );

/** Pieces of a beaten monster. The paper charm had brought it to life. */
const charm = `<path d="M6 3H22L21 37L17 33L13 38L10 33L6 37Z" ${paint(verticalGradient("#FFE9A0", "#F0C050"))}/>
  ${line("M10 9H18M14 7V16M10 15Q14 21 18 15M11 22H17M14 22V29", COLOR.cinnabar, 2)}`;
const splinter = `<path d="M3 9L11 2L19 6L18 15L8 18Z" ${paint(verticalGradient("#CFC4B0", "#857A68"))}/>`;

const coin = `${disc(22, 22, 19, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 3))}
  ${disc(22, 22, 13.5, paint("none", "#84501F", 1.5))}<path d="M17 17H27V27H17Z" ${paint("#84501F", COLOR.ink, 2)}/>`;

/** Below the battlefield; holds the skill buttons. */
const beam = `<path d="M0 0H16V72H0Z" fill="${verticalGradient(COLOR.lacquer, "#33181A")}"/>
  <path d="M0 1H16V9H0Z" fill="${verticalGradient(COLOR.bronzeLight, "#84501F")}"/>${line("M0 1H16M0 10H16M0 71H16", COLOR.ink, 2)}`;

/** At a duel, below the stage. */
const CROWD = [
  { color: "#7A4038", y: 74, size: 0.62, count: 16, gap: 60 },
  { color: "#54292C", y: 140, size: 0.84, count: 11, gap: 86 },
  { color: "#2E171E", y: 214, size: 1.12, count: 9, gap: 106 },
];

/** Seen from behind, with the stage's light on their hair and shoulders. */
function crowd() {
  // The same rows again, 4 units higher and in a light colour. The dark copy covers all but a thin
  // rim at the top, which looks like light from the stage.
  const lit = onlookers(CROWD.map((row) => ({ ...row, color: "#E8985A", y: row.y - 4 })));
  // Each light row comes directly before its own dark row. If all the light rows came first, the
  // dark rows at the back would cover the rims of those in front.
  const people = onlookers(CROWD).map((row, i) => lit[i] + row);
  // The rows are count × gap wide, 960, 946 and 954, so after the shift by 120 they still overhang
  // the picture's 720 on both sides.
  return gradientShape("M0 0H720V150H0Z", { 0: "#FFB45A/55", 100: "#FFB45A/0" }) + place(-120, 0, ...people);
}

/**
 * For the health bars of a boss with several stages, used in turn. Gold isn't one of them, because it is the colour of
 * the remaining time.
 */
const STAGE_COLORS = ["#E8553A", "#E0609A", "#56B04F", "#3A96E0", "#9A5BD8"];

/**
 * Fully rounded ends: the side margins of 11 are half the height of 22.
 */
const stageFill = (color: string) =>
  sharpPicture(
    32,
    22,
    box(32, 22, 0, 10, `fill="${verticalGradient(mix(color, "#FFFFFF", 0.4), color)}"`),
    [11, 0, 11, 0],
  );

/** A name plate in a duel. */
const board = (light: string, dark: string) =>
  `<path d="M-20 2H328L290 80H-20Z" ${paint(verticalGradient(light, dark), COLOR.ink, 4)}/>
  <path d="M-20 12H310L300 34H-20Z" fill="#FFFFFF" fill-opacity=".14"/>${line("M-20 9H314L282 73H-20", COLOR.bronzeLight, 2.5)}`;

const clock = `${disc(46, 46, 44, paint("#33181A", COLOR.ink, 3))}${disc(46, 46, 34, paint(verticalGradient("#5A2F22", "#2A1518")))}`;
/**
 * A picture of its own, apart from the clock's face. With radius 38 and stroke 6 it covers 35 to
 * 41, which fits between the inner disc (34) and the rim (44).
 */
const clockRing = disc(46, 46, 38, paint("none", COLOR.bronzeLight, 6));

/** Behind the countdown of a duel. */
const rays = Array.from(
  { length: 12 },
  (_, i) =>
    `<path transform="rotate(${30 * i + 8} 160 160)" d="M153 74L160 12L167 74Z" fill="#FFE08A" fill-opacity=".9"/>`,
);

/**
 * `board` is the height at which the floor ends and the lacquered front begins, leaving 256 - 216
 * = 40 for the front. `lamp` is the margin on each side that holds a lamp; the lamps stand 44 from
 * the edges, inside these 92.
 */
const NICHE = { height: 256, board: 216, lamp: 92 };

/** The panel below the battle that shows its prize. */
const niche = (width: number) =>
  [
    box(
      width,
      NICHE.height,
      1.5,
      16,
      paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3),
    ),
    `<clipPath id="niche">${box(width, NICHE.height, 7, 11, "")}</clipPath><g clip-path="url(#niche)">`,
    gradientShape(`M0 0H${width}V${NICHE.board}H0Z`, { 0: "#1D1218", 22: "#3A2024", 100: "#7C4630" }),
    gradientShape(`M0 ${NICHE.board - 14}H${width}V${NICHE.board}H0Z`, { 0: "#D79A5E", 100: "#B87440" }),
    gradientShape(`M0 ${NICHE.board}H${width}V${NICHE.height}H0Z`, {
      0: COLOR.lacquerLight,
      100: COLOR.lacquerDark,
    }),
    line(`M0 ${NICHE.board}H${width}`, COLOR.ink, 3),
    line(`M0 ${NICHE.board + 4}H${width}`, COLOR.bronze, 2),
    [44, width - 44].map((x) => place(x, NICHE.board - 4, stoneLamp())).join(""),
    "</g>",
    box(width, NICHE.height, 7, 11, paint("none", COLOR.ink, 2)),
  ].join("");

/** Hangs from the `niche`, and holds the picture of an enemy to be beaten. */
const seal = [
  line("M62 0V14", COLOR.ink, 7),
  line("M62 0V14", COLOR.cinnabar, 3.5),
  disc(62, 64, 52, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)),
  disc(62, 64, 44, paint(verticalGradient("#F3E6C6", "#B98A5A"), COLOR.ink, 2)),
].join("");

/**
 * The diameter of the seal's inner disc, whose radius is 44.
 */
const FACE = 88;

/** Fits the `seal`. The monster looks to the left, as in the fight. */
const monsterFace = ({ kind, rank }: (typeof monsters)[number]) =>
  sharpPicture(FACE, FACE, () => {
    const figure = monster(kind, rank);
    // The figure stands on y = 0 and reaches upwards, so `top` is negative and `-top` is its
    // height.
    const { left, top, width } = figureBounds(figure);
    // The smaller factor wins, so that both dimensions fit: a figure 110 wide and 176 high gets
    // min(0.8, 0.5) = 0.5.
    const zoom = Math.min(FACE / width, FACE / -top);
    // Mirroring also moves the figure's centre to the other side of zero, so the offset is added
    // rather than subtracted. With left -40, width 100 and zoom 0.5, the mirrored centre lies at
    // -5, and 44 + 5 brings it back to the middle. The feet end up 2 above the lower edge.
    return scaled(FACE / 2 + (left + width / 2) * zoom, FACE - 2, zoom, flipped(figureMarkup(figure)));
  });

const { Chapter, Chase, OfferReward, SceneBoss, TeamCopy } = BattleType;
/** These fights show no seals. Each picture would lengthen the file list, which players download first. */
const WITHOUT_SEALS = [Chapter, Chase, OfferReward, SceneBoss, TeamCopy];
const withSeals = t_fight.rows.filter(({ battleType }) => !WITHOUT_SEALS.includes(battleType));
/**
 * The first dungeon's bosses are added explicitly, so they get a face whatever the filtered rows
 * contain. The set drops monsters that occur in several fights.
 */
const sealed = new Set([...withSeals.flatMap(monstersIn), ...FIRST_DUNGEON_BOSSES]);

/**
 * The path contains the monster's id, so a change to the numbering in `monsters` renames these
 * files too.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries(
  monsters
    .filter(({ id }) => sealed.has(id))
    .map((each) => [`Icon/monster/${each.id}.png`, monsterFace(each)]),
);

/** For a beaten enemy. */
const struck = [
  solid("M8 12Q58 44 98 92Q50 56 8 12Z", "#FF9A70", COLOR.cinnabar, 2.4),
  solid("M98 14Q64 58 8 92Q46 50 98 14Z", "#FF9A70", COLOR.cinnabar, 2.4),
].join("");

const HEAP = { width: 560, height: 150 };

function heap() {
  // The fixed seed gives the same heap each time. An additional call of `random` in the loop below
  // would rearrange the coins that follow it.
  const random = seededRandom(41);
  const middle = HEAP.width / 2;
  // The heap's upper edge, a rounded hill: y is 22 in the middle (150 - 128) and about 150 at both
  // ends. Keep x between 0 and 560, because beyond that the cosine is negative, and a negative
  // number to the power of 1.3 is NaN.
  const edge = (x: number) => HEAP.height - 128 * Math.cos(((x - middle) / middle) * (Math.PI / 2)) ** 1.3;
  // 29 points, 20 apart, end exactly at 28 × 20 = 560, the full width.
  const outline = times(29, (i) => `${i * 20} ${edge(i * 20).toFixed(1)}`).join("L");
  const coins = times(200, () => {
    // 14 is half a coin's width, which keeps coins from sticking out at the sides.
    const x = 14 + random() * (HEAP.width - 28);
    // Coins may start 3 above the edge, which breaks up the smooth outline.
    const top = edge(x) - 3;
    // Sorted by y afterwards, so that lower coins are drawn later and overlap those behind them.
    // About 7 in 100 are bars.
    return { x, y: top + random() * (HEAP.height - top), lean: random() * 60 - 30, isBar: random() < 0.07 };
  }).sort((a, b) => a.y - b.y);
  // The body under the coins fills the gaps between them. It ends 4 below the picture, which cuts
  // off its bottom outline.
  return [
    solid(`M${outline}V${HEAP.height + 4}H0Z`, "#F0B848", "#A86420"),
    ...coins.map(({ x, y, lean, isBar }) =>
      place(
        x,
        y,
        `<g transform="rotate(${lean})">`,
        isBar
          ? solid("M-20 8L-15 -7H15L20 8Z", "#FFF3B8", "#F0A93A", 2.4)
          : `<ellipse rx="14" ry="10" ${paint(verticalGradient("#FFE89A", "#E29A30"), COLOR.ink, 2.2)}/>${flat("M-4 -3H4V3H-4Z", "#84501F")}`,
        "</g>",
      ),
    ),
  ].join("");
}

/**
 * Both duel boards come from the same drawing; the right one is mirrored by x → 330 - x. Each
 * starts 20 outside the picture, so its outer end has no visible outline. The health bar fills get
 * their names from `FILLS`, those for boss stages from their position in `STAGE_COLORS`.
 */
export const pictures: Record<string, SvgPicture> = {
  prizeNiche: sharpPicture(2 * NICHE.lamp + 16, NICHE.height, niche, [NICHE.lamp, 0, NICHE.lamp, 0]),
  prizeGlow: pictureWithScale(600, 190, glow(300, 130, 290, 120, "#FFD98A/80"), 0.5),
  chestGlow: pictureWithScale(120, 120, glow(60, 60, 58, 58, "#FFD98A/80"), 0.5),
  prizeSeal: sharpPicture(124, 120, seal),
  prizeStruck: sharpPicture(104, 104, struck),
  prizeHeap: pictureWithScale(HEAP.width, HEAP.height, heap, 1.5),
  duelBoard_left: sharpPicture(330, 84, board("#3FA08E", "#185A52")),
  duelBoard_right: sharpPicture(
    330,
    84,
    `<g transform="translate(330 0) scale(-1 1)">${board("#E8603C", "#9E2A20")}</g>`,
  ),
  duelClock: sharpPicture(92, 92, clock),
  duelClock_ring: sharpPicture(92, 92, clockRing),
  duelBurst: sharpPicture(320, 320, glow(160, 160, 156, 156, "#FFF6C8/90") + rays.join("")),
  duelCrowd: pictureWithScale(720, 280, crowd, 1),
  duelShade: sharpPicture(
    16,
    240,
    gradientShape("M0 0H16V240H0Z", { 0: "#15212B/88", 55: "#15212B/60", 100: "#15212B/0" }),
    [4, 0, 4, 0],
  ),
  hpTrough: sharpPicture(20, 14, box(20, 14, 1, 6, paint("#3A2A2C")), [7, 6, 7, 6]),
  ...Object.fromEntries(Object.entries(FILLS).map(([name, color]) => [`hpFill_${name}`, fill(color)])),
  ...Object.fromEntries(STAGE_COLORS.map((color, i) => [`stageFill_${i}`, stageFill(color)])),
  beam: sharpPicture(16, 72, beam, [4, 0, 4, 0]),
  section_1: sharpPicture(28, 41, charm),
  section_2: sharpPicture(22, 21, splinter),
  coin: sharpPicture(44, 44, coin),
};
