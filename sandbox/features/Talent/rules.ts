/*
 * Connects the talent requests to one `talentLearning` instance for the player's own talents, and
 * supplies its table, reset fee and opening check.
 */
import { GamePlayType, increaseCounter, requireOpen, rules } from "#rules";
import { talentLearning } from "./talentLearning";

const meridians = talentLearning({
  name: "Talent",
  table: "t_TalentAttr",
  fee: (player) => player.row("t_TalentConst", 0).resetCost,
  // Tree 1 needs the module `Talent`; every other tree number needs `Talent_High`.
  check: (player, tree) => requireOpen(player, tree === 1 ? "Talent" : "Talent_High", "Talent_TalentNotOpen"),
});

export default rules({
  Login_PlayerDataEx: (player) => ({ talent: meridians.talents(player) }),

  Talent_LevelUp(player, { id }) {
    const talent = meridians.raise(player, id);
    // Comes after `raise`, so a refused level doesn't count for tasks.
    increaseCounter(player, "GamePlayJoin", 1, GamePlayType.Talent);
    return { talent };
  },

  Talent_ResetTalent(player, { type }) {
    meridians.reset(player, type);
    return {};
  },

  attributes: meridians.attributes,
  fastForward: (player, { chapter }) => meridians.prepare(player, chapter),
});
