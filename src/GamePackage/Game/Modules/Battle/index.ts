import { registerFeature } from "#game";
import "./Components";
import { BattleScene } from "./Scene/BattleScene";
import "./Skill/components";

registerFeature({ binders: { Battle: BattleScene } });
