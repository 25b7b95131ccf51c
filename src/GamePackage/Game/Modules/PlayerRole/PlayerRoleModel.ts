import { BaseModel, Dispatcher } from "#core";
import {
  AttrbuteConfiger,
  BigNumUtil,
  ConstConfiger,
  DynamicConfigData,
  earnByVideo,
  FightAttrType,
  MathUtil,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
  VideoPurpose,
} from "#game";
import { AdSwitch, SDKUtil } from "#login";
import { type OnFailed, PHPUtil, RPCReq } from "#net";
import { globals } from "../../../../main/globals";
import { settings } from "../../../../settings";
import { levelCap, RoleStatus, stageBonus } from "./heroStages";

declare global {
  interface EventNames {
    fightPoint_change: [before: string, now: string];
    player_playerStage: [roleId: number];
  }
  interface Models {
    PlayerRoleModel: PlayerRoleModel;
  }
  interface RedDots {
    M_ROLE_UPGRADE: true;
  }
}

export type RoleRecord = Records["RoleRecord"];
type ShownAttributes = Record<"baseList" | "advanceList" | "finalList", { att: number; sort: number }[]>;

const { attack, hp, hpRecover, finalAttack, finalHp, finalHpRecover, attackPercent, hpPercent } =
  FightAttrType;
/** Their values may be too large for a JavaScript number. */
const POINTS = [attack, hp, hpRecover, finalHpRecover, finalAttack, finalHp];
const GATE_OPEN = 1;

/** The server calculates the total attributes and the combat power. */
export class PlayerRoleModel extends BaseModel {
  roleInfo: Required<Records["RoleInfo"]> = { id: 0, roleData: {}, attrs: {}, isAd: false, ingoreAd: false };
  attrsValue: Pushes["Role_UpdateAttr"]["attrs"] = {};
  combat = "0";
  /** Announced by the last popup; before the first one, from the first push. */
  private oldCombat = "0";
  /** While this is above `GATE_OPEN`, each push about the combat power lowers it by 1 instead of showing a popup. */
  private showCombat = GATE_OPEN;
  private readonly popupPausers = new Set<unknown>();
  /** Number of digits in the combat power that was last reported to the backend. */
  private oldFightPointDigitals = 0;
  private lastUpdateData?: Pushes["Role_UpdateAttr"];
  private attrShowIdDic?: ShownAttributes;

