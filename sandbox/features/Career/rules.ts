/*
 * Handles advancing to a next career and resetting to the first one, and supplies what other
 * features need from the career: attributes, the measured stage and the short profile. The state
 * holds just `careerId`; the rest is read from its row in `t_Career`. Both requests check first,
 * then change the id, then call `showBody` and answer with the state.
 */
import { AppearanceType, canPay, levelOf, type Player, pay, refuse, requireOpen, rules } from "#rules";
import { DIAMOND_PRICES } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { bodyOf, career, showBody } from "./careerAndBody";
import { careerPath, FIRST_CAREER_ID } from "./careers";

const VOUCHER = [amountOf("careerResets", 1)];
const RESET_PRICE = [amountOf("diamonds", DIAMOND_PRICES.careerReset)];
/**
 * For test players. Bots only get the attributes of these careers: `botShortProfile` chooses those with which others
 * see them.
 */
const FAST_FORWARD_PATH = careerPath(1251).map(({ id }) => id);

const rowOf = (player: Player) => player.row("t_Career", career(player).careerId);

export default rules({
  Login_PlayerData: (player) => ({ useAppearance: { [AppearanceType.Sex]: bodyOf(player) } }),
  Login_PlayerDataEx: (player) => ({ career: career(player) }),

  Career_Transfer(player, { id }) {
    requireOpen(player, "Career", "Career_CareerNotOpen");
    // `next` lists the direct successors only, so no stage can be skipped and no branch changed:
    // 1210 allows 1221 and 1222.
    if (!rowOf(player).next.includes(id)) refuse("Career_ErrorConfig");
    if (levelOf(player) < player.row("t_Career", id).transferLv) refuse("Career_TransferLvError");
    career(player).careerId = id;
    showBody(player);
    return career(player);
  },

  Career_Reset(player) {
    if (career(player).careerId === FIRST_CAREER_ID) refuse("Career_ErrorData");
    // A voucher is used up before diamonds are charged.
    pay(player, canPay(player, VOUCHER) ? VOUCHER : RESET_PRICE, "Career_CareerReset");
    career(player).careerId = FIRST_CAREER_ID;
    showBody(player);
    return career(player);
  },

  attributes: (player) => rowOf(player).att,
  measures: { CareerStage: (player) => rowOf(player).stage },

  shortProfile(player) {
    if (player.isBot) return {};
    const { Career: type, Sex } = AppearanceType;
    const { careerId } = career(player);
    return { career: careerId, useAppearance: { [type]: { type, useId: careerId }, [Sex]: bodyOf(player) } };
  },

  fastForward(player, { level }) {
    // The path is ordered by stage, so the last match is the furthest career whose level is
    // reached.
    const reached = FAST_FORWARD_PATH.findLast((id) => player.row("t_Career", id).transferLv <= level);
    career(player).careerId = reached ?? FIRST_CAREER_ID;
  },
});
