/*
 * Draws the pictures of magic equipment as SVG. `pictures` holds window parts and page backgrounds
 * by name, and `files` holds images by their path, among them an icon for each slot and stage and
 * a grey one for each empty slot. The page backgrounds go through `night`, which puts the given
 * things in front of a night sky with mountains. Helpers such as `seal` and `grains` draw around
 * (0, 0), so their callers move them with `place`.
 */
import { MagicEquipType as Slot } from "../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, stars, times } from "../../art/scenery/landscapePainting";
import { twoColorIcon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, verticalGradient } from "../../art/svg";
import { magicPieces, SLOTS } from "./magicEquipmentCatalogue";
import { aurora, balance, cloudSeat, halo, moon, plinth, swordStand } from "./windowScenes";

/** One drawing per stage. */
const SHAPES: Record<Slot, string> = {
  [Slot.Attack]: "stiletto shard-sword fragmented-sword zeus-sword",
  [Slot.Cap]: "tiara crenel-crown queen-crown imperial-crown",
  [Slot.Face]: "tribal-pendant gem-necklace feather-necklace intricate-necklace",
  [Slot.Scapula]: "ring engagement-ring power-ring big-diamond-ring",
  [Slot.Clothing]: "swirl-ring cloud-ring frozen-ring fire-ring",
  [Slot.Bracelet]: "lantern-flame ringing-bell dragon-orb double-ringed-orb",
  [Slot.Glove]: "spear-feather magic-trident glaive barbed-spear",
  [Slot.Belt]: "layered-armor scale-mail cape-armor abdominal-armor",
  [Slot.Kneelet]: "black-belt spinning-ribbons belt-buckles belt-armor",
  [Slot.Shoe]: "sandal tabi-boot fur-boot wingfoot",
};

/** Light and dark. */
const STAGE_COLORS: [string, string][] = [
  ["#E4FFF0", "#3CB890"],
  ["#F0F4FF", "#5A80E0"],
  ["#FFFBD0", "#F0A82A"],
  ["#FFFFFF", "#4CD0DC"],
];

const shapeOf = (slot: Slot, stage: number) => SHAPES[slot].split(" ")[stage - 1];

const WIDTH = 616;
const BRONZE = "#FFE19A";
const SPIRIT = "#9A7CF0";

/** Background of pages. */
function night(height: number, ...things: string[]) {
  // A row of eight mountains, each 92 wide. Together they span 736, so even with a shift of 40
  // they reach past the right edge at 616. The sine varies the heights between 0.2 and 1.8 times
  // `rise`, the same way on each drawing.
  const peaks = (rise: number, shift: number) =>
    `M${-shift} ${height}${times(8, (i) => `q14 ${-rise * (1.2 + Math.sin(i * 2.3 + shift))} 46 ${-rise * (1 + 0.8 * Math.sin(i * 2.3 + shift))}T${92 * (i + 1) - shift} ${height}`).join("")}Z`;
  // Later parts cover earlier ones, so the farther, paler peaks come before the near ones. The
  // border follows after the clipped group, because the clip path has the same outline and would
  // cut off part of its stroke.
  return sharpPicture(WIDTH, height, () =>
    [
      `<clipPath id="night">${box(WIDTH, height, 1, 15, "")}</clipPath><g clip-path="url(#night)">`,
      box(WIDTH, height, 0, 0, `fill="${verticalGradient("#161A38", "#3A3468")}"`),
      stars(WIDTH, height, Math.round(height / 7)),
      gradientShape(peaks(80, 40), { 0: "#55508C/80", 100: "#55508C/10" }),
      gradientShape(peaks(44, 5), { 0: "#1C1C40/90", 100: "#1C1C40/50" }),
      ...things,
      "</g>",
      box(WIDTH, height, 1, 15, paint("none", "#84501F")),
    ].join(""),
  );
}

const oval = (rx: number, ry: number, width: number, opacity: number) =>
  `<ellipse rx="${rx}" ry="${ry}" fill="none" stroke="${BRONZE}" stroke-width="${width}" opacity="${opacity}"/>`;

