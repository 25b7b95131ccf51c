/*
 * Puts creatures on the field that fight on the caster's side for a limited time. `init` reads the
 * caster's attributes once, and each run of `onExecuteLogic` builds one creature from them and
 * from a monster row, then adds it to both the scene and the battle's list.
 */
import { DynamicConfigData, FightAttrType } from "#game";
import { BattleCampType } from "../Const/enums";
import type { MonsterRow } from "../Const/fightRowTypes";
import type { Entity } from "../Entity/Entity";
import { Pokemon } from "../Entity/Pokemon";
import { EffectSkill } from "./EffectSkill";

const DRAW_ORDER = 500;

/** Summons a creature at each hit time of the skill's effect. */
export class SummonSkill extends EffectSkill {
  /** The caster's, at the time of the cast. */
  declare private attrTable: ReturnType<Entity["getAllAttr"]>;

  protected override init() {
    super.init();
    this.hitNum = this.hitTime.length;
    this.attrTable = this.skillTarget.getAllAttr();
  }

  protected override onExecuteLogic() {
    const { battleUtil, skillTarget: caster, skillConfig, campType } = this;
    // For these skills `skillRange` holds the key of the monster row; without a row nothing is
    // summoned.
    const row: MonsterRow | undefined = DynamicConfigData.t_monster[skillConfig.skillRange];
    if (!row) return;
    const creature = new Pokemon();
    creature.battleUtil = battleUtil;
    creature.skillUtil = caster.skillUtil;
    creature.campType = campType;
    creature.ownerObj = caster;
    creature.entityId = row.monsterId;
    // A `skillTargetNum` of 15000 gives 15.
    creature.survivalTime = skillConfig.skillTargetNum / 1000;
    creature.effectConfig = this.effectConfig;
    creature.skillLv = this.skillLv;
    creature.init();

    // The caster's attributes come first, so that the row's own speeds, set next, replace the
    // caster's.
    creature.updateAttr(this.attrTable);
    creature.setAttr(FightAttrType.finalAttackSpeed, String(row.attackSpeed));
    creature.setAttr(FightAttrType.moveSpeed, row.moveSpeed / 100);
    creature.AttackRange = row.attackRange / 100;
    creature.setAttackId(row.monsterSkill);
    creature.initSkin(row.model);
    creature.addCompGroup(["PokemonAIComponent", "PokemonAttackComponent", "PokemonMoveComponent"]);

    const scale = row.monsterSize / 100;
    // A `monsterSize` of 150 gives 1.5, and -1.5 horizontally for the other side, which turns the
    // creature round.
    creature.skinObj?.setScale(campType === BattleCampType.Left ? scale : -scale, scale);
    creature.scale = caster.scale;
    creature.position = this.stage;
    creature.order = DRAW_ORDER;
    battleUtil.entityParent.addChild(creature);
    battleUtil.pokemonList.push(creature);
  }
}
