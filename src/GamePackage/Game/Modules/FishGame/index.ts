/*
 * Registers the fishing game's models and windows, and tells the chat how to read and draw a
 * shared fish.
 */
import { addChatShare, ChatShareType, registerFeature } from "#game";
import { FishAutoModel } from "./FishAutoModel";
import { FishGameView } from "./FishGameView";
import { FishInfoView } from "./FishInfoView";
import { FishModel } from "./FishModel";
import { FishWikiModel } from "./FishWikiModel";
import { FishWikiView } from "./FishWikiView";
import { drawFish, readFish } from "./fishInChat";
import { FishLevelView, FishPlaceView } from "./fishingPlaceAndRodViews";

const views = { FishGameView, FishWikiView, FishInfoView, FishPlaceView, FishLevelView };

/**
 * The type is derived from `views`, so a window added to that object is registered and known to
 * the type checker at once.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { FishModel, FishAutoModel, FishWikiModel }, views });

addChatShare(ChatShareType.ObtainFish, { rows: "com_fishShare", read: readFish, draw: drawFish });