  loginPlayerDataInit({ baseData: { role } }: Pushes["Login_PlayerData"]) {
    const { id = 0, roleData = {}, attrs = {}, isAd = false, ingoreAd = false } = role ?? {};
    this.roleInfo = { id, roleData, attrs, isAd, ingoreAd };
    const adSwitch = SDKUtil.getAdSwitch();
    const adSwitchKey = settings.ownAdSwitchAgents.includes(globals.__AGENT_CODE__)
      ? "AdvSwitch2"
      : "AdvSwitch";
    SDKUtil.ingoreAd = ingoreAd || adSwitch === AdSwitch.AdFree;
    SDKUtil.useDuanZiAd = ConstConfiger.getValueByKey(adSwitchKey) === 0 || adSwitch === AdSwitch.OwnWindow;
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  module_open(_event: string, moduleId: number) {
    if (moduleId === ModuleId.PlayerRole.id) this.redCheck();
  }

  Role_UpdateAttr(_event: string, push?: Pushes["Role_UpdateAttr"]) {
    if (!push) return;
    const before = this.combat;
    this.lastUpdateData = push;
    this.attrsValue = push.attrs;
    this.combat = push.combat;
    const isBaseline = this.oldCombat === "0" && this.combat !== "0";
    if (isBaseline) this.oldCombat = this.combat;
    Dispatcher.dispatchEvent("roleAttrs_change");
    Dispatcher.dispatchEvent("fightPoint_change", before, this.combat);
    Dispatcher.dispatchEvent("Attr_Update");
    this.reportCombat();
    if (!isBaseline && this.popupPausers.size === 0 && this.showCombat <= GATE_OPEN) this.announceCombat();
    else this.showCombat = Math.max(this.showCombat - 1, GATE_OPEN);
  }

  /** The player has got a new hero, or a hero's data have changed. */
  Role_ActivateRole(_event: string, { role }: Pushes["Role_ActivateRole"]) {
    if (role) this.updateRoleInfo(role);
    Dispatcher.dispatchEvent("PlayerUpgradeView_update");
  }

  /** On a new day, the video gives pills again. */
  Role_RefreshAdReward() {
    this.roleInfo.isAd = false;
    this.redCheck();
    Dispatcher.dispatchEvent("Role_RefreshAd");
  }

  /** Undefined if not owned. */
  getRole(id: number): RoleRecord | undefined {
    return this.roleInfo.roleData[id];
  }

  getRoleLevel(id: number) {
    return this.getRole(id)?.level ?? 0;
  }

  getRoleStage(id: number) {
    return this.getRole(id)?.stage ?? 0;
  }

  getRoleLevelStatus(id: number) {
    const stage = this.getRoleStage(id);
    if (this.getRoleLevel(id) < levelCap(stage)) return RoleStatus.Growing;
    return stage >= DynamicConfigData.t_Hero[id].maxStage ? RoleStatus.Complete : RoleStatus.AtCap;
  }

  getAllStageEffect() {
    const sums: Record<number, number> = { [attackPercent]: 0, [hpPercent]: 0 };
    for (const { id, stage = 0 } of Object.values(this.roleInfo.roleData)) {
      const gain = stageBonus(DynamicConfigData.t_Hero[id], stage);
      if (gain) sums[gain.id] = (sums[gain.id] ?? 0) + gain.value;
    }
    return sums;
  }

  /** @published */
  getRoleSkillByHid(careerId: number): number[] {
    const career = DynamicConfigData.t_Career[careerId];
    return career ? [...career.skillStage4, ...career.skillStage5] : [];
  }

  getTrainedLevel(id: FightAttrType) {
    return this.roleInfo.attrs[id]?.level ?? 1;
  }

  getAttrValue(id: FightAttrType): number | string {
    return this.attrsValue[id]?.value || 0;
  }

  /**
   * For display: `POINTS` and amounts unchanged, other ten-thousandths as a number with two decimals; empty for
   * durations. @published
   */
  getAttrNumber(id: FightAttrType) {
    const value = this.getAttrValue(id);
    if (POINTS.includes(id)) return value;
    const kind = AttrbuteConfiger.getAttrNumType(id);
    if (kind === 1) return Number(value);
    return kind === 2 || kind === 3 ? (Number(value) / 10_000).toFixed(2) : "";
  }

  getAttrShowIdInfo(): ShownAttributes {
    const group = (wanted: number) =>
      Object.values(DynamicConfigData.t_AttEnum)
        .filter(({ type }) => type === wanted)
        .map(({ att, sort }) => ({ att, sort }))
        .sort((a, b) => a.sort - b.sort);
    return (this.attrShowIdDic ??= { baseList: group(1), advanceList: group(2), finalList: group(3) });
  }

  getShowCombat() {
    return MathUtil.toShortBigStr(this.combat, 2);
  }

  updateRoleInfo(role: RoleRecord) {
    this.roleInfo.roleData[role.id] = role;
  }

  /** The hero who fights. */
  updateRoleId(id: number) {
    this.roleInfo.id = id;
    Dispatcher.dispatchEvent("Battle_Change_Role");
  }

  updateRoleAttr(id: FightAttrType, trained: Records["TrainedAttr"]) {
    this.roleInfo.attrs[id] = trained;
    Dispatcher.dispatchEvent("roleAttrs_change");
  }

  reqAttrLevelUp(
    id: FightAttrType,
    level: number,
    onBought: (trained: Records["TrainedAttr"]) => void,
    onFailed?: OnFailed,
  ) {
    const onReply = ({ attr }: Requests["Role_AttrLevelUp"]["reply"]) => {
      this.updateRoleAttr(id, attr);
      onBought(attr);
    };
    RPCReq.sendOrUndo("Role_AttrLevelUp", { id, level }, onReply, onFailed);
  }

  /** Uses one pill. A held button sends the next request before the reply. */
  reqLevelUp(id: number, onPillUsed: (hasRisen: boolean) => void) {
    const onReply = ({ role }: Requests["Role_LevelUp"]["reply"]) => {
      const hasRisen = role.level > this.getRoleLevel(role.id);
      this.updateRoleInfo(role);
      onPillUsed(hasRisen);
    };
    // The hero may have reached the maximum level meanwhile. The player sees that, so no error message is shown.
    const onRefused = () => this.getRoleLevelStatus(id) === RoleStatus.Growing;
    RPCReq.send("Role_LevelUp", { id }, onReply, onRefused);
  }

  earnPills(onEarned: () => void) {
    earnByVideo(
      (onWatched) => SDKUtil.playVideo(VideoPurpose.HeroPills, 1, onWatched),
      "Role_GetAdReward",
      {},
      () => {
        this.roleInfo.isAd = true;
        this.redCheck();
        onEarned();
      },
    );
  }

  reqEquipRole(id: number, onEquipped: () => void) {
    RPCReq.sendQueued("Role_EquipRole", { id }, ({ id }) => {
      this.updateRoleId(id);
      RollTips.show(DynamicConfigData.Desc.role_success);
      onEquipped();
    });
  }

  reqRoleStageUp(id: number, callback?: () => void) {
    RPCReq.sendOrder("Role_StageUp", { id }, ({ role }) => {
      if (!role) return;
      RollTips.show(DynamicConfigData.Desc.role_stage);
      this.updateRoleInfo(role);
      Dispatcher.dispatchEvent("role_updateRoleInfo");
      Dispatcher.dispatchEvent("PlayerUpgradeView_update");
      Dispatcher.dispatchEvent("update_AllStageInfo");
      Dispatcher.dispatchEvent("Attr_UpState");
      Dispatcher.dispatchEvent("player_playerStage", role.id);
      callback?.();
    });
  }

  /**
   * @published
   * For several purchases in a row. Each call without `count` suppresses the popup of one more push from the server. A
   * `count` of 1 allows popups again, and shows one with the total change.
   */
  hideCombatView(count?: number) {
    this.showCombat = count || this.showCombat + 1;
    if (count) this.Role_UpdateAttr("Role_UpdateAttr", this.lastUpdateData);
  }

  /**
   * While other windows are shown first or purchases go on. When the last `holder` has ended its pause, one popup shows
   * the total change.
   */
  setIsPauseShowCombat(isPaused: boolean, holder: unknown = "") {
    if (isPaused) this.popupPausers.add(holder);
    else this.popupPausers.delete(holder);
    if (this.popupPausers.size === 0) this.announceCombat();
  }

  redCheck() {
    if (ModuleUtil.isOpen(ModuleId.PlayerRole.id))
      RedManager.updateValue("M_ROLE_UPGRADE", !this.roleInfo.isAd);
  }

  private announceCombat() {
    if (this.oldCombat === this.combat) return;
    RollTips.showPlayerAddFightPointNew(this.oldCombat, this.combat);
    this.oldCombat = this.combat;
  }

  private reportCombat() {
    const digits = BigNumUtil.strToBig(this.combat).toString().length;
    if (digits === this.oldFightPointDigitals) return;
    this.oldFightPointDigitals = digits;
    PHPUtil.updatePlayer();
  }
}
