import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, MoneyType, RedManager } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ContractModel: ContractModel;
  }
  interface EventNames {
    contract_updatePlanTabs: [];
  }
  interface RedDots {
    /** By player: the device remembers the day. */
    [player: `M_Contract${number}`]: true;
  }
}

export type ContractEntry = Records["ContractEntryRecord"];
type Weights = readonly { quality: number; weight: number }[];

/** What no row of the table opens, opens at this level. */
const LATEST_OPENING = 10;
/** Seconds after which a signing that got no answer no longer holds up the next. */
const SIGN_TIME_LIMIT = 10;

/** A table may write its weights as a list, or as "[1,6000][2,4000]". */
export function readWeights(weights: Weights | string = []): Weights {
  if (typeof weights !== "string") return weights;
  return [...weights.matchAll(/\[(\d+),(\d+)\]/g)].map((pair) => ({ quality: +pair[1], weight: +pair[2] }));
}

/** The war banner: its level, and the schemes whose entries a signing draws anew. */
export class ContractModel extends BaseModel {
  contractInfo?: Records["ContractRecord"];
  level = 1;
  costCount = 0;
  currentSquadId = 1;
  contractData: Record<number, Records["ContractSchemeRecord"]> = {};
  private waitSign?: ScheduleHandle;

  loginPlayerDataShare({ contract }: Records["PlayerBaseData"]) {
    this.contractInfo = contract;
    this.level = contract?.level ?? 1;
    this.costCount = contract?.costCount ?? 0;
    this.currentSquadId = contract?.currentSquadId ?? 1;
    this.contractData = contract?.contractData ?? {};
  }

  loginPlayerDataFinish() {
    RedManager.addMap("M_Contract", [this.redKey]);
    this.RedCheck();
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.Contract]) this.RedCheck();
  }

  /** Points may have come before the opening. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.Contract.id) this.RedCheck();
  }

  /** Its dot was out for one day only. */
  serverTime_crossDay() {
    this.RedCheck();
  }

  getContractInfo(id: number, pos: number): ContractEntry | null {
    return this.contractData[id]?.data[pos] ?? null;
  }

  entriesOf(id: number) {
    return Object.values(this.contractData[id]?.data ?? {});
  }

  getLevelByPos(pos: number, id: number) {
    const rows = Object.values(DynamicConfigData.t_ContractLv).filter(
      ({ scheme, lock }) => scheme === id && lock >= pos,
    );
    return Math.min(LATEST_OPENING, ...rows.map(({ level }) => level));
  }

  weightsAt(level: number) {
    return readWeights(DynamicConfigData.t_ContractLv[level]?.attrWeight);
  }

  getMaxQuality(level: number) {
    return Math.max(
      1,
      ...this.weightsAt(level).flatMap(({ quality, weight }) => (weight > 0 ? quality : [])),
    );
  }

  getHaveHighColor(id: number, level: number) {
    return this.entriesOf(id).some(({ isLock, quality }) => !isLock && quality >= this.getMaxQuality(level));
  }

  /** The more entries are locked, the dearer. */
  priceOf(id: number) {
    const { cost } = DynamicConfigData.t_ContractConst[0];
    return cost[Math.min(this.entriesOf(id).filter(({ isLock }) => isLock).length, cost.length - 1)];
  }

  reqActivate(id: number, pos: number, done?: () => void) {
    const activated = ({ contract, level }: Requests["Contract_Activate"]["reply"]) => {
      this.contractData[contract.id] = contract;
      this.level = level;
      done?.();
      this.RedCheck();
      Dispatcher.dispatchEvent("Contract_updateList");
    };
    // Who has tapped twice already has the entry.
    RPCReq.sendConcurrently(
      "Contract_Activate",
      { id, pos },
      activated,
      () => !this.getContractInfo(id, pos),
    );
  }

  reqLockAttr(id: number, pos: number, isLock: boolean, done?: (entry: ContractEntry) => void) {
    RPCReq.sendConcurrently("Contract_LockAttr", { id, pos, isLock }, (reply) => {
      const entry = this.getContractInfo(id, reply.pos);
      if (!entry) return;
      entry.isLock = reply.isLock;
      done?.(entry);
    });
  }

  reqContractSign(id: number, done?: () => void) {
    if (this.waitSign) return;
    const release = () => {
      Scheduler.unschedule(this.waitSign);
      this.waitSign = undefined;
    };
    const signed = ({ contract, level, costCount }: Requests["Contract_Sign"]["reply"]) => {
      release();
      if (!contract) return;
      this.contractData[contract.id] = contract;
      this.level = level;
      this.costCount = costCount;
      if (done) done();
      else Dispatcher.dispatchEvent("Contract_updateList");
    };
    this.waitSign = Scheduler.scheduleOnce(SIGN_TIME_LIMIT, release);
    RPCReq.sendOrUndo("Contract_Sign", { id }, signed, release);
  }

  reqContractSelect(id: number) {
    RPCReq.sendQueued("Contract_Select", { id }, ({ currentSquadId }) => {
      this.currentSquadId = currentSquadId;
      Dispatcher.dispatchEvent("contract_updatePlanTabs");
    });
  }

  reqChangeName(scheme: number, newName: string, done?: () => void) {
    RPCReq.sendQueued("Contract_ChangeName", { id: scheme, name: newName }, ({ id, name }) => {
      this.contractData[id] = { id, name, data: this.contractData[id]?.data ?? {} };
      done?.();
      Dispatcher.dispatchEvent("contract_updatePlanTabs");
    });
  }

  /** The dot of the day, which the device remembers for each player. It lights the way to the banner. */
  get redKey() {
    return `M_Contract${ModelManager.PlayerModel.userid}` as const;
  }

  /** Once a day, if a signing can be paid. */
  RedCheck() {
    if (!ModuleUtil.moduleOpen(ModuleId.Contract.id, false)) return;
    const [price] = DynamicConfigData.t_ContractConst[0].cost;
    if (ModelManager.PlayerModel.isCostEnough([price], false)) RedManager.checkDayRed(this.redKey);
  }
}
