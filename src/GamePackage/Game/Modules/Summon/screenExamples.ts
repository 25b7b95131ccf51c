/*
 * Describes the states in which the summon windows are put on screen as examples: their arguments,
 * the player, and the steps before and after opening. A name after a colon marks a variant of the
 * same window. Results come from summons made through the model or by request, not from made-up
 * rewards.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, SummonTimesType, SummonType } from "#game";

const page = (type: SummonType) => ({ page: "SummonView", type });

/**
 * The reward window gets no arguments here; it opens when the summon brings its result. Variants
 * spread this object first, so that their own fields replace these. One of them clears `after`, so
 * its frames don't have to wait.
 */
const result = (type: SummonType, batch: SummonTimesType): Examples["SummonRewardView"] => ({
  before: (client) => client.open("SummonMainView", page(type)),
  open: () => ModelManager.SummonModel.doSummon(type, batch),
  after: (client) => client.wait(16),
});

export default {
  SummonMainView: { args: page(SummonType.Skill) },
  "SummonMainView:pets": { player: "tenMinutes", args: page(SummonType.Pet) },
  "SummonMainView:short": {
    args: page(SummonType.Skill),
    async before(client) {
      for (const id of [SummonTimesType.Two, SummonTimesType.Two])
        await client.request("Summon_Summon", { type: SummonType.Skill, id });
      ModelManager.SummonModel.videoSummon(SummonType.Skill);
      // Waiting for the reward window makes sure that the summon is through before going home.
      await client.screen("SummonRewardView");
      await client.goHome();
      await client.wait(3);
    },
  },
  "SummonMainView:magic": { player: "everything", args: page(SummonType.GodEquip) },
  "SummonMainView:alive": {
    args: page(SummonType.Pet),
    area: [0, 180, 720, 700],
    strip: { frames: 4, every: 0.6 },
  },
  "SummonMainView:levelUp": {
    args: page(SummonType.Pet),
    async after(client) {
      // A made-up rise shows the window without earning the level. It needs a kind other than
      // `GodEquip`, for which `SummonView` ignores the event.
      Dispatcher.dispatchEvent("Summon_LevelUp", { oldLevel: 4, newLevel: 5 });
      await client.wait(0.3);
    },
  },
  SummonRewardView: result(SummonType.Pet, SummonTimesType.Two),
  "SummonRewardView:small": { ...result(SummonType.Skill, SummonTimesType.One), player: "tenMinutes" },
  "SummonRewardView:largest": { ...result(SummonType.Skill, SummonTimesType.Two), player: "everything" },
  "SummonRewardView:ceremony": {
    ...result(SummonType.Pet, SummonTimesType.One),
    player: "everything",
    after: undefined,
    strip: { frames: 12, every: 0.17 },
  },
  "SummonRewardView:automatic": {
    ...result(SummonType.Pet, SummonTimesType.Two),
    async after(client) {
      await client.request("Summon_Summon", { type: SummonType.Pet, id: SummonTimesType.Two });
      (await client.screen("SummonRewardView")).run.startAfterManualStep();
      await client.wait(3);
    },
  },
  "SummonRewardView:magic": { ...result(SummonType.GodEquip, SummonTimesType.Two), player: "everything" },
  "SummonRewardView:single": { ...result(SummonType.GodEquip, SummonTimesType.One), player: "everything" },
  SummonVideoView: { args: { type: SummonType.Pet } },
  "SummonVideoView:usedUp": {
    args: { type: SummonType.Pet },
    async before(client) {
      const { adSummon, adSummonCd } = DynamicConfigData.t_SummonConst[0];
      // Uses up all videos of the day. The cooldown is skipped after each one, or the next request
      // would fall into it.
      for (let video = 0; video < adSummon; video++) {
        await client.request("Summon_AdvertSummon", { type: SummonType.Pet });
        await client.skip(adSummonCd);
      }
      await client.comeBack();
    },
  },
  SummonRateView: { args: { type: SummonType.Skill, level: 5 } },
  "SummonRateView:highest": { args: { type: SummonType.Pet, level: 20 } },
  "SummonRateView:magic": { args: { type: SummonType.GodEquip, level: 1 } },
} satisfies Examples;
