/*
 * Sends the simulated player into fights: dungeons, towers, bosses and arenas, and back to the
 * chapter's boss after a defeat. `isDue` looks for a ticket, a red dot or a state in a model,
 * while the tower and the offer boss are due whenever their time has come. `enterCopy` is the
 * shared way to a dungeon, and `returnToWindow` leads back after a fight. The climbing and running
 * loops stop after three fights, or earlier if the last one brought no progress.
 */
import { CopyType, CrossQualifyingStatus, DynamicConfigData, ModelManager, type ModuleName } from "#game";
import { levelCopies } from "../../../sandbox/features/Copy/dungeons";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, HOME, PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routine, type Routines } from "./Routine";

export async function enterCopy(finger: Finger, id: CopyType) {
  await finger.page(PAGE.copies);
  const rows = () => finger.find("MainUICopyView", "list_copy").getRows();
  // Finds the row by its shown name, which the configuration gives for this id, so the order of
  // the list doesn't matter.
  const row = () => rows().find(({ ui }) => ui.txt_name.text === DynamicConfigData.t_CopyConst[id].name);
  await finger.touch(
    () => (finger.client.isSeen("MainUICopyView") ? row()?.ui.btn_enter : undefined),
    `copy ${id}`,
  );
  await finger.wait();
}

/**
 * Builds the routine for one dungeon. `Copy4` has an entrance window of its own, but the button
 * has the same path in both.
 */
function clearing({ id, module }: { id: CopyType; module: ModuleName }): Routine {
  return {
    module,
    serves: ["CopyLevel"],
    every: 4 * MINUTE,
    isDue: () => ModelManager.CopyModel.hasTicket(id),
    async run(finger) {
      await enterCopy(finger, id);
      await finger.enter(
        id === CopyType.Copy4 ? "CopyTrialEnterView" : "CopyEnterView",
        "copyEnter.btn_enter",
      );
    },
  };
}

/** The reward of a finished main task comes first. */
const mayClimb = (floors: number) => floors < 3 && !ModelManager.MainTaskModel.isFinished;

const copies = [...levelCopies, { id: CopyType.Copy4, module: "Contract" } as const];

/** For what the player can do in the cross-server contest now, if anything. */
function crossArenaButton() {
  const { CrossQualifyingModel: model } = ModelManager;
  const { Apply, Start } = CrossQualifyingStatus;
  // For a player who has signed up this line decides alone: there is a button if the contest runs
  // and fights are left, otherwise none.
  if (model.apply) return model.status === Start && model.getRankBattleTimes() > 0 ? "btn_go" : undefined;
  if (!model.isPlaced) return "btn_go";
  // So a placed player who hasn't signed up gets a button during `Apply` and none during `Start`.
  return model.status === Apply ? "btn_sign" : undefined;
}

const mates = () => ModelManager.TeamCopyModel.members;

