/*
 * Describes how to bring each lamp-pond window onto the screen for a picture: which player to use,
 * what to do before, which arguments to open it with and, for some, what to tap afterwards. The
 * setups share two helpers, one that only starts the event and one that also plays some draws.
 */
import { ActivityMap, ActivityType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const TYPE = ActivityType.KoiDraw;
const startEvent = async (client: ClientDriver) => {
  await client.command("Activity", TYPE, 2);
  await client.give(58007, 60);
};
/**
 * One draw of ten and six single ones leave a board with 16 draws made. The big reward is chosen
 * before the first of them.
 */
const playing = async (client: ClientDriver) => {
  await startEvent(client);
  await client.request("Activity_KoiDraw_SelectKoiBigReward", { id: 1 });
  await client.request("Activity_KoiDraw_StartDraw", { isTen: true });
  for (let draw = 0; draw < 6; draw++) await client.request("Activity_KoiDraw_StartDraw", { isTen: false });
  await client.comeBack();
};
const args = () => ({ activityConfig: ActivityMap.actConfigByActType[TYPE] });
/**
 * Needs the event to be running, since the `!` assumes that the entry is found. The preview window
 * reads `showContent` from this copy.
 */
const record = () => ({ ...ModelManager.ActivityModel.actData.find(({ type }) => type === TYPE)! });

export default {
  KoiLotteryView: { player: "everything", before: playing, args },
  "KoiLotteryView:line": {
    player: "everything",
    before: playing,
    args,
    after: async (client) => {
      await client.tap("KoiLotteryView", "btn_ten");
      await client.wait(2.9);
    },
    strip: { frames: 8, every: 0.3 },
  },
  KoiBigRewardSelView: {
    player: "everything",
    before: startEvent,
    args,
    // Only marks a row. The choice isn't sent, as that takes the OK button.
    after: (client) => client.tap("KoiBigRewardSelView", "list_reward.1"),
  },
  KoiLotteryOddsView: { player: "everything", before: startEvent, args },
  KoiRankView: { player: "everything", before: startEvent, args },
  KoiRewardView: {
    player: "everything",
    before: startEvent,
    // Six prizes are one more than fits in a row, so the second row shows too.
    args: () => ({
      ...args(),
      rewards: [1, 2, 3, 4, 5, 6].map((amount) => ({ type: 3, code: 58007, amount })),
    }),
  },
  KoiPreviewView: { player: "everything", before: startEvent, args: record },
  ActTreasureTaskView_koi: { player: "everything", before: startEvent, args },
  ActTreasureGiftView_koi: { player: "everything", before: startEvent, args },
} satisfies Examples;
