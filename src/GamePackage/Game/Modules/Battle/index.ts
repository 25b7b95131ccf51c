/*
 * Makes the battle's components known to the rest of the game when it is imported: it registers
 * classes under the names of the parts that they bind, and publishes two classes through the
 * engine. Some imports are there only for their side effects.
 */
import { publish } from "#engine";
import { registerFeature } from "#game";
import "./Components";
import { BattleConfigure } from "./Const/BattleConfigure";
import { ArenaTransitionCom } from "./Duel/ArenaTransitionCom";
import { House } from "./Entity/thiefStakeAndHouse";
import { BattleScene } from "./Scene/BattleScene";
import { RollBgCom } from "./Scene/RollBgCom";
import "./Skill/skillAndBuffComponents";
import { ActiveSkillPanelCom } from "./Skill/Panel/ActiveSkillPanelCom";
import { SkillSpeakCom } from "./Skill/Panel/SkillSpeakCom";

declare global {
  // The keys must match those passed to `registerFeature` below.
  interface Binders {
    Battle: BattleScene;
    RollBgCom: RollBgCom;
    ActiveSkillPanelCom: ActiveSkillPanelCom;
    SkillSpeakCom: SkillSpeakCom;
  }
}

registerFeature({
  binders: { Battle: BattleScene, RollBgCom, ActiveSkillPanelCom, SkillSpeakCom, ArenaTransitionCom },
});

// No battle contains a `House` so far; patch scripts can add one.
publish({ BattleConfigure, House });
