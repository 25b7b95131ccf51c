/*
 * Describes for each screen the player, the arguments and the steps that bring up an example of
 * it. Names with a colon are variants of the same screen. The helpers build the entries for fights
 * and use up tickets where a screen should appear without them.
 */
import { CopyType, DynamicConfigData, ModelManager, MoneyType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { Copy1, Copy2, Copy3, Copy4, MountCopy } = CopyType;

/** So that only videos are left. */
async function useUpTickets(client: ClientDriver, id: CopyType) {
  // Each sweep must lower the model's count, or the loop doesn't end.
  while (ModelManager.CopyModel.getCopyTimesLeft(id) > 0)
    await client.request("Copy_Sweep", { id, level: 1 });
}

const fight = (id: CopyType, seconds: number) => ({
  args: { id, level: 2 },
  after: (client: ClientDriver) => client.wait(seconds),
});

/**
 * The later `args` replaces the one from `fight`, so `hardFight(Copy1, 3)` means level 3 and a
 * wait of 3 seconds.
 */
const hardFight = (id: CopyType, seconds: number) => ({ ...fight(id, seconds), args: { id, level: 3 } });

export default {
  MainUICopyView: { before: (client) => useUpTickets(client, Copy2) },
  "MainUICopyView:locked": { player: "fresh" },
  "MainUICopyView:end": {
    player: "everything",
    after: (client) => client.find("MainUICopyView", "list_copy").scrollPane?.scrollBottom(),
  },
  CopyEnterView: { args: { id: Copy1 } },
  "CopyEnterView:mount": { args: { id: MountCopy }, before: (client) => useUpTickets(client, MountCopy) },
  CopyTrialEnterView: { player: "everything", args: { id: Copy4 } },
  CopyConsumeVideoView: { args: { copyId: Copy3 } },
  CopyFightView: hardFight(Copy1, 3),
  "CopyFightView:gold": hardFight(Copy2, 3),
  "CopyFightView:treasure": hardFight(Copy3, 4),
  "CopyFightView:trial": fight(Copy4, 6),
  MountFightView: {
    ...fight(MountCopy, 0),
    // Replaces the wait from `fight`, so the 0 given there has no effect. Slots count from
    // `item0`, so `item3` appears with the fourth skill; the tap then opens its tip.
    async after(client) {
      await client.until(() => client.isSeen("MountFightView", "item3"), "four skills", 60);
      await client.wait(1);
      await client.tap("MountFightView", "item3");
    },
  },
  MountCopySelectView: {
    // A function, so that the table is read when it is called and not while this module loads.
    args: () => ({ skills: [3, 11, 8].map((id) => DynamicConfigData.t_MountCopySkill[id].skillId) }),
  },
  CopyFailedView: { after: (client) => client.wait(1.2) },
  CopyRewardView: {
    args: () => ({ reward: DynamicConfigData.t_LampTrials[6].reward, boxNum: 6, hpNum: "4826000" }),
  },
  CopyResultView: { args: { copyId: Copy2, moneyCode: MoneyType.Gold, moneyAmount: 86_400 } },
} satisfies Examples;
