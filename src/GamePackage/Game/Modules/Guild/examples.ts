import type { Visitor } from "../../../../../tests/visitor/Visitor";

/** The first evening: the guild has just opened. */
const evening = async (client: Visitor) => {
  await client.command("Chapters", 37);
  await client.comeBack(1);
};

const member = {
  player: "everything",
  before: async (client: Visitor) => void (await client.open("GuildMainView")),
} as const;

export default {
  GuildListView: { before: evening },
  "GuildListView:joined": {
    before: evening,
    after: (client) => client.tap("GuildListView", "gate.guildList.0.btn_join"),
    strip: { frames: 8, every: 0.12 },
  },
  GuildCreateView: { before: evening },
  GuildMainView: { player: "everything" },
  GuildsView: member,
  GuildDetailView: { ...member, args: () => ({ guildId: 1 }) },
  GuildInfoView: member,
  "GuildInfoView:menu": { ...member, after: (client) => client.tap("GuildInfoView", "btn_managment") },
  GuildMemberView: member,
  GuildUserView: {
    ...member,
    args: () => ({
      userData: { playerId: 3, name: "听雨掌门", head: "0", position: 2, active: 120, combat: "98765432" },
    }),
  },
  GuildLogView: member,
  GuildApplyView: member,
  GuildEditHeadView: member,
  GuildEditNameView: member,
  GuildEditNoticeView: member,
  GuildEditView: member,
  GuildDonateView: member,
  GuildHelpView: member,
  GuildActivityEnterView: member,
} satisfies Examples;
