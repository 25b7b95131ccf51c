/*
 * Registers the club's model and window, and adds a button to the home screen that shows only if
 * hasClub, the published content and AgentConfiger all allow it.
 */
import { hasClub, homeButtonOf, homeButtons, registerFeature } from "#game";
import { AgentConfiger } from "#login";
import { clubContent } from "./clubContent";
import { GameClubModel } from "./GameClubModel";
import { GameClubView } from "./GameClubView";

const views = { GameClubView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GameClubModel }, views });

homeButtons.push(
  homeButtonOf("GameClub", "GameClub_desc1", {
    redType: "M_GAME_CLUB",
    checkShowFunc: () => hasClub() && Object.keys(clubContent()).length > 0 && AgentConfiger.showGameClub(),
  }),
);
