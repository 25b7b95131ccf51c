import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType, GamePlayType } from "#game";
import { BattleCampType } from "../Const/enums";
import type { ReportSide } from "../Const/report";
import { exceeds, share, sum } from "../Tools/amounts";
import { BattleDuel, type DuelOutcome } from "./BattleDuel";

declare global {
  interface EventNames {
    battle_onManorBattleWin: [outcome: Pick<DuelOutcome, "win">];
  }
}

const { Left, Right } = BattleCampType;

/** A duel of the ladder, whose two sides are evened out. */
export class BattleArena extends BattleDuel {
  protected get fightId() {
    return DynamicConfigData.t_ArenaConst[0].fightId;
  }

  override setBossData(battleInfo: Records["BattleInfo"]) {
    const { [Left]: left, [Right]: right } = battleInfo.battleInfos;
    if (left && right) evenOut(left, right);
    return super.setBossData(battleInfo);
  }
}

/** The owner of a garden drives a thief away. */
export class BattleManor extends BattleArena {
  protected override readonly gamePlayType = GamePlayType.DrugManor;

  protected override get fightId() {
    return DynamicConfigData.t_ManorConst[0].fightId;
  }

  protected override get haste() {
    return DynamicConfigData.t_ManorConst[0].count;
  }
  protected override get hasteTitle() {
    return DynamicConfigData.Desc.manor_speed;
  }

  protected override winsOnTime(left: number, right: number) {
    return left >= right;
  }

  protected override tellEnd(win: boolean) {
    Dispatcher.dispatchEvent("battle_onManorBattleWin", { win });
  }
}

/** Brings the sides' attributes together as the first scheme says that suits their strength, or else the last. */
function evenOut(left: ReportSide, right: ReportSide) {
  const greater = (id: number) => {
    const [a, b] = [left, right].map(({ attrs }) => attrs[id]?.value ?? "0");
    return exceeds(a, b) ? a : b;
  };
  const [attack, hp] = [FightAttrType.finalAttack, FightAttrType.finalHp].map((id) => Number(greater(id)));
  const schemes = Object.values(DynamicConfigData.t_ArenaCorrect).map((scheme) => Object.values(scheme));
  const scheme = schemes.find(([{ para }]) => attack > hp * para) ?? schemes.at(-1) ?? [];
  for (const { attribute, number } of scheme) {
    const [own, other] = [left, right].map(({ attrs }) => attrs[attribute]);
    if (!own || !other) continue;
    const most = greater(attribute);
    for (const entry of [own, other]) entry.value = share(sum(entry.value, most), number);
  }
}
