import {
  addChatShare,
  BindManager,
  ChatShareType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  mainDoors,
  registerFeature,
} from "#game";
import { ArenaMainView } from "./ArenaMainView";
import { ArenaModel } from "./ArenaModel";
import { ArenaResultView } from "./ArenaResultView";
import { BattleShareChatItem, readDuel } from "./BattleShareChatItem";

const views = { ArenaMainView, ArenaResultView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ArenaModel }, views, binders: { BattleShareChatItem } });

const isOpen = ({ id }: { id: number }) => ModuleUtil.moduleOpen(id, false);

mainDoors.push({
  id: ModuleId.ArenaMainView.id,
  title: "MainUI_ArenaMainView",
  redType: "V_ArenaMain",
  checkShowFunc: () => isOpen(ModuleId.SingleArena) || isOpen(ModuleId.CrossQualifying),
  count: () => ModelManager.ArenaModel.getSingleArenaTimes(),
});

addChatShare(ChatShareType.CrossQualifyingBattle, {
  rows: "com_battleShare",
  read: readDuel,
  draw: (row, duel) => BindManager.bindBattleShareChatItem(row).setData(duel),
});
