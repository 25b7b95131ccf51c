import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  Alert,
  DynamicConfigData,
  type EquipRecord,
  ModelManager,
  NEW_PLAN,
  planName,
  RollTips,
  type ShownPiece,
  upTo,
} from "#game";
import { FileDataType } from "#login";
import { RPCReq } from "#net";
import { estimatePower, exactPower } from "./powerEstimate";

declare global {
  interface EventNames {
    Furnace_Info_Change: [isLogin?: boolean];
    /** The player has decided about all new equipment for which automatic refining was waiting. */
    equip_allDecided: [];
    /** The player has received experience and gold for sold equipment. */
    MainUIView_getMoney: [gains: { addExp?: number | string; addGold?: number | string }];
  }
  interface Models {
    EquipModel: EquipModel;
  }
}

type EquipDataSet = Records["EquipDataSet"];
type FurnaceInfo = Records["FurnaceInfo"];
type Effect = [attribute: number, value: number];

/**
 * The equipment made by an automatic batch, split by the player's filter. Pieces that the server has already sold have
 * no uuid.
 */
export interface BatchSplit {
  sellList: ShownPiece[];
  passList: EquipRecord[];
}

/** Furnace skin that is shown until the server has sent another one. */
const FIRST_FIGURE = 1001;
/**
 * Up to this level, each level can raise the share that is deducted from a piece's bonuses. Above it, the bonus for
 * owning the piece grows evenly, and the one for wearing it no longer grows.
 */
const LAST_WEAKENING = 100;

/** `type` in requests to wear a piece by its code. */
const WEAPONS = 1;

/** The player's equipment, loadouts and furnace. Only data from the server changes them. */
export class EquipModel extends BaseModel {
  /** By slot. */
  wearEquip: Record<number, EquipRecord | undefined> = {};
  /** Pieces waiting to be worn or sold. Those that have waited longest come first. */
  equipData = new Map<string, EquipRecord>();
  /**
   * Pieces that the player isn't wearing: those waiting for a decision, and those kept by other loadouts. Pieces that
   * were put on since the server's last full list are still included.
   */
  totalEquipData = new Map<string, EquipRecord>();
  equipSquads: Record<number, Records["EquipSquadRecord"] | undefined> = {};
  equipSquadId = 1;
  /** From `autoSellLevel` on: whether a piece is sold as soon as another one replaces it. */
  autoSell = true;
  equipAutoStoveInfo?: BatchSplit;
  furnaceInfo: Partial<FurnaceInfo> = {};
  /** Automatic refining is on hold until no new equipment needs the player's decision. */
  refining: "off" | "running" | "onHold" = "off";
  /** Codes of the weapon and of the other piece last put on by `reqWearByKind`; 0 if none. */
  attId = 0;
  defId = 0;

  // Data from the server

  loginPlayerDataShare({ equip, furnace }: Records["PlayerBaseData"]) {
    this.setLoginEquipData(equip, true);
    this.setLoginFurnaceData(furnace);
  }

  loginPlayerDataFinish() {
    for (const id of this.planIds) if (!this.equipSquads[id]?.name) this.reqPlanName(id, planName({ id }));
  }

  Login_PlayerDataFinished() {
    this.autoSell = FileCacheManager.getBoolForKey(FileDataType.EQUIP_AUTO_SELL, true);
  }

  Equip_ActivateEquip(_event: string, data: Pushes["Equip_ActivateEquip"]) {
    this.setLoginEquipData(data);
  }

  /** Also takes all later changes, such as new pieces. */
  setLoginEquipData(data?: EquipDataSet, isLogin = false) {
    if (!data) return;
    this.equipSquads = data.equipSquads ?? this.equipSquads;
    this.equipSquadId = data.currentSquadId || this.equipSquadId;
    this.wearEquip = data.wearEquip ?? this.wearEquip;
    if (isLogin) ModelManager.EquipGemModel.setEquipGem(data.equipHole);
    // Empty slots can't take gems or be rerolled.
    else if (data.wearEquip) ModelManager.EquipGemModel.redCheck();
    const waitingBefore = this.equipData.size;
    if (data.equipData) this.replaceUnworn(data.equipData);
    this.assignWornPieces();
    for (const piece of Object.values(data.addEquipData ?? {})) {
      if (!this.equipData.has(piece.uuid)) this.equipData.set(piece.uuid, piece);
      this.totalEquipData.set(piece.uuid, piece);
    }
    for (const uuid of Object.keys(data.delEquipData ?? {}))
      if (this.equipData.delete(uuid)) this.totalEquipData.delete(uuid);
    Dispatcher.dispatchEvent("equip_change");
    this.pauseOrContinueRefining(waitingBefore);
  }

