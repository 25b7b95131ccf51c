/** Each stands on the ground at (0, 0). The screen adds the names. */

import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { casket, GIFT_ART, iconAt } from "../../art/giftAndPrivilegeCardArt";
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { glow, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { flipped, place, scaled, verticalGradient } from "../../art/svg";
import { awning } from "../Gift/stallAndItemBackground";

/**
 * Light behind the stall, and a flat pool of it on the ground. Both just fit into the picture
 * around a stall: they reach 146 of the 150 available at each side, 174 of 180 upwards and 40 of
 * 46 downwards.
 */
const lanternLight = glow(0, -56, 146, 118, "#FFB650/50") + glow(0, 12, 146, 28, "#FFC870/70");

/** On the awning. */
const SNOW = draw(`
  patch snow M-96 -132C-104 -146 -86 -150 -78 -146C-66 -156 -44 -152 -34 -146C-14 -156 12 -154 22 -146C40 -154 64 -154 74 -146
    C90 -150 102 -142 95 -132C84 -124 78 -132 66 -130C56 -118 46 -130 30 -131C16 -122 4 -130 -10 -131C-26 -120 -34 -130 -48 -131
    C-62 -122 -72 -130 -96 -132Z`);

/**
 * `color` is used for both the awning and the cloth on the counter. `wares` has its origin on the
 * counter's top, whereas `keeper` uses the stall's own coordinates, with the ground at y = 0.
 */
interface Stall {
  color: string;
  wares: string;
  keeper: string;
  isSnowy?: boolean;
}

/**
 * The parts are painted from back to front: the counter hides the keeper's lower half, and the
 * awning covers the tops of tall wares. The clip keeps the keeper between the posts and above y =
 * -14. Two stalls in one picture repeat the id `counter`, which works because the clip shape is
 * the same in both; a stall with another shape would need its own id.
 */
const stall = ({ color, wares, keeper, isSnowy }: Stall) =>
  [
    lanternLight,
    draw("dot ink/40 0 0 118 10"),
    `<path d="M-96 -118H96V-30H-96Z" fill="${verticalGradient("#F8B95A", "#FFE6A8")}"/>`,
    draw("patch #B8702E/60 M-96 -118L96 -118L96 -92L-96 -92Z"),
    `<clipPath id="counter"><path d="M-96 -130H96V-14H-96Z"/></clipPath><g clip-path="url(#counter)">${keeper}</g>`,
    draw(`
      rod wood 5 M-98 0L-98 -112M98 0L98 -112
      shape wood M-100 -34L100 -34L96 0L-96 0Z
      shape #B07A44 M-108 -42L108 -42L108 -31L-108 -31Z
      shape ${color} M-34 -40L34 -40L34 -14L0 -5L-34 -14Z
      oval bronze 0 -24 7`),
    place(0, -40, wares),
    awning(color),
    isSnowy ? SNOW : "",
    scatter("-112 -104 0.62, 112 -104 0.62", lantern),
  ].join("");

/**
 * The feet are at y = 14, behind the counter, so that the keeper looks out over it from the waist
 * up. A negative `x` makes room for a large ware in the middle.
 */
const keeper = (look: Parameters<typeof bystander>[0], x = 0) => bystander(look, x, 14, 0.56, true);

/**
 * The egg is 84 high and rests on (0, 0), so scaling it keeps it standing on the counter. The glow
 * comes first to stay behind the shell, the crack last to lie on top.
 */
const goldenEgg = draw(`
  glow #FFE08A/90 0 -40 70 72
  shape #F6C040 M0 -84C26 -84 36 -48 34 -30C32 -10 18 0 0 0C-18 0 -32 -10 -34 -30C-36 -48 -26 -84 0 -84Z
  patch #FFF0A8/80 M-12 -74C-26 -60 -28 -38 -24 -24C-16 -30 -14 -54 -4 -70Z
  line #B8741E 3.5 M-32 -26Q-22 -36 -12 -26Q-2 -16 8 -26Q20 -36 32 -26M4 -56C-4 -62 4 -70 10 -64C16 -60 14 -50 4 -50`);

/** A floating paper lotus with a candle. */
export const riverLamp = draw(`
  glow #FFB84A/85 0 -12 62 46
  patch #FFD98A/60 M-16 13L16 13L13 16L-13 16ZM-10 20L12 20L9 23L-8 23ZM-7 28L6 28L4 30.5L-5 30.5Z
  patch #C8446A M-30 -2C-34 -14 -24 -22 -16 -16C-14 -28 -4 -30 0 -22C4 -30 14 -28 16 -16C24 -22 34 -14 30 -2Q0 12 -30 -2Z
  patch #F58AA8 M-30 -2C-24 -18 -10 -14 -8 2Q-20 4 -30 -2ZM30 -2C24 -18 10 -14 8 2Q20 4 30 -2Z
  patch #FFC2D0 M-13 3C-16 -12 -4 -18 0 -20C4 -18 16 -12 13 3Q0 7 -13 3Z
  patch #FFF3C4 M0 -16C-7 -22 -3 -30 1 -37C4 -30 8 -22 0 -16Z`);

/**
 * Paper slips hang from a beam, and two visitors stand in front of them. The slips are painted
 * before the visitors for that reason.
 */
function riddles() {
  // Seven slips, 26 apart, hang from x = -78 to 78, between the posts at -96 and 96.
  const slips = times(7, (i) => {
    // The second and fifth slips are pale with red ink, the others red with gold ink.
    const [paper, ink] = i % 3 === 1 ? ["#FFF3D9", "#B8402E"] : ["#E8503A", "#FFD98A"];
    // This is the y of the lower edge, 48 or 56 in turn. The paper starts at y = 2, so it is 46 or
    // 54 long.
    const long = 48 + (i % 2) * 8;
    // Moving before rotating lets each slip swing around its own string at the beam. The list of
    // angles needs an entry for every slip: an eighth slip would get `undefined` and a broken
    // transform.
    return `<g transform="translate(${-78 + i * 26} -88) rotate(${[4, -3, 2, -4, 3, -2, 4][i]})">${draw(`
      line #8A5230 2 M0 -6L0 4
      patch ${paper} M-9 2L9 2L9 ${long}L-9 ${long}Z
      line ${ink} 2.4 M0 10L0 ${long - 10}`)}</g>`;
  });
  return [
    lanternLight,
    draw(`
      dot ink/40 0 0 112 9
      rod #B4432E 7 M-96 0L-96 -118M96 0L96 -118M-112 -96L112 -96
      shape #35505A M-126 -112Q-100 -112 -84 -134L84 -134Q100 -112 126 -112L116 -102L-116 -102Z
      line #E8C07A 3 M-122 -110L122 -110`),
    ...slips,
    scatter("-112 -100 0.55, 112 -100 0.55", lantern),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, -30, 12, 0.52, true),
    bystander({ style: "pelt", robe: "#C9862E", sash: "#2E8F7C", hair: "#8A5A32" }, 36, 16, 0.42),
  ].join("");
}

