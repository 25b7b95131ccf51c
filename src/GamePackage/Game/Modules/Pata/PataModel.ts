import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { type ReplyBody, RPCReq } from "#net";

declare global {
  interface Models {
    PataModel: PataModel;
  }

  interface EventNames {
    PataView_update: [];
    PataView_updateBtnList: [];
    /** A fight in the tower was reported, won or lost. */
    Pata_levelUp: [];
  }
}

/** By place, from 1. */
export type Squad = Record<number, Records["TowerPlace"]>;

export const HERO_PLACES = [1, 2, 3];

/** For monsters above a floor that depends on the day (`t_PataLonely`). */
const FACTORS_PER_FLOOR = { attack: 1.08, hp: 1.1 };
/** Fights for higher floors change no red dot. */
const RED_DOT_FLOORS = 10;

/** The player's progress in the tower, and their squad. */
export class PataModel extends BaseModel {
  /** The next floor to fight for. */
  level = 1;
  /** Taken today. */
  dayReward = false;
  /** Defeated heroes, who can't fight in the tower for a while. */
  dedeadRoles: number[] = [];
  teamData: Squad = {};

  loginPlayerDataShare({ tower }: Records["PlayerBaseData"]) {
    this.take(tower);
  }

  loginPlayerDataFinish() {
    this.redCheck();
  }

  Tower_PushInfo(_event: string, { data }: Pushes["Tower_PushInfo"]) {
    this.take(data);
    this.redCheck();
    Dispatcher.dispatchEvent("PataView_update");
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.Pata.id) this.redCheck();
  }

  private take(info?: Records["TowerInfo"]) {
    const { level } = this;
    this.level = info?.level ?? 1;
    this.dayReward = info?.dayReward ?? false;
    this.dedeadRoles = info?.deadRoles ?? [];
    this.teamData = info?.battleRoles ?? {};
    if (this.level !== level) Dispatcher.dispatchEvent("module_check");
  }

  getPataLevel() {
    return this.level;
  }

  get hasDailyReward() {
    return this.level > 1 && !this.dayReward;
  }

  isDefeated(heroId: number) {
    return this.dedeadRoles.includes(heroId);
  }

  /** Places after the heroes' are for pets. */
  isPlaceOpen(pos: number) {
    return this.level > (DynamicConfigData.t_PataPosLock[pos]?.layer ?? Number.POSITIVE_INFINITY);
  }

  /** Floors above the day's limit, and the factors by which they strengthen monsters. */
  get overDepth() {
    const today: Tables["t_PataLonely"] | undefined =
      DynamicConfigData.t_PataLonely[ModelManager.ServerTimeModel.getOpenDay() + 1];
    if (!today || this.level < today.layer) return undefined;
    const floors = this.level - today.layer;
    return { floors, attack: FACTORS_PER_FLOOR.attack ** floors, hp: FACTORS_PER_FLOOR.hp ** floors };
  }

  /** The reward counts as taken at once, so that a second tap sends no request. */
  reqDailyReward() {
    this.setDayReward(true);
    // Set it again with the reply: an older message may have reset it meanwhile.
    const [onTaken, onFailed] = [true, false].map((isTaken) => () => this.setDayReward(isTaken));
    RPCReq.sendOrUndo("Tower_GetDailyReward", {}, onTaken, onFailed);
  }

  private setDayReward(isTaken: boolean) {
    this.dayReward = isTaken;
    this.redCheck();
    Dispatcher.dispatchEvent("PataView_updateBtnList");
  }

  /**
   * Sends nothing while the last fight's report is pending, because the server applies the report to the saved squad.
   */
  reqSetTeamData(battleRoles: Squad, callback?: () => void) {
    RPCReq.beginFight("Tower_EndChallenge", "Tower_SaveBattleRoles", { battleRoles }, () => {
      this.teamData = battleRoles;
      callback?.();
    });
  }

  /** `onOver` is also called if the server rejects the result. */
  reqBattleEnd(failed: boolean, deadRoles: number[], onOver?: () => void) {
    const onReply = ({ data }: ReplyBody<"Tower_EndChallenge">) => {
      this.take(data);
      onOver?.();
      Dispatcher.dispatchEvent("Pata_levelUp");
      if (this.level < RED_DOT_FLOORS) this.redCheck();
    };
    RPCReq.sendReliably("Tower_EndChallenge", { failed, deadRoles, level: this.level }, onReply, onOver);
  }

  redCheck() {
    if (!ModuleUtil.isOpen(ModuleId.Pata.id)) return;
    RedManager.updateValue("M_PATA_dailyReward", this.hasDailyReward);
    RedManager.updateValue("M_PATA_level0", this.level < 2);
  }
}
