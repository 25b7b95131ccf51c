import { BaseModel, Dispatcher, FileCacheManager, StringUtil } from "#core";
import {
  type BagChangeRecord,
  CodeType,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  parseJsonObject,
  RedManager,
  RedUpdateManager,
  RollTips,
} from "#game";
import { RPCReq } from "#net";
import { FishData, FishingData, FishingDataProtoState, FishingState } from "./FishData";
import { FishUtil } from "./FishUtil";
import { FishingPhase, FishingResult } from "./IFishGame";

declare global {
  interface Models {
    FishModel: FishModel;
  }
}

export interface BaitEntry {
  type: CodeType;
  code: number;
  amount: number;
  bSel: boolean;
  /** Whether the bait belongs to the fishing contest. */
  bAct: boolean;
  /** When the contest's free bait expires, in seconds; 0 for all other baits. */
  endTime: number;
}

const STORE_KEY = "_fishData";

const { SUCCESS, FAIL } = FishingResult;
const REPORTS = ["FishGame_QueryFishInfo", "FishGame_GetHighFish"] as const;
const ownedCount = (code: number) => ModelManager.PackModel.getItemsFromAllPackByCode(code);

/** The player's rod, baits and places, and the requests of the current cast. */
export class FishModel extends BaseModel {
  fishData = new FishData();
  fishingData = new FishingData();
  readonly fishingState = new FishingState();
  /** Stored on the device: the current place, and unlocked places that haven't been visited yet. */
  cacheData = { placeId: FishData.defaultPlaceId, redClickTime: 0, newPlaceRed: {} as Record<number, true> };
  /** Places to mark as new once the rod's level unlocks them. */
  unlockPlaceIdArr: number[] = [];
  /** Codes of the baits that were last listed, and the index of the one that is selected at first. */
  itemIds: number[] = [];
  baitSelIndex = 0;
  private casts = 0;
  /**
   * Item code of a strong fish until its tension gauge is won or lost, even if the player leaves meanwhile; 0 for none.
   */
  private hookedFishId = 0;

  override init() {
    this.fishData = new FishData();
    this.fishingData = new FishingData();
  }

  override excludebindMapFun() {
    return {
      FishGame_StartFish: true,
      FishGame_QueryFishInfo: true,
      FishGame_QueryFishInfoFail: true,
      FishGame_QueryFishInfoExit: true,
      FishGame_GetHighFish: true,
      FishGame_LevelUp: true,
    };
  }

  login_player_data() {
    this.cacheData = {
      ...this.cacheData,
      ...parseJsonObject(FileCacheManager.getStringForKey(this.storeKey, "")),
    };
    this.checkBaits();
  }

  private get storeKey() {
    return `${ModelManager.PlayerModel.userid}${STORE_KEY}`;
  }

  private store() {
    FileCacheManager.setStringForKey(this.storeKey, JSON.stringify(this.cacheData));
  }

  /** After each login. `fighting`: the fish that was on the hook when the player left. */
  FishGame_SyncFishGameInfo(_event: string, { info }: Pushes["FishGame_SyncFishGameInfo"]) {
    this.fishData.level = info.level || 1;
    this.fishData.nextTime = info.nextTime ?? 0;
    this.hookedFishId = info.fighting ?? 0;
    for (const { id, unlockLevel } of Object.values(DynamicConfigData.t_FishPlace))
      if (unlockLevel > this.fishData.level && !this.unlockPlaceIdArr.includes(id))
        this.unlockPlaceIdArr.push(id);
    // The place may be from a deleted world, in which another player had the same id.
    if (!this.checkIsCanGotoPlace(this.cacheData.placeId)) this.cacheData.placeId = FishData.defaultPlaceId;
    this.checkPlaceRed();
    this.checkLevelRed();
  }

  // Requests of a cast, in their order

  /** For a fish that was on the hook when the player left or lost the connection. */
  resumeFight() {
    const { hookedFishId: id, fishingData } = this;
    if (!id) return false;
    fishingData.reset();
    const protoState = FishingDataProtoState.QUERY_INFO;
    Object.assign(fishingData, { id, isQte: true, isAsked: true, result: SUCCESS, protoState });
    ModelManager.FishWikiModel.setPauseCheckFishWin(true);
    return true;
  }

