import { ActivityType } from "#rules";
import { PLANTS } from "../../sandbox/features/Manor/garden";
import type { Steward } from "./Steward";

/** The goods of the herb shop that are used elsewhere come first, each once a day; then better seeds. */
const GOODS = [1, 2, 3, 4, 4, 5];
const BUILDINGS = [1, 2, 3];

/** Gathers what is ripe, sows the best seeds, and spends the herbs. */
export function garden(me: Steward) {
  const { land = [] } = me.tries("DrugManor_QueryDrugManor", {})?.info ?? {};
  for (const { id } of land) {
    me.tries("DrugManor_PluckDrug", { id });
    me.tries("DrugManor_GainDrug", { id });
  }
  me.repeats("DrugManor_ManorLevelUp", {});
  for (const id of GOODS)
    me.tries("Activity_ShopExchange", { activityType: ActivityType.DrugManorShop, id, amount: 1 });
  for (const { id } of land)
    PLANTS.toReversed().find(({ seed }) => me.tries("DrugManor_PlantSeed", { id, seedId: seed }));
  for (const id of BUILDINGS) me.tries("DrugManor_BuildingLevelUp", { id });
}