  private replaceUnworn(pieces: Record<string, EquipRecord>) {
    this.totalEquipData = new Map(Object.entries(pieces));
    this.equipData = new Map(this.totalEquipData);
    for (const id of this.planIds)
      for (const { uuid } of Object.values(this.equipSquads[id]?.squads ?? {})) this.equipData.delete(uuid);
  }

  private assignWornPieces() {
    for (const piece of Object.values(this.wearEquip)) {
      if (!piece) continue;
      const { type, uuid } = piece;
      this.equipData.delete(uuid);
      const plan = (this.equipSquads[this.equipSquadId] ??= { id: this.equipSquadId });
      plan.squads = { ...plan.squads, [type]: { type, uuid } };
    }
  }

  private pauseOrContinueRefining(waitingBefore: number) {
    if (this.equipData.size > waitingBefore) Dispatcher.dispatchEvent("Stove_Begin_Stop", true);
    else if (this.equipData.size === 0 && this.refining === "onHold")
      Dispatcher.dispatchEvent("equip_allDecided");
  }

  /** @published */
  get checkAutoRestart() {
    return this.refining === "onHold";
  }

  setCheckAutoRestart(isOnHold: boolean) {
    if (isOnHold) this.refining = "onHold";
    else if (this.refining === "onHold") this.refining = "off";
  }

  // Finding, wearing and selling

  getWearEquipByType(type: number) {
    return this.wearEquip[type];
  }

  get equipDataList() {
    return [...this.equipData.values()];
  }

  getEquipTempList() {
    return this.equipDataList;
  }

  hasEquipTemp() {
    return this.equipData.size > 0;
  }

  isWaiting({ uuid }: ShownPiece) {
    return uuid !== undefined && this.equipData.has(uuid);
  }

  getFirstBatch() {
    const waiting = this.equipDataList;
    const time = waiting[0]?.acquireTime ?? -1;
    return waiting.filter(({ acquireTime }, index) => index === 0 || acquireTime === time);
  }

  getEquipConfigById(code: number): Tables["t_Equip"] | undefined {
    return DynamicConfigData.t_Equip[code];
  }

  getEquipFightPoint(piece: ShownPiece) {
    return estimatePower(piece, Boolean(this.wearEquip[piece.type]?.uuid));
  }

  isBetter(piece: ShownPiece) {
    const worn = this.wearEquip[piece.type];
    return !worn || exactPower(piece) > exactPower(worn);
  }

  /** If no piece is better than the worn one, `onSell` isn't called: the caller sells. */
  checkEquipBetter(uuids: readonly string[], onSell?: () => void) {
    const hasBetter = uuids.some((uuid) => {
      const piece = this.equipData.get(uuid);
      return piece?.type && this.isBetter(piece);
    });
    if (hasBetter && onSell)
      Alert.show({ text: DynamicConfigData.Desc.sell_equip_tips1, type: "yes_no", onYes: () => onSell() });
    return hasBetter;
  }

  /** `timeSync`: whether the player has opened this piece from a list of new ones. */
  reqWear({ uuid, type }: EquipRecord, timeSync?: boolean, onWorn?: () => void) {
    if (!this.isSoldOrWorn(uuid)) RPCReq.sendOrder("Equip_EquipEquip", { uuid, type, timeSync }, onWorn);
  }

  /** Without `uuid`: the first waiting piece with this code (`id`). */
  reqWearByKind(type: number, id: number, uuid?: string) {
    RPCReq.send("Equip_EquipEquip", { type, id, uuid }, () => {
      this[type === WEAPONS ? "attId" : "defId"] = id;
      this.redCheck();
      Dispatcher.dispatchEvent("equip_change");
    });
  }

  /**
   * Skips pieces that are already being worn or sold: with one of them the server would refuse the whole sale.
   * `onRefused` is also called if none is left, but not if the sale is lost: the automatic furnace's is then repeated.
   */
  reqSell(pieces: readonly string[], onSold?: () => void, onRefused = () => {}) {
    const uuids = pieces.filter((uuid) => !this.isSoldOrWorn(uuid));
    const showError = () => {
      onRefused();
      return true;
    };
    if (uuids.length > 0) RPCReq.send("Equip_EquipSell", { uuids }, showingGains(onSold), showError);
    else onRefused();
  }

  /** Sends nothing while another sale is pending, so the button may stay visible until the reply arrives. */
  reqSellOne(uuid: string, onSold: () => void) {
    if (!this.isSoldOrWorn(uuid))
      RPCReq.sendOrder("Equip_EquipSell", { uuids: [uuid] }, showingGains(onSold));
  }

  /** Also true while a request for that is pending. On a slow connection, windows may still show such a piece. */
  isSoldOrWorn(uuid: string) {
    const isWorn = RPCReq.pendingBodies("Equip_EquipEquip").some((piece) => piece.uuid === uuid);
    const isSold = RPCReq.pendingBodies("Equip_EquipSell").some(({ uuids }) => uuids.includes(uuid));
    return isWorn || isSold || !this.equipData.has(uuid);
  }

