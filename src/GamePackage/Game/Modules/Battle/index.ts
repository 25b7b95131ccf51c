import { registerFeature } from "#game";
import "./Components";
import { BattleScene } from "./Scene/BattleScene";

registerFeature({ binders: { Battle: BattleScene } });
