/*
 * Adapts the hidden weapon model to back decorations by answering the inherited code's questions:
 * which tables, names, red dot key, event and module to use. The requests and the red dot updates
 * stay in the parent, so a change there affects both kinds.
 */
import {
  backScale,
  type CompanionRed,
  DynamicConfigData,
  ModuleId,
  type RewardEntry,
  RollTips,
  ShowcaseType,
} from "#game";
import { HiddenWeaponsModel } from "./HiddenWeaponsModel";

declare global {
  interface Models {
    BackDecorationModel: BackDecorationModel;
  }
}

/** Such as wings. */
export class BackDecorationModel extends HiddenWeaponsModel {
  /**
   * Takes `back` from the login data, where the parent takes `hiddenWeapons`. If it is absent, the
   * model keeps its current state.
   */
  override loginPlayerDataShare({ back }: Records["PlayerBaseData"]) {
    if (back) this.resetData(back);
  }

  /** @published */
  getBackScale(id = 0, fallback?: number) {
    return backScale(id, fallback);
  }

  override getModelConfigs() {
    return DynamicConfigData.t_BackModel;
  }

  override readonly place = "backDecoration";

  override getTitle() {
    return DynamicConfigData.Desc.BackDecoration_txt3;
  }

  override getHiddenWeaponsConstConfigs() {
    return DynamicConfigData.t_BackConst;
  }

  override getHiddenWeaponsLevelConfigs() {
    return DynamicConfigData.t_BackLevel;
  }

  override getSeniorAttrConfigs() {
    return DynamicConfigData.t_BackSeniorAttr;
  }

  /**
   * The parent builds its request names from this: `Back_Wear`, `Back_LevelUp` and `Back_StarUp`.
   */
  override getProtoType() {
    return "Back" as const;
  }

  override getRedType(): CompanionRed {
    return "M_BackDecoration";
  }

  override getUpdateEvent() {
    return "Battle_Update_BackDecoration" as const;
  }

  override getModelId() {
    return ModuleId.BackDecoration.id;
  }

  /**
   * Makes the inherited `reqLevelUp` open `BackDecorationStarUpgradeView`.
   */
  override getIsBack() {
    return true;
  }

  override getSpinePath() {
    return "Spine/back";
  }

  override getSpineAnim() {
    return "stand";
  }

  override setShowReward(backId: number, reward: RewardEntry) {
    RollTips.showReward([reward], null, null, null, { type: ShowcaseType.BackDecoration, backId });
  }
}
