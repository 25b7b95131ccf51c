/*
 * Runs one fight between the squad stored in PataModel and the monsters of a tower floor, and
 * announces its end as an event with the heroes who fell. setBattleData has to come before
 * onBattleInit, which looks up the floor's row by the level set there. The squad is read once,
 * when the object is created, and serves both to field the heroes and to work out the losses.
 */
import { Dispatcher, StringUtil } from "#core";
import { BindManager, DynamicConfigData, ModelManager } from "#game";
import type { Part } from "#uikit";
import { wavesOf } from "../Battle/Const/fightRowTypes";
import type { Player } from "../Battle/Entity/Player";
import { FightPrizePanel } from "../Battle/FightPrizePanel";
import { CountdownBattle } from "../Battle/FightWindow";
import { HUNDRED_PERCENT } from "../Battle/Skill/skillEnums";
import { decimal } from "../Battle/Tools/bigNumberArithmetic";
import { HERO_PLACES } from "./PataModel";

export interface TowerResult {
  /** Hero ids. */
  deadHero: number[];
}

declare global {
  interface EventNames {
    battle_onPataBattleWin: [result: TowerResult];
    battle_onPataBattleLose: [result: TowerResult];
  }
}

const NOBODY = -1;

/** The saved squad fights the guards of a floor. */
export class BattlePata extends CountdownBattle<Part<"Pata/PataFightView">> {
  level = 0;
  deadHero: number[] = [];
  private readonly prize = BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame);
  /**
   * Keeps one entry per place, so the order still tells the place: hero 2 in place 1 and hero 5 in
   * place 3 give [2, -1, 5].
   */
  private readonly squad = HERO_PLACES.map((pos) => ModelManager.PataModel.teamData[pos]?.id ?? NOBODY);

  setBattleData(level: number) {
    this.level = level;
    this.uiCom.ui.txt_name.text = StringUtil.format(DynamicConfigData.Desc.pata_desc5, level);
    return this;
  }

  override onBattleInit() {
    const depth = ModelManager.PataModel.overDepth;
    // Undefined below the day's limit, so the fight then gets no ratios. Two floors above it, the
    // attack ratio is 1.08² = 1.1664 times HUNDRED_PERCENT.
    this.extraParam = depth && {
      monsterAttackRatio: decimal(HUNDRED_PERCENT * depth.attack),
      monsterHpRatio: decimal(HUNDRED_PERCENT * depth.hp),
    };
    this.uiCom.play("fadeIn");
    const { fightId, firstReward } = DynamicConfigData.t_Pata[this.level];
    const fight = this.fightRow(fightId);
    this.prize.setReward(firstReward);
    this.prize.setFoes(wavesOf(fight).flat());
    this.begin(fight);
  }

  override onMonsterDead(_wave: number, monsterId: number) {
    this.prize.markBeaten(monsterId);
  }

  override getBattleHeros() {
    return [this.squad.map((id) => [id, []] as const)];
  }

  override getHeroSpine({ roleId }: Player) {
    return DynamicConfigData.t_Hero[roleId]?.model;
  }

  override isOpenPetPos(slot: number) {
    // Pet slots count on after the three hero places: slot 1 asks for place 4.
    return ModelManager.PataModel.isPlaceOpen(HERO_PLACES.length + slot);
  }

  /** Ignores the id that it gets: it is the player's career id for all heroes. */
  override onHeroDead() {
    // Relies on the fallen hero having left the queue by now. Otherwise they would still count as
    // a survivor.
    const survivors = this.battleObj.battleUtil.heroQueue.getAllObj().map(({ roleId }) => roleId);
    this.deadHero = this.squad.filter((id) => id !== NOBODY && !survivors.includes(id));
  }

  override onBattleWin() {
    Dispatcher.dispatchEvent("battle_onPataBattleWin", { deadHero: this.deadHero });
  }

  override onBattleLose() {
    Dispatcher.dispatchEvent("battle_onPataBattleLose", { deadHero: this.deadHero });
  }
}
