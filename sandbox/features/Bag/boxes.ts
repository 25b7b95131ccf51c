import { GameResType } from "../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { gems, gemTypes } from "../Equip/gems";
import { GENERAL } from "./items";

const money = (code: MoneyType, amount: number) => ({ type: GameResType.Money, code, amount });
const thing = (code: number, amount: number) => ({ type: GameResType.Item, code, amount });

/** Boxes that give all they hold. */
export const giftBoxes = [
  {
    code: 70001,
    name: "新手礼包",
    color: 3,
    reward: [money(MoneyType.Gold, 5000), money(MoneyType.Talent, 100), thing(GENERAL.heroPill, 10)],
  },
  {
    code: 70002,
    name: "修行礼包",
    color: 4,
    reward: [money(MoneyType.Crystal, 200), thing(GENERAL.researchSpeedUp, 5), thing(GENERAL.shovel, 20)],
  },
  {
    code: 70003,
    name: "炉火礼包",
    color: 5,
    reward: [money(MoneyType.Talent, 300), thing(GENERAL.furnaceSpeedUp, 10)],
  },
];

/** Boxes of which the player takes one thing. */
export const choiceBoxes = [3, 5].map((level) => ({
  code: 36_000 + level,
  name: `${level}级符石自选箱`,
  color: level,
  options: gemTypes.map((_, i) => {
    const gem = gems.find(({ type, level: own }) => type === i + 1 && own === level)!;
    return thing(gem.code, 1);
  }),
}));

/** So many pieces make the whole. */
export const fragments = [
  { code: 46001, whole: 45001, name: "锦衣残片", color: 7, needed: 20 },
  { code: 46002, whole: 45002, name: "夜行衣残片", color: 8, needed: 30 },
  { code: 46003, whole: 45003, name: "雪羽衣残片", color: 9, needed: 50 },
];
