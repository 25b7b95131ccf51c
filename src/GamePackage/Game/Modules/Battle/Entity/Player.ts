import { FightAttrType } from "#game";
import { BattleRestartType, CharacterState, EntityType, HeroKind } from "../Const/enums";
import type { ReportRole, ReportSide } from "../Const/playerFightData";
import type { AttrValue } from "../Manager/AttributeManager";
import { BuffUtil } from "../Skill/BuffUtil";
import { BuffMoment, BuffTriggerType } from "../Skill/skillEnums";
import { skillRow } from "../Skill/skillRows";
import { BattleObjPoolUtil, type BattleSpine } from "../Tools/BattleObjPoolUtil";
import { BattleReportUtil } from "../Tools/BattleReportUtil";
import { ATTRIBUTES, capped, difference } from "../Tools/bigNumberArithmetic";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { Entity } from "./Entity";

const LEVEL_UP = { path: "Spine/UI/juese_shengji", animation: "sj_up", order: 1, maxEffects: 3 };

/** A hero: the player's own, another player's, or a clone of either. */
export class Player extends Entity {
  override entityType = EntityType.Hero;
  kind = HeroKind.Own;
  /** 0 for clones, and for heroes with a `record`. */
  roleId = 0;
  /** Of a clone, in seconds. */
  survivalTime = 1;
  /**
   * First `HitStage` of the hero's next flying magic weapon. 0: it attacks at once; -1: it first waits for its
   * cooldown.
   */
  godHitStage = 0;
  roleQuality = 1;

  private upAttrEffectList: BattleSpine[] = [];
  private effectIndex = 0;

  get isAssistHero() {
    return this.kind === HeroKind.Clone;
  }

  get isGuest() {
    return this.kind === HeroKind.Guest;
  }

  playUpAttrEffect() {
    const { path, animation, order, maxEffects } = LEVEL_UP;
    const light = (this.upAttrEffectList[this.effectIndex] ??= this.addChild(
      BattleObjPoolUtil.takeSpine(path),
    ));
    light.order = order;
    light.setAnimationSpeed(this.battleUtil.getBattleSpeed());
    light.setAnimation(0, animation, false);
    this.effectIndex = (this.effectIndex + 1) % maxEffects;
  }

  updateAttribute(restart = BattleRestartType.Start) {
    this.level = LocalPlayer.level;
    this.equipSkills = LocalPlayer.skills;
    const skills = BattleReportUtil.getBattleHeroSkill({ career: { careerId: this.careerId } });
    this.setAttributesAndSkills((attribute) => LocalPlayer.attribute(attribute), skills);
    if (restart === BattleRestartType.ChangeRole)
      for (const skillId of skills) {
        const [now, , coolDown] = this.getInbornSkillCD(skillId);
        this.updateSkillCDData(skillId, [now, 0, coolDown]);
      }
    if (restart !== BattleRestartType.UpRole) this.updateStartBuff();
  }

  updateReportAttribute(attrs: ReportSide["attrs"], role: ReportRole) {
    this.setAttributesAndSkills(
      (attribute) => attrs[attribute]?.value ?? "0",
      BattleReportUtil.getBattleHeroSkill(role),
    );
    this.updateStartBuff();
  }

  /** The battle scene sets the walking speed. */
  private setAttributesAndSkills(read: (attribute: FightAttrType) => AttrValue, careerSkills: number[]) {
    for (const [, attribute] of ATTRIBUTES)
      if (attribute !== FightAttrType.moveSpeed) this.setAttr(attribute, read(attribute));
    this.skillBag = [...careerSkills, ...this.extraSkillList].map((skillId) => [skillId, 0]);
  }

  /** From the hero's own skills. The leading hero gets them again after each run to a wave. */
  updateStartBuff() {
    for (const [skillId] of this.skillBag) {
      const skill = skillRow(skillId);
      if (skill?.addBuffTime === BuffMoment.BattleStart)
        BuffUtil.playBuff(this, skill, this, skill.addBuff, 1, BuffTriggerType.Skill);
    }
  }

  /** Called when a wave or a duel begins. */
  useSkillByBatch() {
    if (!this.isValid || !this.targetObj?.isValid) return;
    for (const skillId of this.collectionSkillManager.useSkillByBatchData)
      this.cast(skillId, this.battleUtil.getSkillLv(this, skillId));
  }

  /** In a replay the recorded winner always keeps a hit point, in case the replay differs from the original fight. */
  override loseHp(amount: string) {
    const isWinner = this.battleUtil.recordedWinner === this.campType && !this.isAssistHero;
    super.loseHp(isWinner ? capped(amount, difference(this.getHp(), 1)) : amount);
  }

  /**
   * The hero doesn't fall if the fight is already over, or if this object was reused for a hero of the next line-up.
   */
  override onDead() {
    this.targetObj = undefined;
    for (const hero of this.battleUtil.allHeroes)
      if (hero !== this && hero.isAssistHero && hero.leaderObj === this)
        hero.stateMachine.setState(CharacterState.Dead);
    if (!this.onCallStateMachineCall(CharacterState.Dead)) return;
    this.figure.fall();
    this.onClear();
  }

  override onClear() {
    for (const light of this.upAttrEffectList.splice(0)) BattleObjPoolUtil.returnSpine(light);
    for (const queue of this.battleUtil.heroQueues) queue.delObj(this);
    super.onClear();
  }
}
