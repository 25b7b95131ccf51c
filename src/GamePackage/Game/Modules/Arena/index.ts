/*
 * Registers the arena's models, windows and chat card with the game, and hooks them into the
 * activity list, the home screen and the chat. The callbacks read the models only when they are
 * called, so nothing here needs player data at load time.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  ArenaStatus,
  activityListStates,
  addChatShare,
  BindManager,
  ChatShareType,
  DynamicConfigData,
  homeButtons,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RollTips,
  registerFeature,
} from "#game";
import { ArenaFightView } from "./ArenaFightView";
import { ArenaMainView } from "./ArenaMainView";
import { ArenaModel } from "./ArenaModel";
import { ArenaResultView } from "./ArenaResultView";
import { ArenaTeamView } from "./ArenaTeamView";
import { ArenaTitle } from "./ArenaTitle";
import { ArenaView } from "./ArenaView";
import { BattleShareChatItem, readDuel } from "./BattleShareChatItem";
import {
  ArenaBuyItemView,
  ArenaDailyRewardView,
  ArenaRankRewardView,
  ArenaRecordView,
  ArenaRewardView,
  ArenaTipsView,
} from "./ladderRewardHistoryAndTicketViews";
import { UnseenDuelsModel } from "./UnseenDuelsModel";

/**
 * Also the source of the global Views type below, so a window added here is known there by the
 * same name.
 */
const views = {
  ArenaMainView,
  ArenaResultView,
  ArenaView,
  ArenaTeamView,
  ArenaFightView,
  ArenaBuyItemView,
  ArenaDailyRewardView,
  ArenaRankRewardView,
  ArenaRecordView,
  ArenaRewardView,
  ArenaTipsView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { ArenaModel, UnseenDuelsModel },
  views,
  binders: { ArenaTitle, BattleShareChatItem },
  activities: {
    [ModuleId.ArenaView.id]: { view: "ArenaView", actType: -1 },
    [ModuleId.CrossQualifying.id]: { view: "ArenaMainView", actType: -1 },
  },
});

activityListStates[ActivityType.Arena] = () => {
  const { ArenaModel: model } = ModelManager;
  const { arena_desc3, arena_leftTimes } = DynamicConfigData.Desc;
  // Taken when the state is built, so the refusal below goes by the status at that moment, not at
  // the tap.
  const isSettling = model.status === ArenaStatus.Reward;
  return {
    left: model.timeLeft,
    isOn: model.timeLeft > 0,
    note: model.tickets > 0 ? StringUtil.format(arena_leftTimes, model.tickets) : "",
    // True keeps the player out while rewards are settled, and tells them why.
    isEntryRefused() {
      if (isSettling) RollTips.show(arena_desc3);
      return isSettling;
    },
  };
};

const isOpen = ({ id }: { id: number }) => ModuleUtil.isOpen(id);

homeButtons.push({
  id: ModuleId.ArenaMainView.id,
  title: "MainUI_ArenaMainView",
  redType: "V_ArenaMain",
  // The button leads to both contests, so one open contest is enough to show it.
  checkShowFunc: () => isOpen(ModuleId.SingleArena) || isOpen(ModuleId.CrossQualifying),
  count: () => ModelManager.ArenaModel.getSingleArenaTimes(),
});

// What readDuel returns for a message is the duel that setData draws.
addChatShare(ChatShareType.CrossQualifyingBattle, {
  rows: "com_battleShare",
  read: readDuel,
  draw: (row, duel) => BindManager.bindBattleShareChatItem(row).setData(duel),
});
