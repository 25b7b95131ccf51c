/*
 * Runs the arena duel and its variant for herb gardens on top of `BattleDuel`. `setBossData` evens
 * out the attributes before the base class gets them, and `onBattleInit` creates the assisting
 * heroes. From then on `onLoopBattleSkillSpeak` drives them, and they report back through
 * `onBattleSkillSpeak` and `onUpdateAssistHeroSkillState`. `BattleManor` keeps this course and
 * replaces the table values, the rule for a timeout and the final event.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType, GamePlayType } from "#game";
import { type BattleAssistHeroState, BattleCampType } from "../Const/enums";
import type { ReportSide } from "../Const/playerFightData";
import { exceeds, share, sum } from "../Tools/bigNumberArithmetic";
import { AssistHeroes } from "./AssistHeroes";
import { BattleDuel, type DuelOutcome } from "./BattleDuel";

declare global {
  interface EventNames {
    battle_onManorBattleWin: [outcome: Omit<DuelOutcome, "rand">];
  }
}

const { Left, Right } = BattleCampType;

/** `elapsed` and `total` are milliseconds of the current state. */
type ShowHelper = (
  camp: BattleCampType,
  pos: number,
  state: BattleAssistHeroState,
  elapsed: number,
  total: number,
) => void;

/** The attributes of the two sides are brought closer together, and further heroes assist. */
export class BattleArena extends BattleDuel {
  /** Set by the window. */
  showAssistHero?: ShowHelper;
  private helpers?: AssistHeroes;

  protected get fightId() {
    return DynamicConfigData.t_ArenaConst[0].fightId;
  }

  /** Milliseconds after the start of the fighting. */
  getAssistHeroFirstSkillTime(pos: number) {
    return DynamicConfigData.t_ArenaAssist[pos]?.CD ?? 0;
  }

  /**
   * Helpers compare with battle time, which includes the face-off, so its length is added. With a
   * face-off of 2 seconds and a `CD` of 3000, the first strike is due at 5000.
   */
  override onBattleInit() {
    const faceOffMs = 1000 * this.faceOffSeconds;
    this.helpers = new AssistHeroes(
      this.battleObj,
      this.getBattleReportData().battleInfos,
      (pos) => faceOffMs + this.getAssistHeroFirstSkillTime(pos),
    );
    super.onBattleInit();
  }

  override onLoopBattleSkillSpeak(dt: number) {
    super.onLoopBattleSkillSpeak(dt);
    this.helpers?.update();
  }

  /** With speech bubbles. In the arena only those of assisting heroes. */
  protected announcesSkills(order: number) {
    // Assisting heroes pass their `pos` as `order`.
    return order > 0;
  }

  override onBattleSkillSpeak(camp: BattleCampType, order: number, heroId: number, skillId: number) {
    if (this.announcesSkills(order)) super.onBattleSkillSpeak(camp, order, heroId, skillId);
  }

  override onUpdateAssistHeroSkillState(
    camp: BattleCampType,
    pos: number,
    _heroId: number,
    state: BattleAssistHeroState,
    _skillId: number,
    elapsed: number,
    total: number,
  ) {
    this.showAssistHero?.(camp, pos, state, elapsed, total);
  }

  /**
   * The entries are changed in place, so a second call with the same data would even them out
   * again.
   */
  override setBossData(battleInfo: Records["BattleInfo"]) {
    const { [Left]: left, [Right]: right } = battleInfo.battleInfos;
    if (left && right) evenOut(left, right);
    return super.setBossData(battleInfo);
  }
}

/** The owner of a herb garden fights a thief. */
export class BattleManor extends BattleArena {
  protected override readonly gamePlayType = GamePlayType.DrugManor;

  protected override get fightId() {
    return DynamicConfigData.t_ManorConst[0].fightId;
  }

  protected override get fastSpeed() {
    return DynamicConfigData.t_ManorConst[0].count;
  }
  protected override get fastSpeedTitle() {
    return DynamicConfigData.Desc.manor_speed;
  }

  protected override announcesSkills() {
    return true;
  }

  /**
   * A tie counts as a win for the left side.
   */
  protected override winsOnTime(left: number, right: number) {
    return left >= right;
  }

  protected override dispatchEnd(win: boolean) {
    Dispatcher.dispatchEvent("battle_onManorBattleWin", { win, fight: this });
  }
}

/** `t_ArenaCorrect` says which attributes are evened out, and how far, by the ratio of attack to hit points. */
function evenOut(left: ReportSide, right: ReportSide) {
  // A missing attribute counts as 0. The values stay strings, because large ones would lose digits
  // as numbers.
  const greater = (id: number) => {
    const [a, b] = [left, right].map(({ attrs }) => attrs[id]?.value ?? "0");
    return exceeds(a, b) ? a : b;
  };
  // The two maxima may come from different players. Rounding to a number is acceptable here, since
  // only their ratio matters.
  const [attack, hp] = [FightAttrType.finalAttack, FightAttrType.finalHp].map((id) => Number(greater(id)));
  const schemes = Object.values(DynamicConfigData.t_ArenaCorrect).map((scheme) => Object.values(scheme));
  // The first scheme whose `para` is below the ratio applies, otherwise the last. With attack 300,
  // hit points 1000 and `para` 0.5, then 0.2, the second is chosen, as 300 exceeds 200 but not
  // 500.
  const scheme = schemes.find(([{ para }]) => attack > hp * para) ?? schemes.at(-1) ?? [];
  for (const { attribute, number } of scheme) {
    const [own, other] = [left, right].map(({ attrs }) => attrs[attribute]);
    if (!own || !other) continue;
    // Must be read before the loop, which overwrites the values it is taken from.
    const max = greater(attribute);
    // If `number` stands for one half, 100 and 60 become 100 and 80: the greater value stays and
    // the gap halves.
    for (const entry of [own, other]) entry.value = share(sum(entry.value, max), number);
  }
}
