/*
 * Adds to the common fighter what is particular to monsters: attributes read from config tables, a
 * health bar that stays hidden until hit points change, and a delayed death. Attributes are
 * written once from the monster's row or the chapter's band, but reading them also applies the
 * reduction held by the current target. Death runs from `onDead` through a pause to `perish`,
 * which bursts the figure and clears the entity.
 */
import { DynamicConfigData, FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { CharacterState, EntityType } from "../Const/enums";
import type { MonsterRow } from "../Const/fightRowTypes";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";
import type { SkillRow } from "../Skill/skillRows";
import { ATTRIBUTES, decimal, raised, share } from "../Tools/bigNumberArithmetic";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { Entity } from "./Entity";
import { EntityBomb } from "./EntityBomb";

type Columns = Readonly<Record<string, unknown>>;

/** `t_ChapterAttr` contains final values, so its columns for attack and HP set the final attributes. */
const FINAL: { [Attribute in FightAttrType]?: FightAttrType } = {
  [FightAttrType.attack]: FightAttrType.finalAttack,
  [FightAttrType.hp]: FightAttrType.finalHp,
};

/** Also a boss. */
export class Monster extends Entity {
  override entityType = EntityType.Monster;
  /**
   * `declare` only narrows the type. A real field could overwrite with undefined what the base
   * constructor has assigned.
   */
  declare monsterConfig: MonsterRow;

  override initHp() {
    super.initHp();
    this.hpObj?.setVisible(false);
  }

  override subHp(...hit: Parameters<Entity["subHp"]>) {
    const landed = super.subHp(...hit);
    this.showBar();
    return landed;
  }

  override addHp(amount: string, isActive?: boolean) {
    super.addHp(amount, isActive);
    this.showBar();
  }

  protected showBar() {
    // The check for "0" keeps a killing blow from showing the bar again.
    if (this.isShowHpObj && this.isAlive && this.getHp() !== "0") this.hpObj?.setVisible(true);
  }

  /** Passive rules of the monster's target may weaken the attribute. */
  override getAttr(attribute: FightAttrType, fallback?: string) {
    const value = super.getAttr(attribute, fallback);
    const change = this.changeOf(attribute);
    if (!change || !Number(value)) return value;
    // The sign is taken off and put back, so that the change applies to the magnitude.
    return Number(value) < 0 ? `-${raised(value.slice(1), change)}` : raised(value, change);
  }

  override getTemporaryAttr(attribute: FightAttrType, skill?: SkillRow) {
    const value = super.getTemporaryAttr(attribute, skill);
    const change = this.changeOf(attribute);
    if (!change) return value;
    // The change is a share of `HUNDRED_PERCENT`: minus a tenth of it turns 55 into 49, rounded
    // down from 49.5. With a value of 0 there is nothing to scale, so the change itself is the
    // result.
    return value > 0 ? Math.floor((value * (HUNDRED_PERCENT + change)) / HUNDRED_PERCENT) : change;
  }

  private changeOf(attribute: FightAttrType) {
    // Looked up at each reading, so the attributes can differ as soon as the target changes.
    return this.liveTarget?.collectionSkillManager.monsterReducedAttribute.get(attribute);
  }

  override setAttackId(skillId: number) {
    for (const extra of this.extraSkillList) this.skillBag.push([extra, 0]);
    super.setAttackId(skillId);
  }

  updateAttrByConfig() {
    const columns: Columns = this.monsterConfig;
    for (const [name, attribute] of ATTRIBUTES) {
      const value = columns[name];
      if (typeof value === "number") this.setAttr(attribute, decimal(value));
    }
  }

  getAttrByChapter() {
    const chapter = LocalPlayer.chapterId;
    const bands: (Columns & { chapterId: number; chapterId2: number })[] =
      DynamicConfigData.t_ChapterAttr?.[this.monsterConfig.bossOrNot] ?? [];
    // Both ends belong to the band, and the first match wins.
    const band = bands.find(({ chapterId, chapterId2 }) => chapterId <= chapter && chapter <= chapterId2);
    if (!band) return this.updateAttrByConfig();
    for (const [name, attribute] of ATTRIBUTES) {
      const first = band[name];
      if (typeof first !== "number") continue;
      // Grows linearly from the band's first chapter: 100 with a `Mul` of 5 and a band starting at
      // 11 gives 100 + 5 * 3 = 115 in chapter 14.
      const value = decimal(first + Number(band[`${name}Mul`] ?? 0) * (chapter - band.chapterId));
      const final = FINAL[attribute];
      if (final) this.setAttr(final, share(value, DynamicConfigData.t_Chapter[chapter].attrCoefficient));
      else this.setAttr(attribute, value);
    }
  }

  override onDead() {
    this.targetObj = undefined;
    this.hpObj?.setVisible(false);
    this.figure.loop("stand");
    this.beHurtTime = BattleConfigure.MonsterDeadStayTime + 1;
    this.after(BattleConfigure.MonsterDeadStayTime, () => this.perish());
  }

  private perish() {
    this.onCallStateMachineCall(CharacterState.Dead);
    // Must precede `onClear`, because the burst still reads the monster's position, order and
    // skin.
    if (this.isInSight) EntityBomb.burst(this);
    this.onClear();
  }

  override onClear() {
    this.battleUtil.monsterQueue.delObj(this);
    super.onClear();
  }
}