/**
 * The passengers are painted before the hull and the roof, so that the hull covers them from the
 * waist down. The dark ellipse at the bottom is the boat's shadow on the water.
 */
const boat = () =>
  [
    glow(0, -60, 146, 110, "#FFB650/55"),
    `<ellipse cx="0" cy="14" rx="146" ry="18" fill="#0C1C30" fill-opacity=".55"/>`,
    `<path d="M-82 -96H82V-30H-82Z" fill="${verticalGradient("#F8B95A", "#FFE6A8")}"/>`,
    bystander({ style: "elder", robe: "#3E7A92", sash: "#B9A88E" }, -34, -4, 0.42, true),
    bystander({ style: "crowned", robe: "#C04A62", sash: "#E8C84A", hair: "#33262F" }, 36, -4, 0.42),
    iconAt("tea", 2, -46, 34),
    draw(`
      rod #B4432E 5 M-84 -26L-84 -100M84 -26L84 -100
      shape #B4432E M-146 -36Q-120 -30 -96 -30L96 -30Q126 -32 146 -50C146 -10 124 12 92 14L-90 14C-124 12 -142 -8 -146 -36Z
      line #FFD98A 4 M-138 -18Q-110 -10 -88 -10L92 -10Q126 -12 140 -28
      line #7E2A20 3 M-126 2Q0 10 124 2
      shape #35505A M-124 -92Q-104 -88 -90 -112Q-60 -132 0 -134Q60 -132 90 -112Q104 -88 124 -92Q112 -74 92 -76L-92 -76Q-112 -74 -124 -92Z
      line #E8C07A 3.5 M-122 -90Q-110 -76 -92 -78L92 -78Q110 -76 122 -90
      line #24383F 2.5 M-56 -126L-70 -84M-20 -132L-24 -82M20 -132L24 -82M56 -126L70 -84`),
    scatter("-100 -86 0.5, 100 -86 0.5", lantern),
  ].join("");

/** People setting lamps afloat. */
const launching = () =>
  [
    glow(-20, -30, 130, 80, "#FFB650/45"),
    draw("dot ink/35 20 0 96 9"),
    bystander({ style: "topknot", robe: "#C9862E", sash: "#2E8F7C" }, 8, 0, 0.48),
    bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 70, 4, 0.46),
    scaled(112, 16, 0.5, figureMarkup(pet("fox"))),
    scatter("-96 -6 0.62, -60 20 0.8, -18 30 0.9", riverLamp),
  ].join("");

