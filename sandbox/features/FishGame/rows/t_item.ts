/*
 * Lists the item rows of the four baits and of each fish in `allFish`. Codes come from the same
 * tables as the rules, and a fish's icon name must match the file that the pictures create for its
 * code.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { type Item, item, SOURCE } from "../../Bag/itemRows";
import { allFish, BAITS } from "../fishKindsPlacesAndBaits";

/**
 * `source` stays empty for baits that aren't found by fishing, while `jump` leads to fishing for
 * all of them.
 */
const bait = (code: number, name: string, color: number, icon: string, use: string, source: number[] = []) =>
  item(code, name, color, "bait", use, { icon, source, jump: SOURCE.fishing, isShow: 0 });

/** Only for display: players never own fish as items. */
const fish = allFish.map(({ code, name, color, about }) =>
  item(code, name, color, "fish", about, {
    icon: `fish${code}`,
    type: ItemType.Fish,
    category: BagType.Fish,
    source: [SOURCE.fishing],
    isShow: 0,
  }),
);

export default [
  bait(BAITS.worm, "蚯蚓", 2, "baitWorm", "钓鱼用的鱼饵，每天补足"),
  bait(BAITS.hopper, "蚱蜢", 4, "baitHopper", "更好的鱼饵，容易钓到星级更高的鱼", [SOURCE.fishing]),
  bait(BAITS.golden, "金饵", 6, "baitGolden", "鱼王争霸的鱼饵，活动结束后清零"),
  bait(BAITS.silver, "银饵", 5, "baitSilver", "鱼王争霸的鱼饵，完成活动任务获得"),
  ...fish,
] satisfies Item[];
