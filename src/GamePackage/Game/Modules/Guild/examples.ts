/*
 * Maps guild view names, some with a state after a colon, to the visitor's steps and the opening
 * arguments for that state. Windows used without a guild start from `evening`, and those of a
 * guild member spread `member`. `founderOf` builds on `evening` and goes on to create a guild, so
 * its views show that guild with the visitor as founder.
 */
import { GuildPosition, ModelManager } from "#game";
import { MINUTE, type Visitor } from "../../../../../tests/visitor/Visitor";

/** The first evening: the guild has just opened. */
const evening = async (client: Visitor) => {
  await client.command("Chapters", 37);
  await client.comeBack(1);
};

/**
 * Shared by spreading, so an entry can add `args` or `after` without repeating the player and the
 * opening of "GuildMainView".
 */
const member = {
  player: "everything",
  before: async (client: Visitor) => void (await client.open("GuildMainView")),
} as const;

/** Has founded a guild that asks its officers, and some have knocked. No two have the same name. */
const founderOf = (name: string) => async (client: Visitor) => {
  await evening(client);
  await client.give("Diamond", 1000);
  // The diamonds have to be there before this request. Type 1 is what GuildApplyView sends while
  // its `btnagree` is unselected, and the quick join in GuildListView picks only guilds of type 0.
  await client.ask("Guild_CreateGuild", { name, icon: 1, joinInfo: { type: 1, lvId: 1 } });
  await client.skip(10 * MINUTE);
  await client.open("GuildMainView");
};

export default {
  GuildListView: { before: evening },
  "GuildListView:joined": {
    before: evening,
    after: (client) => client.tap("GuildListView", "gate.guildList.0.btn_join"),
    strip: { frames: 8, every: 0.12 },
  },
  GuildCreateView: { before: evening },
  // By then the members have greeted.
  GuildMainView: { player: "everything", after: (client) => client.pass(5) },
  GuildsView: member,
  GuildDetailView: { ...member, args: () => ({ guildId: 1 }) },
  GuildInfoView: member,
  "GuildInfoView:menu": { ...member, after: (client) => client.tap("GuildInfoView", "btn_managment") },
  GuildMemberView: member,
  "GuildMemberView:alone": { before: founderOf("望山楼") },
  "GuildInfoView:founded": { before: founderOf("望江楼") },
  GuildUserView: {
    ...member,
    // A function, so that the model is read when the arguments are needed and not when this module
    // loads, at which time no guild is known. Without a manager in the guild, `userData` is
    // undefined.
    args: () => {
      const members = Object.values(ModelManager.GuildModel.getGuildInfo()?.memberMap ?? {});
      const [officer] = members.filter(({ position }) => position === GuildPosition.Manager);
      return { userData: officer };
    },
  },
  GuildLogView: member,
  GuildApplyView: member,
  "GuildApplyView:knocking": { before: founderOf("望月楼") },
  "GuildListView:notFound": {
    before: evening,
    after: async (client) => {
      await client.type("GuildListView", "input_search", "无此宗门");
      await client.tap("GuildListView", "btn_search");
    },
  },
  GuildEditHeadView: member,
  GuildEditNameView: member,
  GuildEditNoticeView: member,
  GuildEditView: member,
  GuildDonateView: member,
  GuildHelpView: { ...member, after: (client) => client.pass(4) },
  GuildActivityEnterView: member,
} satisfies Examples;
