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
import { PHPUtil, RPCReq } from "#net";
import { globals } from "../../../../main/globals";
import { settings } from "../../../../settings";
import { levelCap, RoleStatus, stageGain } from "./heroes";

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
/** Attributes that may outgrow a number. */
const POINTS = [attack, hp, hpRecover, finalHpRecover, finalAttack, finalHp];
/** At this count of `showCombat` no popup is held back. */
const GATE_OPEN = 1;

/** The player's heroes and training, and the attributes and combat power as the server has summed them up. */
export class PlayerRoleModel extends BaseModel {
  roleInfo: Required<Records["RoleInfo"]> = { id: 0, roleData: {}, attrs: {}, isAd: false, ingoreAd: false };
  attrsValue: Pushes["Role_UpdateAttr"]["attrs"] = {};
  combat = "0";
  /** The power that the last popup has announced. */
  private oldCombat = "0";
  /** Each count above `GATE_OPEN` swallows the popup of one push. */
  private showCombat = GATE_OPEN;
  private readonly bannerHolders = new Set<unknown>();
  /** Digits of the power that the backend knows. */
  private oldFightPointDigitals = 0;
  private lastUpdateData?: Pushes["Role_UpdateAttr"];
  private attrShowIdDic?: ShownAttributes;

  loginPlayerDataInit({ baseData: { role } }: Pushes["Login_PlayerData"]) {
    const { id = 0, roleData = {}, attrs = {}, isAd = false, ingoreAd = false } = role ?? {};
    this.roleInfo = { id, roleData, attrs, isAd, ingoreAd };
    const adSwitch = SDKUtil.getAdSwitch();
    const videos = settings.ownAdSwitchAgents.includes(globals.__AGENT_CODE__) ? "AdvSwitch2" : "AdvSwitch";
    SDKUtil.ingoreAd = ingoreAd || adSwitch === AdSwitch.AdFree;
    SDKUtil.useDuanZiAd = ConstConfiger.getValueByKey(videos) === 0 || adSwitch === AdSwitch.OwnWindow;
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  module_open(_event: string, moduleId: number) {
    if (moduleId === ModuleId.PlayerRole.id) this.redCheck();
  }

  /** Push: all attributes, and the power. The first power is the base of the next popup. */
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
    if (!isBaseline && this.bannerHolders.size === 0 && this.showCombat <= GATE_OPEN) this.announceCombat();
    else this.showCombat = Math.max(this.showCombat - 1, GATE_OPEN);
  }

  /** Push: a hero has joined, or its record has changed. */
  Role_ActivateRole(_event: string, { role }: Pushes["Role_ActivateRole"]) {
    if (role) this.updateRoleInfo(role);
    Dispatcher.dispatchEvent("PlayerUpgradeView_update");
  }

  /** Push: there is a new video reward. */
  Role_RefreshAdReward() {
    this.roleInfo.isAd = false;
    this.redCheck();
    Dispatcher.dispatchEvent("Role_RefreshAd");
  }

  /** Nothing for a hero whom the player doesn't own. */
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

  /** What the stages of all heroes give together, by attribute. */
  getAllStageEffect() {
    const sums: Record<number, number> = { [attackPercent]: 0, [hpPercent]: 0 };
    for (const { id, stage = 0 } of Object.values(this.roleInfo.roleData)) {
      const gain = stageGain(DynamicConfigData.t_Hero[id], stage);
      if (gain) sums[gain.id] = (sums[gain.id] ?? 0) + gain.value;
    }
    return sums;
  }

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

  /** @published Points as they are, shares and factors with two decimals. */
  getAttrNumber(id: FightAttrType) {
    const value = this.getAttrValue(id);
    if (POINTS.includes(id)) return value;
    const kind = AttrbuteConfiger.getAttrNumType(id);
    if (kind === 1) return Number(value);
    return kind === 2 || kind === 3 ? (Number(value) / 10_000).toFixed(2) : "";
  }

  /** The attributes that windows list, in three groups. */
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

  /** Another hero fights. */
  updateRoleId(id: number) {
    this.roleInfo.id = id;
    Dispatcher.dispatchEvent("Battle_Change_Role");
  }

  updateRoleAttr(id: FightAttrType, trained: Records["TrainedAttr"]) {
    this.roleInfo.attrs[id] = trained;
    Dispatcher.dispatchEvent("roleAttrs_change");
  }

  /** Without `onRefused` the player reads why. */
  reqAttrLevelUp(
    id: FightAttrType,
    level: number,
    onBought: (trained: Records["TrainedAttr"]) => void,
    onRefused?: () => void,
  ) {
    const bought = ({ attr }: Requests["Role_AttrLevelUp"]["reply"]) => {
      this.updateRoleAttr(id, attr);
      onBought(attr);
    };
    RPCReq.send("Role_AttrLevelUp", { id, level }, bought, onRefused, onRefused);
  }

  /** Feeds a hero one pill. A held button asks again before the answer, if there are pills for that. */
  reqLevelUp(id: number, onTaken: (hasRisen: boolean) => void) {
    const taken = ({ role }: Requests["Role_LevelUp"]["reply"]) => {
      const hasRisen = role.level > this.getRoleLevel(role.id);
      this.updateRoleInfo(role);
      onTaken(hasRisen);
    };
    // Whoever has reached the cap meanwhile sees it.
    const refused = () => this.getRoleLevelStatus(id) === RoleStatus.Growing;
    RPCReq.send("Role_LevelUp", { id }, taken, refused);
  }

  earnPills(onEarned: () => void) {
    earnByVideo(
      (earned) => SDKUtil.playVideo(VideoPurpose.HeroPills, 1, earned),
      "Role_GetAdReward",
      {},
      () => {
        this.roleInfo.isAd = true;
        this.redCheck();
        onEarned();
      },
    );
  }

  /** Sends a hero into battle in place of the one who is there. */
  reqEquipRole(id: number, onSent: () => void) {
    RPCReq.sendQueued("Role_EquipRole", { id }, ({ id }) => {
      this.updateRoleId(id);
      RollTips.show(DynamicConfigData.Desc.role_success);
      onSent();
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
   * For purchases in a row. Without a count the popup of one coming push is swallowed; 1 opens the gate again, and
   * one popup shows all that has built up.
   */
  hideCombatView(count?: number) {
    this.showCombat = count || this.showCombat + 1;
    if (count) this.Role_UpdateAttr("Role_UpdateAttr", this.lastUpdateData);
  }

  /** For what shows windows of its own first, or buys on and on: one popup tells of all that has come meanwhile. */
  setIsPauseShowCombat(isPaused: boolean, holder: unknown = "") {
    if (isPaused) this.bannerHolders.add(holder);
    else this.bannerHolders.delete(holder);
    if (this.bannerHolders.size === 0) this.announceCombat();
  }

  redCheck() {
    if (ModuleUtil.moduleOpen(ModuleId.PlayerRole.id, false))
      RedManager.updateValue("M_ROLE_UPGRADE", !this.roleInfo.isAd);
  }

  private announceCombat() {
    if (this.oldCombat === this.combat) return;
    RollTips.showPlayerAddFightPointNew(this.oldCombat, this.combat);
    this.oldCombat = this.combat;
  }

  /** The backend hears of the power whenever it gains or loses a digit. */
  private reportCombat() {
    const digits = BigNumUtil.strToBig(this.combat).toString().length;
    if (digits === this.oldFightPointDigitals) return;
    this.oldFightPointDigitals = digits;
    PHPUtil.updatePlayer();
  }
}
