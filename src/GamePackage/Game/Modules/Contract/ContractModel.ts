import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, MoneyType, RedManager } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ContractModel: ContractModel;
  }
  interface EventNames {
    contract_updatePlanTabs: [];
    /** Drawing bonuses has raised the war banner's level. */
    contract_levelUp: [];
  }
  interface RedDots {
    /**
     * Red dot of the war banner. Under the same key the device stores the day on which the player last opened its
     * window.
     */
    [player: `M_Contract${number}`]: true;
  }
}

export type ContractEntry = Records["ContractEntryRecord"];
type Weights = readonly { quality: number; weight: number }[];

/** Each set of bonuses is unlocked at this level at the latest, even if the data table doesn't say so. */
const FULLY_UNLOCKED_LEVEL = 10;
/** Seconds after which an unanswered request for new bonuses no longer blocks one for another set. */
const SIGN_TIME_LIMIT = 10;

/** A table may contain a list, or a text such as "[1,6000][2,4000]". */
export function readWeights(weights: Weights | string = []): Weights {
  if (typeof weights !== "string") return weights;
  return [...weights.matchAll(/\[(\d+),(\d+)\]/g)].map((pair) => ({ quality: +pair[1], weight: +pair[2] }));
}

/**
 * The war banner: its level, and several sets (schemes) of attribute bonuses (entries). Players pay to draw new
 * bonuses.
 */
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

  /** The player may have had enough points before the feature was unlocked. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.Contract.id) this.RedCheck();
  }

  /** Opening the war banner hides its red dot only until midnight. */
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
    return Math.min(FULLY_UNLOCKED_LEVEL, ...rows.map(({ level }) => level));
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

  /** Of new bonuses. */
  priceOf(id: number) {
    const { cost } = DynamicConfigData.t_ContractConst[0];
    return cost[Math.min(this.entriesOf(id).filter(({ isLock }) => isLock).length, cost.length - 1)];
  }

  reqActivate(id: number, pos: number, onDone?: () => void) {
    const onActivated = ({ contract, level }: Requests["Contract_Activate"]["reply"]) => {
      this.contractData[contract.id] = contract;
      this.level = level;
      onDone?.();
      this.RedCheck();
      Dispatcher.dispatchEvent("Contract_updateList");
    };
    // Show no error message if this bonus is already unlocked: the player has tapped twice.
    RPCReq.sendConcurrently(
      "Contract_Activate",
      { id, pos },
      onActivated,
      () => !this.getContractInfo(id, pos),
    );
  }

  reqLockAttr(id: number, pos: number, isLock: boolean, onDone?: (entry: ContractEntry) => void) {
    RPCReq.sendConcurrently("Contract_LockAttr", { id, pos, isLock }, (reply) => {
      const entry = this.getContractInfo(id, reply.pos);
      if (!entry) return;
      entry.isLock = reply.isLock;
      onDone?.(entry);
    });
  }

  reqContractSign(id: number, onDone?: () => void) {
    // A lock changes the price, and what is drawn.
    if (this.waitSign || RPCReq.mustWaitFor("Contract_LockAttr")) return;
    const release = () => {
      Scheduler.unschedule(this.waitSign);
      this.waitSign = undefined;
    };
    const onSigned = ({ contract, level, costCount }: Requests["Contract_Sign"]["reply"]) => {
      release();
      if (!contract) return;
      const isLevelUp = level > this.level;
      this.contractData[contract.id] = contract;
      this.level = level;
      this.costCount = costCount;
      if (onDone) onDone();
      else Dispatcher.dispatchEvent("Contract_updateList");
      if (isLevelUp) Dispatcher.dispatchEvent("contract_levelUp");
    };
    this.waitSign = Scheduler.scheduleOnce(SIGN_TIME_LIMIT, release);
    RPCReq.purchase("Contract_Sign", { id }, onSigned, release);
  }

  reqContractSelect(id: number) {
    RPCReq.sendQueued("Contract_Select", { id }, ({ currentSquadId }) => {
      this.currentSquadId = currentSquadId;
      Dispatcher.dispatchEvent("contract_updatePlanTabs");
    });
  }

  reqChangeName(scheme: number, newName: string, onDone?: () => void) {
    RPCReq.sendQueued("Contract_ChangeName", { id: scheme, name: newName }, ({ id, name }) => {
      this.contractData[id] = { id, name, data: this.contractData[id]?.data ?? {} };
      onDone?.();
      Dispatcher.dispatchEvent("contract_updatePlanTabs");
    });
  }

  get redKey() {
    return `M_Contract${ModelManager.PlayerModel.userid}` as const;
  }

  RedCheck() {
    if (!ModuleUtil.isOpen(ModuleId.Contract.id)) return;
    const [price] = DynamicConfigData.t_ContractConst[0].cost;
    if (ModelManager.PlayerModel.canPay([price])) RedManager.checkDayRed(this.redKey);
  }
}
