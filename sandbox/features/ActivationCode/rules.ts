import { moneyAmount, type ResourceAmount, resEntries, rules, storedState } from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { ownPlayer } from "../../servers/backend/login";
import { refuseWeb, type WebAction, WebCode } from "../../servers/backend/webAction";
import { sendMail } from "../Email/rules";

/** In capitals. Not stored in a table, because clients download all tables. */
const GIFTS = new Map<string, ResourceAmount[]>([
  ["JIANGHU", [moneyAmount("Diamond", 200), amountOf("stamina", 50)]],
  ["KAILU888", [amountOf("skillTickets", 10), amountOf("petTickets", 10)]],
]);

const redeemed = storedState("ActivationCode", () => ({
  codes: [] as string[],
  /** Times of the requests that have redeemed them, by code. */
  times: {} as Record<string, string>,
}));

export const web: Record<string, WebAction> = {
  /** A client that has got no reply sends the same request again, and gets the reply to the first one. */
  activation(params, { store, world }) {
    const player = world.player(ownPlayer(params, store).id);
    const code = (params.code ?? "").trim().toUpperCase();
    const reward = GIFTS.get(code);
    if (!player || !reward || params.type !== "get") refuseWeb(WebCode.BadParameter, "兑换码无效");
    player.inTransaction(() => {
      const { codes, times } = redeemed(player);
      if (codes.includes(code) && times[code] === params.time) return;
      if (codes.includes(code)) refuseWeb(WebCode.BadParameter, "该兑换码已经使用过了");
      codes.push(code);
      times[code] = params.time;
      const content = "少侠的兑换码已经验明，礼包随信奉上，请查收。";
      sendMail(player, { title: "兑换码礼包", content, reward, reason: "ActivationCode_Rewards" });
    });
    const items = resEntries(reward).map(({ code: itemCode, amount: num }) => ({ itemCode, num }));
    return { data: { item: JSON.stringify(items) } };
  },
};

export default rules({});
