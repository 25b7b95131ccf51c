import { FishingPhase, FishingResult, FishingShouGanState } from "./IFishGame";

/** How far the server has answered for the present cast. */
export enum FishingDataProtoState {
  NONE = 0,
  START_FISHING = 1,
  QUERY_INFO = 2,
  GET_HIGH_FISH = 3,
}

/** The player's rod. */
export class FishData {
  static readonly defaultPlaceId = 1;
  level = 1;
  nextTime = 0;
}

/** What the server has said about the present cast. */
export class FishingData {
  protoState = FishingDataProtoState.NONE;
  baitItemCode = 0;
  result = FishingResult.FAIL;
  /** The fish on the hook, by its item code; 0 for none. */
  id = 0;
  isQte = false;
  qteResult = FishingResult.FAIL;
  /** The catch has been asked for, which is done once a cast. */
  isAsked = false;

  reset() {
    const { baitItemCode } = this;
    Object.assign(this, new FishingData(), { baitItemCode });
  }

  /** The popup of a catch will come. */
  get bGotFish() {
    const isHeld = !this.isQte || this.qteResult !== FishingResult.FAIL;
    return this.id !== 0 && this.result !== FishingResult.FAIL && isHeld;
  }
}

/** Where the present cast is on its way. */
export class FishingState {
  phase = FishingPhase.NONE;
  shouganState = FishingShouGanState.NONE;

  reset() {
    Object.assign(this, new FishingState());
  }
}
