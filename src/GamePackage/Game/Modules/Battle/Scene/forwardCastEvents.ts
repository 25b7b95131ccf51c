/*
 * Connects events of a battle's event utility to their handlers: a cast or an assist hero's state
 * goes to the battle's parameters, and a cooldown cut goes to the main skill panel and the virtual
 * ones.
 */
import { AssetUtil } from "#core";
import type { BattleScene } from "./BattleScene";

export function forwardCastEvents(scene: BattleScene) {
  const { battleUtil, battleParam, skillPanelCom } = scene;
  const { eventUtil } = battleUtil;
  eventUtil.on("HeroUseSkill", (...cast) => {
    if (AssetUtil.language === "CN" && battleUtil.isShown) battleParam.onBattleSkillSpeak(...cast);
  });
  eventUtil.on("AssistHeroState", (...state) => battleParam.onUpdateAssistHeroSkillState(...state));
  // Built anew for each event, so a virtual panel that the scene gains later gets the cut too.
  const skillPanels = () => [skillPanelCom, ...scene.virtualPanels];
  eventUtil.on("Battle_Reduce_All_SkillCD", (cut) => {
    for (const panel of skillPanels()) panel.onBattleReduceAllSkillCD(cut);
  });
  eventUtil.on("Battle_Reduce_SkillCD", (cut) => {
    for (const panel of skillPanels()) panel.onBattleReduceSkillCD(cut);
  });
  eventUtil.on("Battle_Reduce_LongSkillCD", (cut) => {
    for (const panel of skillPanels()) panel.onBattleReduceLongSkillCD(cut);
  });
}
