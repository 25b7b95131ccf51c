import { FishingPhase, FishingResult, FishingShouGanState } from "./IFishGame";

/** The last finished request about the current cast. */
export enum FishingDataProtoState {
  NONE = 0,
  START_FISHING = 1,
  QUERY_INFO = 2,
  GET_HIGH_FISH = 3,
}

/** The player's fishing rod. */
export class FishData {
  static readonly defaultPlaceId = 1;
  level = 1;
  nextTime = 0;
}

/** The current cast: its bait, and what the server has replied. */
export class FishingData {
  protoState = FishingDataProtoState.NONE;
  baitItemCode = 0;
  result = FishingResult.FAIL;
  /** Item code of the fish on the hook; 0 for none. */
  id = 0;
  isQte = false;
  qteResult = FishingResult.FAIL;
  /** Whether the fish on the hook was requested, which may be done only once per cast. */
  isAsked = false;

  reset() {
    const { baitItemCode } = this;
    Object.assign(this, new FishingData(), { baitItemCode });
  }

  /** If so, a window with the fish opens. */
  get bGotFish() {
    const isWon = !this.isQte || this.qteResult !== FishingResult.FAIL;
    return this.id !== 0 && this.result !== FishingResult.FAIL && isWon;
  }
}

export class FishingState {
  phase = FishingPhase.NONE;
  shouganState = FishingShouGanState.NONE;

  reset() {
    Object.assign(this, new FishingState());
  }
}