/**
 * Without an argument the stall has no snow, which is how `riverStalls` draws it.
 */
export const herbs = (isSnowy = false) =>
  stall({
    color: "#3E8F5C",
    keeper: keeper({ style: "elder", robe: "#56744A", sash: "#E8C84A" }),
    wares: iconAt("herb", -64, -20, 46) + iconAt("lotus", 0, -16, 40) + iconAt("mushroom", 62, -18, 44),
    isSnowy,
  });

/**
 * The wares stand at x = -62 and 62, so that the keeper in the middle stays visible.
 */
export const parcels = (isSnowy = false) =>
  stall({
    color: "#2E8F7C",
    keeper: keeper({ style: "scholar", robe: "#B9772E", sash: "#2E8F7C" }),
    wares: scatter("-62 0 0.44", GIFT_ART.gemBoxes) + scatter("62 0 0.4", GIFT_ART.bundle),
    isSnowy,
  });

const shop = () =>
  stall({
    color: "#7A52B0",
    keeper: flipped(keeper({ style: "braid", robe: "#C04A62", sash: "#E8C84A", hair: "#4A2E22" })),
    wares: scatter("-62 0 0.42", GIFT_ART.scrolls) + scatter("62 0 0.42", GIFT_ART.censer),
  });

/**
 * The large egg reaches from x = -17 to 45 and the small one from 57 to 91, so they don't touch,
 * and the keeper moves to the left. At a scale of 0.92 the large egg's tip is at y = -115, just
 * below the top of the back wall at -118.
 */
const eggs = () =>
  stall({
    color: "#D5452D",
    keeper: keeper({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, -62),
    wares: scaled(14, 2, 0.92, goldenEgg) + scatter("74 2 0.5", goldenEgg),
  });

/**
 * The snow is fixed here, since the caskets appear only at the winter festival, both on its screen
 * and in its popup.
 */
const caskets = () =>
  stall({
    color: "#D5452D",
    keeper: keeper({ style: "buns", robe: "#3E6A9A", sash: "#F0C05A" }, -58),
    wares: scaled(14, 2, 0.62, casket("#B4432E")) + scatter("78 2 0.4", casket("#3E7A92")),
    isSnowy: true,
  });

/**
 * This one doesn't use `stall`, so it has no counter, awning or lanterns. The brazier stands
 * between the two people, and the gifts come last because they lie nearest to the viewer.
 */
const campfire = () =>
  [
    glow(0, -50, 146, 110, "#FFA040/70"),
    draw("dot ink/30 0 0 110 10"),
    bystander({ style: "pelt", robe: "#8A5A3A", sash: "#C8402E" }, -66, 4, 0.52, true),
    bystander({ style: "flowing", robe: "#4A6A9A", sash: "#FFE19A" }, 70, 4, 0.5),
    scaled(0, 8, 0.66, GIFT_ART.brazier),
    scatter("-34 22 0.34, 36 22 0.3", GIFT_ART.gemBoxes),
  ].join("");

/** For the popup that announces a festival. */
export const greetingStalls = (isSnowy: boolean) =>
  scaled(130, 640, 0.9, isSnowy ? caskets() : eggs()) + scaled(478, 560, 0.7, parcels(isSnowy));

/**
 * `stallPicture` puts the ground's origin at (150, 180). A drawing can therefore use x from -150
 * to 150 and y from -180 to 46; whatever goes beyond is outside the picture.
 */
const SIZE = { width: 300, height: 226 };

/** Stalls that are larger on the screen need a higher `scale` to stay sharp. */
const stallPicture = (drawing: () => string, scale = 1): SvgPicture =>
  pictureWithScale(SIZE.width, SIZE.height, () => place(SIZE.width / 2, 180, drawing()), scale * 1.6);

/** By the name that the festival's tabs use. */
export const riverStalls = {
  stall_packs: stallPicture(parcels, 0.85),
  stall_shop: stallPicture(shop, 0.85),
  stall_tasks: stallPicture(riddles),
  stall_eggs: stallPicture(eggs, 1.3),
  stall_pass: stallPicture(boat, 1.1),
  stall_river: stallPicture(launching, 0.85),
  stall_herbs: stallPicture(() => herbs(), 0.85),
};

/**
 * `parcels` and `herbs` need a wrapper here, because `stallPicture` calls its drawing without
 * arguments and they would come out without snow.
 */
export const snowStalls = {
  snow_packs: stallPicture(() => parcels(true), 0.85),
  snow_tasks: stallPicture(riddles),
  snow_boxes: stallPicture(caskets, 1.3),
  snow_login: stallPicture(campfire, 1.1),
  snow_herbs: stallPicture(() => herbs(true), 0.85),
};
