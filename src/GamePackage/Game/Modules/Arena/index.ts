import { addChatShare, BindManager, ChatShareType, registerFeature } from "#game";
import { ArenaMainView } from "./ArenaMainView";
import { ArenaModel } from "./ArenaModel";
import { ArenaResultView } from "./ArenaResultView";
import { BattleShareChatItem, readDuel } from "./BattleShareChatItem";

const views = { ArenaMainView, ArenaResultView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ArenaModel }, views, binders: { BattleShareChatItem } });

addChatShare(ChatShareType.CrossQualifyingBattle, {
  rows: "com_battleShare",
  read: readDuel,
  draw: (row, duel) => BindManager.bindBattleShareChatItem(row).setData(duel),
});
