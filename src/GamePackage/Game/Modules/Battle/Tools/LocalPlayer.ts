/*
 * Reads the local player's data from the models of `ModelManager` at the moment of each access and
 * stores nothing itself, so a fight that needs unchanging values must keep its own copy. Some
 * getters pass a model's value on; others reshape it for the fight. Those for worn items return
 * tuples that begin with an id, and a fixed constant when nothing is worn.
 */
import { type Appearance, AppearanceType, type FightAttrType, ModelManager, PrivilegeAddType } from "#game";
import { type Keyed, NO_MOUNT, NOT_WORN, type Slotted, type Worn } from "../Const/playerFightData";
import { BattleReportUtil } from "./BattleReportUtil";

/** Gives fights access to the data of other features. */
export class LocalPlayer {
  static get playerId() {
    return ModelManager.PlayerModel.userid;
  }

  static get roleId() {
    return ModelManager.PlayerRoleModel.roleInfo.id;
  }

  static attribute(attribute: FightAttrType) {
    return ModelManager.PlayerRoleModel.getAttrValue(attribute);
  }

  static get careerId() {
    return ModelManager.PlayerModel.getCareerId();
  }

  static get level() {
    return ModelManager.PlayerModel.level;
  }

  static get appearance(): Appearance {
    return ModelManager.PlayerModel.useAppearance;
  }

  /**
   * The defaults are evaluated on every call, so `spine()` follows a change of appearance or
   * career.
   */
  static spine(appearance = LocalPlayer.appearance, careerId = LocalPlayer.careerId) {
    return ModelManager.PlayerModel.currentSpine(appearance, careerId);
  }

  static get roleCount() {
    return Object.keys(ModelManager.PlayerRoleModel.roleInfo.roleData).length;
  }

  /** Equipped, by slot. The ids are keys of `t_SkillEquip`. */
  static get skills(): Keyed<Slotted> {
    const { SkillEquipModel: model } = ModelManager;
    const worn = Object.values(model.skillEquip);
    // The result is keyed by `pos`: an entry with id 7 in slot 2 ends up under key 2. If two
    // entries had the same `pos`, the later one would replace the earlier.
    return Object.fromEntries(worn.map(({ id, pos }) => [pos, { id, pos, level: model.getSkillLevel(id) }]));
  }

  static get skillDelays() {
    return ModelManager.SkillEquipModel.getSkillDelay();
  }

  static hasSkill(skillId: number) {
    return ModelManager.SkillEquipModel.isHaveBySkillId(skillId);
  }

  static skillsOfQuality(quality: number) {
    return ModelManager.SkillEquipModel.getOwnSkillByQuality(quality);
  }

  static skillLevel(skillId: number) {
    return ModelManager.SkillEquipModel.getSkillLevelBySkillId(skillId);
  }

  /** Skills of the equipped treasures. */
  static get collections(): readonly (readonly [skillId: number, level: number])[] {
    return ModelManager.CollectionModel.getAllCollectSkillId();
  }

  /** In use, by slot. */
  static get pets(): Keyed<{ pos: number; id: number }> {
    return ModelManager.PetModel.petEquip;
  }

  static petLevel(petId: number) {
    return ModelManager.PetModel.getPetLevel(petId);
  }

  static get mount(): Worn {
    const { MountModel: model } = ModelManager;
    const [, id, skills] = model.getMountByRoleid();
    // `||` also turns skills of 0 into -1, while `??` replaces just a missing animation, so an
    // animation of 0 is kept. For id 12 with skills 0 and no animation the result is [12, -1, -1].
    return id ? [id, skills || -1, model.getMountModelAnimation() ?? -1] : NO_MOUNT;
  }

  static get hiddenWeapon(): Worn {
    const [, id, skills] = ModelManager.HiddenWeaponsModel.getHiddenWeaponsByRoleid();
    return id ? [id, skills || -1] : NOT_WORN;
  }

  static get backDecoration(): Worn {
    const [, id, skills] = ModelManager.BackDecorationModel.getHiddenWeaponsByRoleid();
    return id ? [id, skills || -1] : NOT_WORN;
  }

  static get godEquip(): Worn {
    const pieces = ModelManager.MagicEquipModel.worn.map(({ itemData }) => ({
      code: itemData.getItemCode(),
    }));
    const appearanceId = LocalPlayer.appearance[AppearanceType.GodEquip1]?.useId ?? 0;
    // The worn pieces decide whether there is anything to show, not the appearance: with pieces
    // but no appearance chosen, the tuple starts with 0 and still carries the skills.
    return pieces.length > 0 ? [appearanceId, BattleReportUtil.getGodEquipSkills(pieces)] : NO_MOUNT;
  }

  static get chapterId() {
    return ModelManager.ChapterModel.ChapterId;
  }

  /** Percentage by which the stages of HP loss last longer. */
  static get chaseStageBonus() {
    return ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.RunChampionship2);
  }

  /**
   * A setting other than the number 1 counts as off. `ShakesAndSounds.shake` asks anew for each
   * shake, so a change takes effect from the next one.
   */
  static get isScreenShakeEnabled() {
    return ModelManager.SettingModel.data.blink === 1;
  }
}
