/*
 * Connects the team dungeon to the rest of the game as a side effect of being imported: it
 * registers the model, the windows and the battle scene, adds the chat invitation, and fills in
 * the dungeon's entry in the copy list.
 */
import { addChatShare, ChatShareType, CopyType, ModelManager, registerFeature } from "#game";
import { copyEntries } from "../Copy/Page/copyEntries";
import { InviteFriendView, TeamPetChangeView } from "./choosePetAndInviteViews";
import { TeamCopyFightView, TeamCopySucessView } from "./fightViews";
import { TeamBattleScene } from "./TeamBattleScene";
import { TeamCopyModel } from "./TeamCopyModel";
import { TeamReadyView } from "./TeamReadyView";
import { drawInvitation, readInvitation } from "./teamInvitation";

/**
 * The keys are the names that ViewManager.open expects, so renaming a class here changes its
 * window's name.
 */
const views = { InviteFriendView, TeamCopyFightView, TeamCopySucessView, TeamPetChangeView, TeamReadyView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { TeamCopyModel }, views, binders: { TeamBattle: TeamBattleScene } });

addChatShare(ChatShareType.Team, { rows: "com_teamHelpShare", read: readInvitation, draw: drawInvitation });

copyEntries[CopyType.TeamTD] = {
  draw(row) {
    row.setPages({ typeCtrl: "level" });
    row.ui.txt_lv.text = `${ModelManager.TeamCopyModel.highestOpen}`;
  },
  enter({ id }) {
    const { CopyModel, TeamCopyModel } = ModelManager;
    // Without a ticket no room is opened.
    if (CopyModel.requireTicket(id)) TeamCopyModel.openRoom(TeamCopyModel.highestOpen);
  },
};
