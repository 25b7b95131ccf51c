/*
 * Connects the guild's two talent trees to the shared talent code and corrects the counter of
 * spent merit. A reset notes how much merit came back, and later spending is first set against
 * that amount, so that only new merit raises the counter.
 */
import { increaseCounter, ownedAmount, requireOpen, rules, storedState } from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { guildIdOf, requireGuild } from "../Guild/guilds";
import { talentLearning } from "../Talent/talentLearning";

const science = talentLearning({
  name: "Guild",
  table: "t_FactionGiftAtt",
  fee: (player) => player.row("t_FactionConst", 0).resetCost,
  check(player, tree) {
    requireGuild(player);
    requireOpen(player, tree === 1 ? "GuildScience" : "GuildScience_High");
  },
});

/** Merit that resets have given back, until it is spent again. */
const returned = storedState("GuildScience.returned", () => ({ merit: 0 }));
const merit = amountOf("merit", 1);

export default rules({
  Login_PlayerDataEx: (player) => ({
    guild: { guildId: guildIdOf(player), talentData: science.talents(player).talentData },
  }),

  Guild_TalentLevelUp: (player, { id }) => ({ talent: science.raise(player, id) }),

  Guild_ResetTalent(player, { type }) {
    const before = ownedAmount(player, merit);
    science.reset(player, type);
    // Measured as the difference in what the player owns, so it holds whatever the talents had
    // cost.
    returned(player).merit += Number(ownedAmount(player, merit) - before);
    return {};
  },

  counterIncreased: {
    /** Returned merit doesn't count as spent again. Otherwise resets would win the guild race. */
    ItemCost(player, amount, code) {
      // The correction below is itself negative. Handled as spending, it would add to the returned
      // merit again.
      if (code !== merit.code || amount < 0) return;
      // With 30 returned and 50 spent, 30 are taken off the counter and 20 count.
      const spentAgain = Math.min(amount, returned(player).merit);
      returned(player).merit -= spentAgain;
      increaseCounter(player, "ItemCost", -spentAgain, code);
    },
  },

  attributes: science.attributes,
  fastForward: (player, { chapter }) => science.prepare(player, chapter),
});
