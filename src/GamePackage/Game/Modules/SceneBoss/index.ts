/*
 * Hooks the boss feature into the game: its model, its windows and the binder of its battle scene.
 * Importing it is enough, because the chat channel name, the dungeon entry and the registration
 * are all set as the module loads.
 */
import { ChatTypeI, CopyType, ModelManager, registerFeature } from "#game";
import { channelNames } from "../Chat/channelNames";
import { copyEntries } from "../Copy/Page/copyEntries";
import { SceneBossBattleScene } from "./SceneBossBattleScene";
import { SceneBossMainModel } from "./SceneBossMainModel";
import { sceneBossDungeonEntry } from "./sceneBossDungeonEntry";
import * as bossPopups from "./Views/bossInfoAndNoticeViews";
import * as fightPopups from "./Views/fightWindows";
import { SceneBossPlayerView } from "./Views/Scene/SceneBossPlayerView";
import { SceneBossBattleView } from "./Views/SceneBossBattleView";
import { SceneBossMainView } from "./Views/SceneBossMainView";
import * as plunder from "./Views/scoreRobberyViews";

const { SceneBossChallengeItem: _row, ...fightViews } = fightPopups;
/**
 * This class is a duel arena and not a window, so it must stay out of `views`, whose keys are the
 * names that `ViewManager.open` takes.
 */
const { SceneBossPlunderParam: _mode, ...plunderViews } = plunder;
const views = {
  SceneBossMainView,
  SceneBossPlayerView,
  SceneBossBattleView,
  ...bossPopups,
  ...fightViews,
  ...plunderViews,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

// A function, so the name is read from the model on each call and not while modules are loading.
channelNames[ChatTypeI.SceneBoss] = () => ModelManager.SceneBossMainModel.sceneModel.getChatChanelName();
copyEntries[CopyType.SceneBossCopy] = sceneBossDungeonEntry;
registerFeature({
  models: { SceneBossMainModel },
  views,
  binders: { SceneBossBattle: SceneBossBattleScene },
});
