/*
 * Keeps the player's state in the card flip event and derives the grand prizes, stages, packs and
 * red dots from it. A push from the server replaces `taskData` as a whole; between pushes, the
 * reply to a turned card changes the same object in place. Views are told by events that carry no
 * data, and read the model again. Before the first push `taskData` is undefined, and the counts
 * read as 0.
 */
import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  ActivityType,
  type BagChangeRecord,
  CodeType,
  DynamicConfigData,
  hasFreePack,
  ModelManager,
  ModuleId,
  ModuleUtil,
  packsOnSale,
  RedManager,
  type ResEntry,
  sendOptimistically,
  startGuideOnce,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";
import { CARDS_PER_LAYER } from "./sharedWithServer";

declare global {
  interface Models {
    FlopModel: FlopModel;
  }
}

type Game = Required<Records["Flop"]>;
export type BigReward = Tables["t_Flop"][number][number];

const FIRST_VISIT_DOT = "V_ACTIVITY_23_FIRST";
const TYPE = ActivityType.Flop;
const CHOICE = "Activity_Flop_ChooseBigReward";

/** The card flip game: layers of face-down cards. The player chooses the grand prize of each layer. */
export class FlopModel extends BaseModel {
  private taskData?: Game;

  Activity_UpdateData(_event: string, { type, flop = {} }: Pushes["Activity_UpdateData"]) {
    // The same push serves other activities, whose data must not replace this one.
    if (type !== TYPE) return;
    // Fields left out of the push get their starting values, so the rest of the class can rely on
    // a complete record.
    const { id = 0, layer = 1, times = 0, reward = 0, lottery = {}, bigRecord = {}, giftData = {} } = flop;
    this.taskData = { id, layer, times, reward, lottery, bigRecord, giftData };
    this.redCheck();
    Dispatcher.dispatchEvent("FlopView_updateGrid");
    Dispatcher.dispatchEvent("FlopShopView_update");
    Dispatcher.dispatchEvent("FlopView_updateBigRewards");
    Dispatcher.dispatchEvent("FlopView_updateTimes");
  }

  getTaskData() {
    return this.taskData;
  }

  getModuleId() {
    return ModelManager.ActivityModel.getModuleIdByActivityType(TYPE);
  }

  getLeftTimeSec() {
    return Math.max(0, ModelManager.ActivityModel.getLeftTimeSec(TYPE));
  }

  /** @published */
  getLeftTime() {
    return TimeLib.GetTimeFormatDay1(this.getLeftTimeSec());
  }

  // Grand prizes

  /** Each group can be chosen from a certain layer on. The table may have a single row in place of a group. */
  get groups(): BigReward[][] {
    const groups = Object.values(DynamicConfigData.t_Flop[this.getModuleId()] ?? {});
    return groups.map((group) => {
      // A single row is recognised by its own `moduleId` and becomes a group of one.
      const rows = "moduleId" in group ? [group as unknown as BigReward] : Object.values(group);
      return rows.toSorted((a, b) => a.sort - b.sort);
    });
  }

  timesWon(id: number) {
    return this.taskData?.bigRecord[id]?.times ?? 0;
  }

  get chosen() {
    // A choice still on its way to the server comes before the stored one, and the latest of
    // several wins, so the screen shows it at once. The result is undefined if no prize has that
    // id.
    const chosenId = RPCReq.pendingBodies(CHOICE).at(-1)?.id ?? this.taskData?.id;
    return this.groups.flat().find(({ id }) => id === chosenId);
  }

  /** Whether a grand prize can still be won, on this layer or a later one. */
  getIsHaveBigRewards() {
    return this.groups.flat().some(({ id, limit }) => this.timesWon(id) < limit);
  }

  /** Whether this layer's grand prize was found. */
  getIsOpenBigRewards() {
    return Object.values(this.taskData?.lottery ?? {}).some(({ big }) => big);
  }

  reqChooseBigReward(id: number, then?: () => void) {
    sendOptimistically(CHOICE, { id }, () => Dispatcher.dispatchEvent("FlopView_updateBigRewards"));
    // Runs right after sending, without waiting for the server's answer.
    then?.();
  }

  reqNextLayer() {
    RPCReq.send("Activity_Flop_NextLayer", {});
  }

  // Turning cards

