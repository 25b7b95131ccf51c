import {
  AppearanceType,
  canPay,
  levelOf,
  memory,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
} from "#rules";
import { DIAMOND_PRICES } from "../../balance";
import { amountOf } from "../../catalogue";
import { careers, wayTo } from "./careers";

const [{ id: FIRST }] = careers;
const VOUCHER = [amountOf("careerResets", 1)];
const RESET_PRICE = [amountOf("diamonds", DIAMOND_PRICES.careerReset)];
/** The way of ready-made players. */
const USUAL_WAY = wayTo(1251).map(({ id }) => id);

const career = memory("Career", () => ({ careerId: FIRST }));
const rowOf = (player: Player) => player.row("t_Career", career(player).careerId);

export default rules({
  Login_PlayerDataEx: (player) => ({ career: career(player) }),

  Career_Transfer(player, { id }) {
    requireOpen(player, "Career", "Career_CareerNotOpen");
    if (!rowOf(player).next.includes(id)) refuse("Career_ErrorConfig");
    if (levelOf(player) < player.row("t_Career", id).transferLv) refuse("Career_TransferLvError");
    career(player).careerId = id;
    return career(player);
  },

  Career_Reset(player) {
    if (career(player).careerId === FIRST) refuse("Career_ErrorData");
    pay(player, canPay(player, VOUCHER) ? VOUCHER : RESET_PRICE, "Career_CareerReset");
    career(player).careerId = FIRST;
    return career(player);
  },

  attributes: (player) => rowOf(player).att,
  measures: { CareerStage: (player) => rowOf(player).stage },

  face(player) {
    if (player.isFellow) return {};
    const [type, useId] = [AppearanceType.Career, career(player).careerId];
    return { career: useId, useAppearance: { [type]: { type, useId } } };
  },

  prepare(player, { level }) {
    const reached = USUAL_WAY.findLast((id) => player.row("t_Career", id).transferLv <= level);
    career(player).careerId = reached ?? FIRST;
  },
});
