import { BaseModel, Dispatcher } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  RedManager,
  RedUpdateManager,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    TalentModel: TalentModel;
  }
  interface RedDots {
    /** By tree, then by talent. */
    [talent: `V_Talent_upgrade_${number}` | `V_Talent_upgrade_${number}_${number}`]: true;
  }
}

export interface Talent {
  talentId: number;
  type: number;
  lock: readonly number[];
}

export const TREES = {
  1: { module: ModuleId.Talent.id, money: MoneyType.Talent },
  2: { module: ModuleId.Talent_High.id, money: MoneyType.TalentBreak },
};
export type Tree = keyof typeof TREES;

export const treeKey = (tree: number) => `V_Talent_upgrade_${tree}` as const;
export const talentKey = ({ type, talentId }: Talent) => `${treeKey(type)}_${talentId}` as const;

/** The levels of the player's talents in both trees. */
export class TalentModel extends BaseModel {
  talentData: Record<number, Records["TalentRecord"]> = {};
  private byId?: Map<number, Talent>;

  loginPlayerDataShare({ talent }: Records["PlayerBaseData"]) {
    this.setLoginTalentData(talent);
  }

  setLoginTalentData(data?: Records["Talents"]) {
    if (!data) return;
    this.talentData = data.talentData ?? {};
    this.redCheck();
  }

  reqLevelUp(id: number, onRaised: () => void) {
    const raised = ({ talent }: Requests["Talent_LevelUp"]["reply"]) => {
      this.talentData[id] = talent;
      this.redCheck();
      Dispatcher.dispatchEvent("talent_change");
      onRaised();
    };
    // On a slow line a quick finger asks for more levels than there are: that needs no word.
    RPCReq.sendEach("Talent_LevelUp", { id }, raised, () => !this.getIsFullById(id));
  }

  reqReset(tree: Tree, onReset: () => void) {
    RPCReq.send("Talent_ResetTalent", { type: tree }, () => {
      for (const record of this.recordsOf(tree)) record.level = 0;
      Dispatcher.dispatchEvent("talent_change");
      onReset();
    });
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (Object.values(TREES).some(({ money }) => changed[money])) this.redCheck();
  }

  module_open(_event: string, id: number) {
    if (Object.values(TREES).some(({ module }) => module === id)) this.redCheck();
  }

  /** From the lowest floor up, each by id. */
  floorsOf(tree: Tree): Talent[][] {
    return Object.values(DynamicConfigData.t_Talent[tree]).map((floor) => Object.values(floor));
  }

  getConfigById(id: number) {
    this.byId ??= new Map(
      [...this.floorsOf(1), ...this.floorsOf(2)].flat().map((row) => [row.talentId, row]),
    );
    return this.byId.get(id);
  }

  getAttrConfigById(id: number) {
    return DynamicConfigData.t_TalentAttr[id];
  }

  getTalentLevelById(id: number) {
    return this.talentData[id]?.level ?? 0;
  }

  getIsFullById(id: number) {
    const row = this.getAttrConfigById(id);
    if (!row) console.log("config not found", id);
    return !!row && this.getTalentLevelById(id) >= row.levelMax;
  }

  getIsUnlockedById(id: number) {
    return !!this.getConfigById(id)?.lock.every((other) => this.getIsFullById(other));
  }

  canRise(id: number) {
    return this.getIsUnlockedById(id) && !this.getIsFullById(id);
  }

  isNoActive(tree: Tree) {
    return this.recordsOf(tree).every(({ level }) => level === 0);
  }

  getLevelEffect(id: number, level: number) {
    const { initialAtt, levelAdd, levelMax } = this.getAttrConfigById(id);
    const [base] = initialAtt;
    return { id: base.id, value: base.value + levelAdd[0].value * (Math.min(level, levelMax) - 1) };
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  private _redCheck() {
    for (const tree of [1, 2] as const) {
      const isOpen = ModuleUtil.moduleOpen(TREES[tree].module, false);
      const talents = this.floorsOf(tree).flat();
      const lit = talents.filter(
        ({ talentId: id }) =>
          isOpen &&
          this.canRise(id) &&
          ModelManager.PlayerModel.isCostEnough(this.getAttrConfigById(id).cost, false),
      );
      for (const talent of talents) RedManager.updateValue(talentKey(talent), lit.includes(talent));
      RedManager.updateValue(treeKey(tree), lit.length > 0);
    }
  }

  private recordsOf(tree: Tree) {
    return Object.values(this.talentData).filter(({ id }) => this.getConfigById(id)?.type === tree);
  }
}