  getCostList() {
    return [{ type: CodeType.ITEM, code: DynamicConfigData.t_FlopConst[0].itemId, amount: 1 }];
  }

  get waitBack() {
    return RPCReq.isPending("Activity_Flop_Lottery");
  }

  /**
   * Only one card can be on its way at a time: a call during that time is dropped, and its `then`
   * is never called. After the reply, the card and the number of turns are recorded before `then`
   * runs, but the grand prize is counted only after it.
   */
  reqFlopLottery(pos: number, then: (prize: ResEntry, isBig: boolean) => void) {
    if (this.waitBack) return;
    RPCReq.send("Activity_Flop_Lottery", { pos }, ({ rewards, big = false }) => {
      // Read when the reply arrives, not when the request is sent, because a push in between may
      // have replaced the object.
      const game = this.taskData;
      if (!game) return;
      game.lottery[pos] = { pos, big };
      game.times++;
      then(rewards[0], big);
      if (big) {
        game.bigRecord[game.id] = { id: game.id, times: this.timesWon(game.id) + 1 };
        Dispatcher.dispatchEvent("FlopView_updateBigRewards");
      }
      Dispatcher.dispatchEvent("FlopView_updateTimes");
      this.redCheck();
    });
  }

  // Rewards for turned cards

  get stages() {
    return Object.values(DynamicConfigData.t_FlopReward[this.getModuleId()] ?? {});
  }

  /** First unclaimed one, reached or not. */
  get nextStage() {
    // `reward` is compared with the stages' numbers of turns. With stages at 5, 10 and 15 and a
    // `reward` of 5, the result is 10. It relies on the stages being in rising order.
    return this.stages.find(({ times }) => times > (this.taskData?.reward ?? 0));
  }

  reqGetTimesReward(times: number) {
    RPCReq.sendConcurrently("Activity_Flop_GetTimesReward", { times });
  }

  // Packs of tokens

  getGiftBuyTimes(id: number) {
    return this.taskData?.giftData[id]?.times ?? 0;
  }

  get gifts() {
    return packsOnSale(TYPE, this.getModuleId(), (id) => this.getGiftBuyTimes(id));
  }

  // Red dots

  module_open(_event: string, id: number) {
    // `redCheck` does nothing while the module is closed, so the dots must be worked out when it
    // opens.
    if (id === ModuleId.Flop.id) this.redCheck();
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    const [{ code }] = this.getCostList();
    // Of the dots set here, only the one for turning cards depends on the tokens in the bag.
    if (changes.some(({ itemCode }) => itemCode === code)) this.checkDraws();
  }

  redCheck() {
    const game = this.taskData;
    if (!game || !ModuleUtil.isOpen(ModuleId.Flop.id)) return;
    if (game.layer < 2 && !FileCacheManager.getStringForKey(FIRST_VISIT_DOT, "")) {
      // This method runs after every push and every turned card. The guide is requested only when
      // the dot isn't lit yet.
      if (!RedManager.getTips(FIRST_VISIT_DOT)) startGuideOnce("Flop");
      RedManager.updateValue(FIRST_VISIT_DOT, true);
    }
    const { nextStage } = this;
    RedManager.updateValue("V_ACTIVITY_23_REWARD", !!nextStage && game.times >= nextStage.times);
    const isFree = hasFreePack(this.gifts, (id) => this.getGiftBuyTimes(id));
    RedManager.updateValue("V_ACTIVITY_23_FREE", isFree);
    this.checkDraws();
  }

  noteVisit() {
    // The stored mark keeps `redCheck` from lighting the dot again, also after the next login.
    FileCacheManager.setStringForKey(FIRST_VISIT_DOT, "1");
    RedManager.updateValue(FIRST_VISIT_DOT, false);
  }

  private checkDraws() {
    const game = this.taskData;
    const isOn = !!game && ModelManager.ActivityModel.hasActivity(TYPE);
    // A layer with all its cards turned still counts while a grand prize can be won, since the
    // next layer brings new cards.
    const hasCards = Object.keys(game?.lottery ?? {}).length < CARDS_PER_LAYER || this.getIsHaveBigRewards();
    const canPay = ModelManager.PlayerModel.canPay(this.getCostList());
    RedManager.updateValue("V_ACTIVITY_23_DO", isOn && hasCards && canPay);
  }
}
