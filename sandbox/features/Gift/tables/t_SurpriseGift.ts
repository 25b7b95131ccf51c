import { table } from "../../../table";
import type { Price } from "../../Recharge/prices";
import { daysOfIncome, diamonds, type Hue, Tag, valuesOf } from "../giftFormat";

const CHAPTER = 1;
const TOWER = 3;
const HOURS = 12;

// None after the last chapter of a world map point: its popup would take the place of the world map.
// biome-ignore format: a table
const surprises: [giftType: number, at: number, price: Price, holds: Parameters<typeof daysOfIncome>[0][], bg: Hue, picture: string][] = [
  [CHAPTER, 36, 6, ["stamina", "furnaceHaste"], "cinnabar", "brazier"],
  [CHAPTER, 62, 12, ["skillTickets", "petTickets"], "water", "scrolls"],
  [CHAPTER, 102, 18, ["wishItems"], "violet", "lanterns"],
  [CHAPTER, 152, 30, ["magicTickets", "magicDust"], "violet", "censer"],
  [CHAPTER, 222, 30, ["essence", "feathers"], "jade", "bundle"],
  [TOWER, 60, 12, ["ore", "crystals"], "gold", "hamper"],
  [TOWER, 160, 30, ["ore", "crystals"], "gold", "hamper"],
];

export default table({
  key: "id",
  rows: surprises.map(([giftType, at, price, holds, bg, bgIcon], i) => {
    const giftItem = [
      diamonds(10 * price),
      ...holds.map((good) => daysOfIncome(good, price / 8 / holds.length)),
    ];
    return {
      id: i + 1,
      name: "超值礼包",
      showName1: `惊喜礼包${i + 1}`,
      giftType,
      /** Number of the chapter or tower floor. */
      desc: at,
      time: HOURS * 3600,
      price,
      newPrice: 0,
      giftItem,
      // 0 hides the value factor or the discount, so that the panel shows only one of them.
      ...valuesOf(price, giftItem),
      ...(giftType === TOWER ? { giftValue: 0 } : { discount: 0 }),
      tag: Tag.Once,
      bg: `${bg}Stage`,
      bgIcon,
      model: "glimmer",
      specAction: ["animation"],
      float: 1,
    };
  }),
});
