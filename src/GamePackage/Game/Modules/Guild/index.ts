/*
 * Connects the guild module to the rest of the game when it is imported. It registers the model
 * and the views, and adds a home button for guild activities, a chat row for help requests and an
 * opening condition based on the guild's level. The conditions are passed as functions, so they
 * read the model when asked and not at import.
 */
import {
  addChatShare,
  addOpenCondition,
  ChatShareType,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleOpenConditionType,
  registerFeature,
} from "#game";
import { isAnyActivityOpen } from "./activityHoursAndReminder";
import { GuildActDayView, GuildActivityEnterView, GuildActWeekView } from "./calendarViews";
import { GuildDonateView, GuildHelpView } from "./donateAndHelpViews";
import { GuildEditHeadView, GuildEditNameView, GuildEditNoticeView, GuildEditView } from "./editViews";
import { GuildMainView } from "./GuildMainView";
import { GuildModel } from "./GuildModel";
import { drawHelp, readHelp } from "./helpRequestInChat";
import { GuildCreateView, GuildListView } from "./joinOrCreateGuildViews";
import { GuildDetailView, GuildsView } from "./otherGuildsViews";
import {
  GuildApplyView,
  GuildInfoView,
  GuildLogView,
  GuildMemberView,
  GuildUserView,
} from "./overviewMembersAndLogViews";

/**
 * The keys are the names by which `ViewManager.open` finds a view, so renaming a class here
 * changes the name that callers must use.
 */
const views = {
  GuildActDayView,
  GuildActivityEnterView,
  GuildActWeekView,
  GuildApplyView,
  GuildCreateView,
  GuildDetailView,
  GuildDonateView,
  GuildEditHeadView,
  GuildEditNameView,
  GuildEditNoticeView,
  GuildEditView,
  GuildHelpView,
  GuildInfoView,
  GuildListView,
  GuildLogView,
  GuildMainView,
  GuildMemberView,
  GuildUserView,
  GuildsView,
};

declare global {
  // Derives the types of the views from the object above, so a view added there is known by name
  // everywhere without a second list.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GuildModel }, views });

homeButtons.push(
  homeButtonOf("GuildActEnter", "MainUI_GuildActEnter", {
    place: "passing",
    // Membership is checked first; without a guild the activity hours aren't looked at.
    checkShowFunc: () => ModelManager.GuildModel.guildHave && isAnyActivityOpen(),
  }),
);

addChatShare(ChatShareType.GuildHelpShare, { rows: "com_guildHelpShare", read: readHelp, draw: drawHelp });

// Lets other modules be opened by guild level. The level is read at each check, so a rise counts
// without registering again.
addOpenCondition(ModuleOpenConditionType.GuildLevel, {
  reached: () => ModelManager.GuildModel.level,
  describe: "moduleOpen_tips9",
});
