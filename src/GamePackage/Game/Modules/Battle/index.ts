import { publish } from "#engine";
import { registerFeature } from "#game";
import "./Components";
import { BattleConfigure } from "./Const/BattleConfigure";
import { ArenaTransitionCom } from "./Duel/ArenaTransitionCom";
import { BattleScene } from "./Scene/BattleScene";
import { RollBgCom } from "./Scene/RollBgCom";
import "./Skill/skillAndBuffComponents";
import { ActiveSkillPanelCom } from "./Skill/Panel/ActiveSkillPanelCom";
import { SkillSpeakCom } from "./Skill/Panel/SkillSpeakCom";

declare global {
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

publish({ BattleConfigure });