  /** Uses up the bait. */
  FishGame_StartFish(id: number, code: number) {
    this.fishingData.reset();
    const cast = ++this.casts;
    const onStarted = (result: FishingResult) => {
      // The next cast may have started before a late reply.
      if (cast !== this.casts) return;
      this.fishingData.result = result;
      this.fishingData.protoState = FishingDataProtoState.START_FISHING;
    };
    const onFailed = () => {
      this.changeAuto(false);
      onStarted(FAIL);
    };
    // Don't cast while a report about the last fish is pending: the server would take it for one about the next fish.
    const isReporting = REPORTS.some((report) => RPCReq.isPending(report));
    if (isReporting) onFailed();
    else RPCReq.sendOrUndo("FishGame_StartFish", { id, code }, ({ result }) => onStarted(result), onFailed);
  }

  FishState_AfterBiteBait() {
    if (this.fishingData.result === SUCCESS) this.FishGame_QueryFishInfo(SUCCESS);
  }

  /** Sent reliably, so that a fish that the player has pulled isn't lost. */
  FishGame_QueryFishInfo(result: FishingResult) {
    const { fishingData, casts } = this;
    const take = ({ id = 0, isQte = false }: { id?: number; isQte?: boolean }) => {
      this.hookedFishId = isQte ? id : 0;
      if (casts !== this.casts) return;
      Object.assign(fishingData, { id, isQte });
      Dispatcher.dispatchEvent("FishGame_QueryFishInfoResp");
      fishingData.protoState = FishingDataProtoState.QUERY_INFO;
    };
    fishingData.isAsked = true;
    // The fish is first shown on the hook, so its window must wait.
    ModelManager.FishWikiModel.setPauseCheckFishWin(true);
    RPCReq.sendReliably("FishGame_QueryFishInfo", { result }, take, () => take({}));
  }

  /** The cast's fish has escaped or is set free. */
  FishGame_QueryFishInfoFail() {
    this.FishGame_QueryFishInfo(FAIL);
  }

  /**
   * When the player leaves the fishing screen, a fish that they haven't pulled yet is set free, even if it hasn't
   * bitten.
   */
  FishGame_QueryFishInfoExit() {
    const { protoState, result, isAsked } = this.fishingData;
    if (protoState === FishingDataProtoState.START_FISHING && result === SUCCESS && !isAsked)
      this.FishGame_QueryFishInfoFail();
  }

  /**
   * `result`: whether the player has won the tension gauge for a strong fish. If the server refuses the report, the
   * fish is lost.
   */
  FishGame_GetHighFish(result: FishingResult) {
    const { fishingData } = this;
    this.hookedFishId = 0;
    const take = (id: number, qteResult: FishingResult) => {
      Object.assign(fishingData, { id, isQte: true, qteResult });
      Dispatcher.dispatchEvent("FishGame_GetHighFishResp");
      fishingData.protoState = FishingDataProtoState.GET_HIGH_FISH;
    };
    RPCReq.sendReliably(
      "FishGame_GetHighFish",
      { result },
      ({ id = 0 }) => take(id, result),
      () => take(0, FAIL),
    );
  }

  // Rod

  FishGame_LevelUp() {
    RPCReq.purchase("FishGame_LevelUp", {}, ({ level = this.fishData.level }) => {
      this.fishData.level = level;
      RollTips.show(DynamicConfigData.Desc.Fish_Desc1);
      this.checkNewPlace();
      this.checkPlaceRed();
      this.checkLevelRed();
      Dispatcher.dispatchEvent("FishGame_LevelUpResp");
    });
  }

  /** `fishId` is the price of the next level. */
  checkLevel() {
    const { level } = this.fishData;
    if (!FishUtil.getLevelConfig(level + 1)) return false;
    return ModelManager.PlayerModel.canPay(FishUtil.getLevelConfig(level)?.fishId ?? []);
  }

  changeAuto(on: boolean) {
    ModelManager.FishAutoModel.auto = on;
  }

  // Places

  isNewPlace(placeId: number) {
    return !!this.cacheData.newPlaceRed[placeId];
  }

