/*
 * Maps guild views, some under a key with a suffix after a colon, to the steps that bring a client
 * into the state to be shown. An entry can name a player, prepare with `before`, pass `args` and
 * act on the view in `after`. Many entries spread `member`, whose player is already in a guild,
 * while `founderOf` and `writerOf` build up a new guild step by step.
 */
import { GuildPosition, ModelManager } from "#game";
import { type ClientDriver, MINUTE } from "../../../../../tests/driver/ClientDriver";
import { DONATIONS_PER_DAY, MAX_NOTICE_LENGTH } from "./sharedWithServer";

const unlockGuild = async (client: ClientDriver) => {
  await client.command("Chapters", 37);
  await client.comeBack(1);
};

const member = {
  player: "everything",
  // `void` drops what `open` returns, so the hook resolves to nothing.
  before: async (client: ClientDriver) => void (await client.open("GuildMainView")),
} as const;

/** New members can only join with an officer's consent, and some have applied. `name` must differ in each example. */
const founderOf = (name: string) => async (client: ClientDriver) => {
  await unlockGuild(client);
  await client.give("Diamond", 1000);
  await client.request("Guild_CreateGuild", { name, icon: 1, joinInfo: { type: 1, lvId: 1 } });
  await client.skip(10 * MINUTE);
  await client.open("GuildMainView");
};

const writerOf = (name: string) => async (client: ClientDriver) => {
  await founderOf(name)(client);
  // The 21 characters repeated 10 times make 210, which `slice` cuts to exactly 200. If the limit
  // grows beyond 210, more repeats are needed to fill it.
  const notice = "来得早的喝头茬茶，来得晚的洗碗。酉时敲钟。".repeat(10).slice(0, MAX_NOTICE_LENGTH);
  await client.request("Guild_SetGuildInfo", { notice });
};

export default {
  GuildListView: { before: unlockGuild },
  "GuildListView:joined": {
    before: unlockGuild,
    after: (client) => client.tap("GuildListView", "gate.guildList.0.btn_join"),
    strip: { frames: 8, every: 0.12 },
  },
  GuildCreateView: { before: unlockGuild },
  // The strip above the bottom bar shows the guild's newest message.
  GuildMainView: { player: "everything", after: (client) => client.wait(5) },
  GuildsView: member,
  GuildDetailView: { ...member, args: () => ({ guildId: 1 }) },
  GuildInfoView: member,
  "GuildInfoView:menu": { ...member, after: (client) => client.tap("GuildInfoView", "btn_managment") },
  GuildMemberView: member,
  "GuildMemberView:alone": { before: founderOf("望山楼") },
  "GuildInfoView:founded": { before: founderOf("望江楼") },
  "GuildInfoView:longNotice": { before: writerOf("望湖楼") },
  GuildUserView: {
    ...member,
    // As a function, this reads the member map when it is called and not while the module loads.
    args: () => {
      const members = Object.values(ModelManager.GuildModel.getGuildInfo()?.memberMap ?? {});
      // Takes the first member in this position; `officer` is undefined if there is none or the
      // guild's info is missing.
      const [officer] = members.filter(({ position }) => position === GuildPosition.Manager);
      return { userData: officer };
    },
  },
  GuildLogView: member,
  GuildApplyView: member,
  "GuildApplyView:knocking": { before: founderOf("望月楼") },
  "GuildListView:notFound": {
    before: unlockGuild,
    // The text has to match no guild's name, and it must be typed before the search button is
    // tapped.
    after: async (client) => {
      await client.type("GuildListView", "input_search", "无此宗门");
      await client.tap("GuildListView", "btn_search");
    },
  },
  GuildEditHeadView: member,
  GuildEditNameView: member,
  GuildEditNoticeView: member,
  "GuildEditNoticeView:long": { before: writerOf("望溪楼") },
  GuildEditView: member,
  "GuildEditView:longNotice": { before: writerOf("望海楼") },
  GuildDonateView: member,
  "GuildDonateView:given": {
    player: "everything",
    // This replaces the `before` of `member`, so it has to open the main view itself. `given` runs
    // from 0 to 4, and each donation is awaited before the next, which uses up the day's 5.
    before: async (client) => {
      for (let given = 0; given < DONATIONS_PER_DAY; given++) await client.request("Guild_SignUp", {});
      await client.comeBack();
      await client.open("GuildMainView");
    },
  },
  GuildHelpView: { ...member, after: (client) => client.wait(4) },
  "GuildHelpView:nobody": { before: founderOf("望云楼") },
  GuildActivityEnterView: member,
} satisfies Examples;
