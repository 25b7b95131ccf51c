/*
 * Turns every box into an item row, so that a feature describes a box only once.
 */
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import type { Box } from "../boxFormat";
import { item } from "../itemRows";

const boxes = await rowsFromFeatures<Box>("boxes");

/**
 * effect repeats the box's code, which is the key of its contents in t_DropReward or
 * t_ChoiceBoxReward.
 */
export default boxes.map(({ code, name, color, icon, about, bag, isChoice, source, rank }) =>
  item(code, name, color, icon, `${about}。${isChoice ? "打开后任选一种。" : "打开后获得全部道具。"}`, {
    type: isChoice ? ItemType.ChoiceBox : ItemType.GiftBox,
    category: bag,
    effect: code,
    effect1: Number(color >= 6),
    source,
    ...(rank && { effectStr: String(rank) }),
  }),
);