  setAutoSell(isOn: boolean) {
    this.autoSell = isOn;
    FileCacheManager.setBoolForKey(FileDataType.EQUIP_AUTO_SELL, isOn);
  }

  // Loadouts

  get planIds() {
    return upTo(DynamicConfigData.t_EquipConst[0].schemeCount);
  }

  getPlanEquipByType(planId: number, type: number) {
    const uuid = this.equipSquads[planId]?.squads?.[type]?.uuid;
    const worn = this.wearEquip[type];
    if (uuid === undefined) return undefined;
    return this.totalEquipData.get(uuid) ?? (worn?.uuid === uuid ? worn : undefined);
  }

  reqPlanName(id: number, name: string, onNamed?: () => void) {
    const plan = this.equipSquads[id];
    const squads = { id, name, squads: plan?.squads ?? {} };
    RPCReq.send("Equip_UpdateSquad", { oldId: plan?.id ?? NEW_PLAN, squads }, (reply) => {
      this.equipSquads[reply.squads.id] = reply.squads;
      onNamed?.();
    });
  }

  reqWearPlan(id: number) {
    RPCReq.sendQueued("Equip_EquipSquad", { id }, ({ currentSquadId, wearEquip = {} }) => {
      this.equipSquadId = currentSquadId;
      Dispatcher.dispatchEvent("equip_plan_change");
      this.setLoginEquipData({ wearEquip });
    });
  }

  // Bonuses for owning and for wearing a piece. `code`: key in `t_Equip`.

  getEquipLevelById(_code: number) {
    return 0;
  }

  getOwnEffectById(code: number, level: number): Effect {
    const row = this.getEquipConfigById(code);
    return row ? effectOf(row.ownSkill, row.ownSkillLevel, row.ownSkillPara, level) : [0, 0];
  }

  getEquipEffectById(code: number, level: number): Effect {
    const row = this.getEquipConfigById(code);
    const capped = Math.min(level, LAST_WEAKENING);
    return row ? effectOf(row.selfSkill, row.selfSkillLevel, row.selfSkillPara, capped) : [0, 0];
  }

  // Furnace

  setLoginFurnaceData(furnace?: FurnaceInfo) {
    if (furnace) {
      this.furnaceInfo = furnace;
      const { figue, useFigue } = furnace;
      if (figue && useFigue) figue[useFigue] ??= { id: useFigue };
    }
    Dispatcher.dispatchEvent("Furnace_Info_Change", true);
    this.redCheck();
  }

  Furnace_InfoChange(_event: string, { furnace }: Pushes["Furnace_InfoChange"]) {
    this.UpdateFurnaceData(furnace);
  }

  UpdateFurnaceData(furnace?: FurnaceInfo) {
    if (!furnace) return;
    if ((this.furnaceInfo.level ?? furnace.level) < furnace.level)
      RollTips.showAtFoot(DynamicConfigData.Desc.stove_tip5);
    this.furnaceInfo = furnace;
    Dispatcher.dispatchEvent("Furnace_Info_Change");
    this.redCheck();
  }

  Furnace_RefreshFigue(_event: string, { useFigue, figue }: Pushes["Furnace_RefreshFigue"]) {
    this.furnaceInfo.useFigue = useFigue ?? this.furnaceInfo.useFigue;
    this.furnaceInfo.figue = figue ?? this.furnaceInfo.figue;
  }

  getFurnaceInfo() {
    return this.furnaceInfo;
  }

  get furnaceLevel() {
    return DynamicConfigData.t_FurnaceUp[this.furnaceInfo.level ?? 1];
  }

  get figure() {
    const { t_Figue } = DynamicConfigData;
    return t_Figue[this.furnaceInfo.useFigue ?? FIRST_FIGURE] ?? t_Figue[FIRST_FIGURE];
  }

  getSpineValue<Column extends keyof Tables["t_Figue"]>(column: Column) {
    return this.figure[column];
  }

  // Red dots

  pack_equip_change() {
    this.redCheck();
  }

  redCheck() {
    Dispatcher.dispatchEvent("EquipModel_lvChange");
  }
}

const showingGains = (onSold?: () => void) => (gains: Requests["Equip_EquipSell"]["reply"]) => {
  Dispatcher.dispatchEvent("MainUIView_getMoney", gains);
  onSold?.();
};

function effectOf(
  [base]: readonly { id: number; value: number }[],
  [step]: readonly { value: number }[],
  weakening: number,
  level: number,
): Effect {
  const share = 1 - (weakening / 10_000) * (Math.min(level, LAST_WEAKENING) - 1);
  return [base.id, (base.value + step.value * (level - 1)) * share];
}
