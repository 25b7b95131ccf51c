import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { ITEM_CODE } from "../../Bag/itemRows";

interface Constant {
  name: string;
  value?: number;
  valueStr?: string;
  valueArray?: (number | string)[];
}

export default table<Constant & Record<string, unknown>>({
  key: "name",
  rows: [
    // Names and appearance
    { name: "InitialName", valueStr: "无名少侠" },
    { name: "ReName", value: 200 },
    { name: "ModifySexCost", value: 200 },
    { name: "ModifySexFreeTimes", value: 1 },
    // Purchases
    { name: "Vouchers", value: ITEM_CODE.voucher },
    { name: "SilverNoteItem", value: ITEM_CODE.silverNote },
    { name: "iosRecharge", value: 1 },
    { name: "PushFirstRechargeGiftLevel", value: 12 },
    { name: "MonthOpenDayLimit", value: 30 },
    { name: "CombatPrivileges", value: 30 },
    // 0 replaces video ads with short stories (the feature `Ad`). `AdvSwitch2` is for certain store channels.
    { name: "AdvSwitch", value: 1 },
    { name: "AdvSwitch2", value: 1 },
    // No feature reads this constant.
    { name: "guide", value: 5 },
    // Minutes until the player can get new recommendations for friends; days after which the game club's window opens
    // by itself again.
    { name: "RelationshipRecommendFreeCD", value: 1 },
    { name: "GamingCircles", value: 7 },
    // Milliseconds before a skill's first automatic cast: those that players can choose; the fixed ones in duels, first
    // the career skill's, then those of the slots.
    { name: "Skillreleasepreset_time", valueArray: [0, 1000, 2000, 3000, 5000, 8000] },
    { name: "PVP_Skillreleasepreset_time", valueArray: [0, 500, 1000, 1500, 2000, 2500] },
    // River puzzle: tiles of the river, including spring and sea, that can't be turned.
    { name: "YuCombatRiverNotRotateNum", value: 4 },
    ...(await rowsFromFeatures<Constant & Record<string, unknown>>("t_const")),
  ],
});
