import { ActivityType } from "#rules";
import { PLANTS } from "../../sandbox/features/Manor/gardenBalance";
import type { HeadlessPlayer } from "./HeadlessPlayer";

/**
 * Ids of the offers to buy at each visit to the herb shop: things that other features need come first, then better
 * seeds.
 */
const GOODS = [1, 2, 3, 4, 4, 5];
const BUILDINGS = [1, 2, 3];

export function garden(me: HeadlessPlayer) {
  const { land = [] } = me.tryRequest("DrugManor_QueryDrugManor", {})?.info ?? {};
  for (const { id } of land) {
    me.tryRequest("DrugManor_PluckDrug", { id });
    me.tryRequest("DrugManor_GainDrug", { id });
  }
  me.repeatUntilRefused("DrugManor_ManorLevelUp", {});
  for (const id of GOODS)
    me.tryRequest("Activity_ShopExchange", { activityType: ActivityType.DrugManorShop, id, amount: 1 });
  for (const { id } of land)
    PLANTS.toReversed().find(({ seed }) => me.tryRequest("DrugManor_PlantSeed", { id, seedId: seed }));
  for (const id of BUILDINGS) me.tryRequest("DrugManor_BuildingLevelUp", { id });
}