/** With eight trigrams (signs of three lines). */
function seal(radius: number) {
  const sign = (n: number) =>
    times(3, (i) => {
      // With radius 146 the lines lie at -134, -127 and -120, between the outer ring and the inner
      // one at 108.
      const y = -radius + 12 + 7 * i;
      // Bit `i` of `n` decides whether a line is whole or broken, so the numbers 0 to 7 give the
      // eight different signs. For 5, the middle line is broken.
      return line((n >> i) & 1 ? `M-14 ${y}H14` : `M-14 ${y}H-4M4 ${y}H14`, BRONZE, 3);
    }).join("");
  const signs = times(8, (n) => `<g opacity=".55" transform="rotate(${45 * n + 22.5})">${sign(n)}</g>`);
  const reach = 1.4 * radius;
  return [
    glow(0, 0, reach, reach, `${SPIRIT}/70`),
    oval(radius, radius, 2, 0.6),
    oval(radius - 38, radius - 38, 1.5, 0.4),
    ...signs,
  ].join("");
}

const thread = (d: string) => `<g opacity=".6">${line(d, BRONZE, 3)}</g>`;

/** Dust that rises from (0, 0) and drifts to the right. */
const grains = () =>
  times(36, (i) => {
    const progress = i / 36;
    // Negative y is up: the dust is highest at about 60% of its way and then sinks a little. Sines
    // scatter the grains instead of random numbers, so the picture stays the same.
    const [x, y] = [
      210 * progress + 14 * Math.sin(i * 2.7),
      -58 * Math.sin(progress * 2.6) + 13 * Math.cos(i * 4.1),
    ];
    // Grains fade from full opacity to about a third along the way.
    return disc(x, y, 1.5 + (i % 3), `fill="${BRONZE}" opacity="${(1 - 0.7 * progress).toFixed(2)}"`);
  }).join("");

export const pictures: Record<string, SvgPicture> = {
  cloudSeat: sharpPicture(136, 148, cloudSeat),
  magicHalo: sharpPicture(300, 300, halo),
  magicPlinth: sharpPicture(148, 180, plinth),
  magicCircle: night(520, place(308, 260, oval(232, 204, 3, 0.55), oval(244, 216, 1, 0.3), seal(146))),
  magicAltar: night(
    468,
    place(308, 170, seal(146)),
    thread("M204 316C204 270 216 236 238 210M412 316C412 270 400 236 378 210"),
    gradientShape(`M0 410H${WIDTH}V468H0Z`, { 0: `${COLOR.night}/0`, 40: `${COLOR.night}/70` }),
  ),
  magicCrucible: night(
    236,
    glow(130, 120, 170, 140, `${SPIRIT}/80`),
    glow(130, 214, 110, 40, "#FF7A3A/80"),
    place(50, 62, twoColorIcon("cauldron", 160, [BRONZE, "#84501F"])),
    place(124, 84, grains()),
  ),
};

/**
 * Pieces of one stage share an icon, so its path occurs once per star count. `Object.fromEntries`
 * keeps the last entry, which does no harm because the drawings are equal.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries([
  ["UI/MagicEquip/aurora.png", aurora],
  ["UI/MagicEquip/balance.png", balance],
  ["UI/MagicEquip/moon.png", moon],
  ["UI/MagicEquip/swordStand.png", swordStand],
  ...magicPieces.map(({ icon, slot, stage }) => [
    `Icon/item/${icon}.png`,
    sharpPicture(96, 96, () => twoColorIcon(shapeOf(slot, stage), 96, STAGE_COLORS[stage - 1])),
  ]),
  ...SLOTS.map((slot) => [
    `Icon/godEquipItemFrame/def${slot}.png`,
    sharpPicture(
      112,
      112,
      () =>
        `<g opacity=".45">${place(16, 16, twoColorIcon(shapeOf(slot, 1), 80, ["#BDB4A8", "#6D645B"]))}</g>`,
    ),
  ]),
]);
