import { TestType } from "#rules";
import type { TestPlayer } from "../../servers/testWorld";

export const priceOf = (hero: TestPlayer, rechargeType: number, id: number) =>
  hero.request("Activity_QueryGiftPrice", { rechargeType, id }).price;

/** In a build without a platform. Returns the error message if the payment was refused. */
export function payFor(hero: TestPlayer, type: number, id: number, sum = priceOf(hero, type, id)) {
  return hero.request("Test_Cmd", {
    type: TestType.Recharge,
    value1: type,
    value2: sum,
    msg: `0_${type}_${id}`,
  }).msg;
}
