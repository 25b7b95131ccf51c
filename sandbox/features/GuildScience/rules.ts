import { requireOpen, rules } from "#rules";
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

export default rules({
  Login_PlayerDataEx: (player) => ({
    guild: { guildId: guildIdOf(player), talentData: science.talents(player).talentData },
  }),

  Guild_TalentLevelUp: (player, { id }) => ({ talent: science.raise(player, id) }),

  Guild_ResetTalent(player, { type }) {
    science.reset(player, type);
    return {};
  },

  attributes: science.attributes,
  fastForward: (player, { chapter }) => science.prepare(player, chapter),
});