export const fights: Routines = {
  ...Object.fromEntries(copies.map((copy) => [`copy${copy.id}`, clearing(copy)])),

  teamCopy: {
    module: "Copy_5",
    every: 10 * MINUTE,
    isDue: () => ModelManager.CopyModel.hasTicket(CopyType.TeamTD),
    async run(finger) {
      await enterCopy(finger, CopyType.TeamTD);
      await finger.tap("TeamReadyView", "btn_random");
      // An empty place has no `mate` and counts as not ready. After 20 waits the fight is started
      // anyway.
      for (let waits = 0; waits < 20 && !mates().every((mate) => mate?.ready); waits++) await finger.wait(1);
      await finger.enter("TeamReadyView", "actions.btn_battle");
    },
  },

  tower: {
    module: "Pata",
    serves: ["GamePlayJoin"],
    every: 3 * MINUTE,
    isDue: () => true,
    async run(finger) {
      const { PataModel } = ModelManager;
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_pata");
      await finger.tapWhileRed("PataView", "btnList.1", () => returnToWindow(finger, "PataView"));
      // `floor` holds the level before the last fight. At level 7 the check 0 < 7 lets the first
      // fight begin; a win raises the level, and 7 < 8 allows another; after a defeat 7 < 7 ends
      // the loop.
      for (let floors = 0, floor = 0; mayClimb(floors) && floor < PataModel.getPataLevel(); floors++) {
        floor = PataModel.getPataLevel();
        await finger.enter("PataView", "btn_go");
        if (finger.find("PataTeamView", "hero1").pageOf("c1") === "empty")
          await finger.tap("PataTeamView", "teamList.0");
        await finger.enter("PataTeamView", "btn_go");
        await returnToWindow(finger, "PataView");
      }
    },
  },

  spiritTrial: {
    module: "WarriorSpiritCopyView",
    every: 15 * MINUTE,
    isDue: () => !ModelManager.WarriorSpiritCopyModel.isAllCleared,
    async run(finger) {
      const { WarriorSpiritCopyModel: model } = ModelManager;
      const TRIAL = "WarriorSpiritCopyView";
      await enterCopy(finger, CopyType.WarriorSpirit);
      await finger.tapWhileRed(TRIAL, "btn_reward", () => returnToWindow(finger, TRIAL));
      // Climbs as in `tower`: up to three fights, and none after one that didn't raise the level.
      for (let floors = 0, floor = 0; mayClimb(floors) && floor < model.getCopyLv(); floors++) {
        floor = model.getCopyLv();
        await finger.enter(TRIAL, "btn_fight");
        await returnToWindow(finger, TRIAL);
      }
    },
  },

  offerBoss: {
    module: "OfferEnterView",
    every: 30 * MINUTE,
    isDue: () => true,
    async run(finger) {
      await finger.page(PAGE.copies);
      await finger.enter("MainUICopyView", "btn_offer");
      await finger.enter("OfferEnterView", "btn_challenge");
    },
  },

  sceneBoss: {
    module: "SceneBoss",
    serves: ["SceneBossCount"],
    every: 15 * MINUTE,
    isDue: hasRedDot("M_COPY_10"),
    async run(finger) {
      const { SceneBossMainModel: model } = ModelManager;
      await enterCopy(finger, CopyType.SceneBossCopy);
      await finger.enter("SceneBossMainView", "com1.btnGoto");
      await finger.wait(3);
      const { bossItems } = await finger.client.screen("SceneBossPlayerView");
      // The boss with the most HP will probably survive until the player has reached it.
      const life = (index: number) =>
        model.getBossStatus(model.sceneModel.enterSceneId, index).resurrectionTime
          ? 0
          : model.sceneModel.hpOf(index);
      // The keys are copied into an array to be sorted. A boss that waits for its resurrection
      // counts as 0: with 500, 0 and 900 the third one is chosen.
      const [index] = [...bossItems.keys()].sort((a, b) => life(b) - life(a));
      await finger.touch(() => bossItems.get(index)?.view, "a beast that is awake");
      await finger.enter("SceneBossInfo1View", "frame.btnChallenge");
      await finger.wait(8);
      await finger.enter("SceneBossPlayerView", "com3.btnChallenge");
      // All players together need some minutes to kill the valley boss. A player who leaves earlier gets the reward by
      // mail.
      for (let waits = 0; waits < 6 && model.battleModel.battleView; waits++) await finger.wait(30);
      // The battle may still go on after the last wait. Then the player leaves it, which has to be
      // confirmed.
      if (finger.see("SceneBossBattleView", "com3.btnExitBattle")) {
        await finger.enter("SceneBossBattleView", "com3.btnExitBattle");
        await finger.enter("AlertView", "yesBtn");
      }
      await returnToWindow(finger, "SceneBossPlayerView");
      await finger.tap("SceneBossPlayerView", "com3.btn_close");
    },
  },

  arena: {
    module: "SingleArena",
    serves: ["SingleArenaCount"],
    every: 20 * MINUTE,
    isDue: hasRedDot("V_SingleArena"),
    async run(finger) {
      await finger.enter(HOME, "MainUIMutual.list_showMutual.1");
      await finger.enter("SingleArenaView", "btn_go");
      await finger.enter("ArenaSelectBattleView", "list_rank.4.btn_battle");
      await returnToWindow(finger, "ArenaSelectBattleView");
    },
  },

  runChampionship: {
    module: "RunChampionship",
    every: 30 * MINUTE,
    isDue: () => ModelManager.RunChampionshipModel.isRunning,
    async run(finger) {
      const RACE = "RunChampionshipView";
      const metres = () => ModelManager.RunChampionshipModel.playerInfo?.value ?? 0;
      await enterCopy(finger, CopyType.RunChampionship);
      await returnToWindow(finger, RACE);
      // Starting at -1 allows a first run even from 0 metres. If it reaches 120, 120 > 0 allows a
      // second; if that gets no further, 120 > 120 ends the visit.
      for (let runs = 0, from = -1; runs < 3 && metres() > from; runs++) {
        from = metres();
        await finger.enter(RACE, "btn_go");
        await returnToWindow(finger, RACE);
      }
    },
  },

  crossArena: {
    module: "CrossQualifying",
    every: 30 * MINUTE,
    isDue: () => crossArenaButton() !== undefined,
    async run(finger) {
      await finger.enter(HOME, "MainUIMutual.list_showMutual.1");
      await finger.tap("ArenaMainView", "tabList1.1");
      // The button is chosen anew in every round, because a tap can change the state: once
      // `btn_go` has placed the player, `btn_sign` may follow.
      for (let taps = 0; taps < 5; taps++) {
        const button = crossArenaButton();
        if (!button) return;
        await finger.enter("CrossQualifyingView", button);
        await returnToWindow(finger, "ArenaMainView");
      }
    },
  },
};

/**
 * Challenges the chapter's boss again after a defeat. It comes back by itself only in the first chapters, or with a
 * certain privilege card.
 */
export const boss: Routine = {
  every: 45,
  serves: ["ChapterPass"],
  isDue: (finger) => finger.see(HOME, "MainUIChapter.com_title.btn_boss"),
  run: (finger) => finger.tap(HOME, "MainUIChapter.com_title.btn_boss"),
};
