import { BagType } from "../../../src/GamePackage/Configs/GameDefType/BagType";
import type { IconName } from "../../art/skin/icons";
import { amountOf, things } from "../../catalogue";
import { seniorLines } from "../Companion/Companion";
import { gems, gemTypes } from "../Equip/gems";
import { backDecorations } from "../HiddenWeapons/backDecorations";
import { hiddenWeapons } from "../HiddenWeapons/hiddenWeapons";
import { mounts } from "../Mount/mounts";
import { RED, spiritBox, spiritsOf } from "../WarriorSpirit/spirits";

type Line = ReturnType<typeof amountOf>;

interface Box {
  code: number;
  name: string;
  color: number;
  icon: IconName;
  about: string;
  bag: BagType;
  /** All that a gift box gives, or what the player chooses from. */
  holds: Line[];
}

const box = (
  code: number,
  name: string,
  color: number,
  icon: IconName,
  about: string,
  holds: Line[],
  bag = BagType.GiftBox,
): Box => ({ code, name, color, icon, about, bag, holds });

/** The codes of the boxes, for those who give them. */
export const BOX = {
  newcomer: 70001,
  retreat: 70002,
  furnace: 70003,
  redPacket: 70004,
  pedlar: 70011,
  charm: 70012,
  gems: (level: number) => 36_000 + level,
};

/** Boxes that give all they hold. */
// biome-ignore format: a table
export const giftBoxes = [
  box(BOX.newcomer, "新手礼包", 3, "gift", "下山前师门备下的盘缠", [amountOf("gold", 5000), amountOf("stamina", 100), amountOf("heroPills", 10)]),
  box(BOX.retreat, "修行礼包", 4, "box", "闭关用得着的东西都在里面", [amountOf("crystals", 200), amountOf("researchHaste", 50), amountOf("heroPills", 20)]),
  box(BOX.furnace, "炉火礼包", 5, "treasure", "够熔炉旺旺地烧上一阵", [amountOf("stamina", 300), amountOf("furnaceHaste", 10)]),
  box(BOX.redPacket, "利是", 4, "redPacket", "到手即拆，图个吉利", [amountOf("diamonds", 20)], BagType.OpenBox),
];

const gemsOfLevel = (level: number) =>
  gemTypes.flatMap((_, i) =>
    gems.filter((gem) => gem.type === i + 1 && gem.level === level).map(({ code }) => things(code)),
  );

/** Boxes of which the player takes one thing. */
// biome-ignore format: a table
export const choiceBoxes = [
  box(BOX.pedlar, "行脚商的货箱", 6, "openChest", "走南闯北攒下的好料", [amountOf("mountFeed", 20), amountOf("ore", 20), amountOf("feathers", 20), amountOf("washStones", 10), amountOf("heroPills", 30)]),
  box(BOX.charm, "结缘锦囊", 5, "purse", "求法还是求伴，全凭心意", [amountOf("skillTickets", 10), amountOf("petTickets", 10)]),
  ...[1, 3, 5].map((level) => box(BOX.gems(level), `${level}级符石自选箱`, level, "chest", "各色符石各有一枚", gemsOfLevel(level), BagType.EquipGem)),
  ...[RED - 1, RED].map((quality) => box(spiritBox(quality), `${quality === RED ? "仙品" : "极品"}战魂自选匣`, quality, "chest", "古寺里供着的魂匣", spiritsOf(quality).map(({ id }) => things(id)), BagType.WarriorSpirit)),
  ...[mounts, hiddenWeapons, backDecorations].map((kind) => box(kind.box, `珍稀${kind.name}自选箱`, 7, "chest", `六种珍稀${kind.name}都在里面`, seniorLines(kind))),
];

/** So many pieces make the whole. */
export const fragments = [
  { code: 46001, whole: 45001, name: "锦衣残片", color: 7, needed: 20 },
  { code: 46002, whole: 45002, name: "夜行衣残片", color: 8, needed: 45 },
  { code: 46003, whole: 45003, name: "雪羽衣残片", color: 9, needed: 65 },
];
