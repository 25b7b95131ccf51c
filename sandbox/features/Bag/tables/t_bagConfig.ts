/*
 * Defines the bag's tabs; ids count from 1 in list order, so moving an entry changes them.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { table } from "../../../table";

const tabs: [BagType, string][] = [
  [BagType.Normal, "道具"],
  [BagType.Fragment, "碎片"],
  [BagType.GiftBox, "礼包"],
  [BagType.EquipGem, "符石"],
];

export default table({
  key: "id",
  rows: tabs.map(([type, name], i) => ({ id: i + 1, type, name, isShow: 1 })),
});