  changePlaceId(placeId: number) {
    this.cacheData.placeId = placeId;
    if (this.isNewPlace(placeId)) {
      delete this.cacheData.newPlaceRed[placeId];
      this.unlockPlaceIdArr = this.unlockPlaceIdArr.filter((id) => id !== placeId);
    }
    this.checkPlaceRed();
    this.store();
    Dispatcher.dispatchEvent("Fish_ChangePlaceId");
  }

  Fish_GotoPlace(_event: string, { placeId }: { placeId: number }) {
    if (!this.checkIsCanGotoPlace(placeId, true)) return;
    const { phase } = this.fishingState;
    const isCast = phase > FishingPhase.IDLE && phase < FishingPhase.END;
    if (isCast) RollTips.show(DynamicConfigData.Desc.Fish_Desc10);
    else if (placeId !== this.cacheData.placeId) this.changePlaceId(placeId);
    ModuleUtil.openModule(ModuleId.FishGame.id, true);
  }

  checkIsCanGotoPlace(placeId: number, showTips = false) {
    const { Fish_Desc16, Fish_Desc17 } = DynamicConfigData.Desc;
    const place = FishUtil.getPlaceConfig(placeId);
    const isOpen = !!place && place.unlockLevel <= this.fishData.level;
    if (showTips && !isOpen)
      RollTips.show(place ? StringUtil.format(Fish_Desc17, place.unlockLevel, place.name) : Fish_Desc16);
    return isOpen;
  }

  private checkNewPlace() {
    const found = this.unlockPlaceIdArr.find((id) => !this.isNewPlace(id) && this.checkIsCanGotoPlace(id));
    if (found === undefined) return;
    this.cacheData.newPlaceRed[found] = true;
    this.store();
  }

  // Baits

  /** Also sets `itemIds` and `baitSelIndex`. */
  getBaitInfo() {
    const { itemId1, itemId2 } = FishUtil.getConst();
    const entry = (code: number, bAct: boolean, endTime = 0): BaitEntry => ({
      type: CodeType.ITEM,
      code,
      amount: ownedCount(code),
      bSel: false,
      bAct,
      endTime,
    });
    const normal = [itemId1, itemId2].map((code) => entry(code, false));
    const rows = FishUtil.isInActivity() ? FishUtil.getActivityConfig() : [];
    const active = rows.map(({ id }) =>
      entry(id, true, id === FishUtil.freeActivityBaitId ? FishUtil.getActEndTime() : 0),
    );
    const baits = [...normal, ...active];
    this.itemIds = baits.map(({ code }) => code);
    const firstHeld = normal.findIndex(({ amount }) => amount > 0);
    const contestHeld = active.findIndex(({ amount }) => amount > 0);
    // Prefer a bait of the fishing contest to the worm (index 0) or none.
    this.baitSelIndex =
      firstHeld < 1 && contestHeld >= 0 ? normal.length + contestHeld : Math.max(0, firstHeld);
    return baits;
  }

  // Red dots

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    const { itemId1, itemId2 } = FishUtil.getConst();
    const baits = [itemId1, itemId2, FishUtil.freeActivityBaitId];
    if (changes.some(({ itemCode }) => baits.includes(itemCode))) this.checkBaits();
  }

  money_change(_event: string, changed: Record<number, unknown> = {}) {
    if (changed[MoneyType.FishGame]) this.checkLevelRed();
  }

  private checkBaits() {
    RedUpdateManager.regCheck(this.updateBaitDots, this);
  }

  private updateBaitDots() {
    const { itemId1, itemId2 } = FishUtil.getConst();
    RedManager.updateValue("V_FISH_BAIT_NORMAL", ownedCount(itemId1) + ownedCount(itemId2) > 0);
    RedManager.updateValue("V_FISH_BAIT_ACTIVITY", ownedCount(FishUtil.freeActivityBaitId) > 0);
  }

  private checkPlaceRed() {
    RedManager.updateValue("V_FISN_NEW_PLACE", Object.keys(this.cacheData.newPlaceRed).length > 0);
  }

  private checkLevelRed() {
    RedManager.updateValue("V_FISH_LEVEL", this.checkLevel());
  }
}
