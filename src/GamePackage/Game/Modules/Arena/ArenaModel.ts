import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  ArenaStatus,
  type BagChangeRecord,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  PrivilegeAddType,
  RedManager,
} from "#game";
import { RPCReq } from "#net";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";

declare global {
  interface Models {
    ArenaModel: ArenaModel;
  }

  interface EventNames {
    /** The server has told of the player, or of the season. */
    ArenaView_update: [];
    /** A fight has moved the scores. */
    arena_updateRank: [];
  }
}

export type DuelParties = Requests["SingleArena_EndChallenge"]["reply"]["players"];
type Rewards = Requests["SingleArena_EndChallenge"]["reply"]["rewards"];

/** Seconds before a season's end from which nobody fights. */
const LAST_CALL = 1800;

/** The player's season, tries and place in the arenas. */
export class ArenaModel extends BaseModel {
  singleStatus = ArenaStatus.Reward;
  /** Server seconds at which the season ends. */
  singleNextTime = 0;
  /** What is left of the day's free tries. */
  singleFreeTimes = 0;
  singleBuyTimes = 0;
  /** 0 for a player who isn't on the board. */
  mySingleRank = 0;
  myRank = 0;
  /** For developers: every duel can be left. */
  isArenaTest = false;

  SingleArena_SyncActInfo(_event: string, { status, nextTime }: Pushes["SingleArena_SyncActInfo"]) {
    this.singleStatus = status;
    this.singleNextTime = nextTime;
    this.update();
  }

  SingleArena_SyncPlayerInfo(_event: string, push: Pushes["SingleArena_SyncPlayerInfo"]) {
    const { freeTimes = 0, useFreeTimes = 0, buyTimes = 0 } = push;
    this.singleFreeTimes = freeTimes - useFreeTimes;
    this.singleBuyTimes = buyTimes;
    this.update();
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    if (changes.some(({ itemCode }) => itemCode === this.singleTicket)) this.updateSingleRed();
  }

  /** Somebody wants to see a fight again. */
  Battle_BattleRecordData(_event: string, { battleInfo }: Pushes["Battle_BattleRecordData"]) {
    if (battleInfo.gamePlayType !== GamePlayType.SingleArena) return;
    ViewManager.open("SingleArenaFightView", {
      battleInfo: { ...battleInfo, battleRand: battleInfo.battleRand ?? [] },
    });
  }

  get singleTicket() {
    return DynamicConfigData.SingleArenaConst[0].itemId;
  }

  /** How many challenges the player has left. */
  getSingleArenaTimes() {
    const tickets = ModelManager.PackModel.getItemsFromAllPackByCode(this.singleTicket);
    return Number(tickets) + this.singleFreeTimes;
  }

  /** Free tries of a day. */
  get singleTries() {
    const more = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.ChallengeTicket, false);
    return DynamicConfigData.SingleArenaConst[0].freeTimes + more;
  }

  /** Seconds for which one can still fight this season. */
  get singleTimeLeft() {
    return Math.max(0, this.singleNextTime - LAST_CALL - ModelManager.ServerTimeModel.getServerTime());
  }

  /** Whoever shows the rewards has boxes wait until its page closes. */
  reqEndSingleChallenge(
    { win, rand }: DuelOutcome,
    callback: (players: DuelParties, rewards: Rewards) => void,
  ) {
    ModelManager.PackModel.setPauseOpenBox(true);
    const report = { result: win, battleRand: rand };
    RPCReq.sendSurely("SingleArena_EndChallenge", report, ({ players, rewards }) =>
      callback(players, rewards),
    );
  }

  private update() {
    this.updateSingleRed();
    Dispatcher.dispatchEvent("ArenaView_update");
  }

  private updateSingleRed() {
    RedManager.updateValue("V_SingleArena", this.singleTimeLeft > 0 && this.getSingleArenaTimes() > 0);
  }
}
