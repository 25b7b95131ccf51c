/*
 * Registers the small games' model and views, and ties activities 1205 and 1206 to the same enter
 * view and model, so that only their activity type differs. It also silences rolling tips while
 * the trial game runs with its window open.
 */
import { ActivityType, ModelManager, RollTips, registerFeature } from "#game";
import { Match3GameModel } from "./Match3GameModel";
import { Match3GameView } from "./Match3GameView";
import { SGameEnterView } from "./SGameEnterView";
import { YuGameView } from "./YuGameView";

const views = { SGameEnterView, Match3GameView, YuGameView };

declare global {
  interface Views extends Instances<typeof views> {}
}

const game = (actType: ActivityType) => ({
  view: "SGameEnterView",
  actType,
  gamePlayType: -1,
  model: Match3GameModel,
  dataName: "smallGame",
});

registerFeature({
  models: { Match3GameModel },
  views,
  activities: { 1205: game(ActivityType.SmallGame1), 1206: game(ActivityType.SmallGame2) },
});

RollTips.isSilent = () => {
  const { Match3GameModel: trialGame } = ModelManager;
  // Without a model this is false, so tips are shown.
  return !!trialGame?.isInSmallGame() && trialGame.isWindowOpen();
};
