declare global {
  interface EventNames {
    Fish_GotoPlace: [way: { placeId: number }];
    Fish_Escape: [];
    /** The window of a newly caught fish that the player keeps has closed. */
    Fish_Kept: [];
    FishAni_shanggou_2_end: [];
    FishState_None: [];
    FishState_Idle: [];
    FishState_Paogan: [];
    FishState_DiaoYv: [];
    FishState_StartBiteBait: [];
    FishState_BiteBait: [];
    FishState_BiteBaitZhengZha: [];
    FishState_AfterBiteBait: [];
    FishState_ShouGan_Nothing: [];
    FishState_ShouGan_LittileFish: [];
    FishState_ShouGan_Qte: [];
    FishState_End: [];
  }
}

type FishStateEvent = Extract<keyof EventNames, `FishState_${string}`>;

/** By phase of the cast. In the phase of reeling in, the event also depends on what is on the hook. */
export const PHASE_EVENTS: Record<string, FishStateEvent> = {
  0: "FishState_None",
  1: "FishState_Idle",
  2: "FishState_Paogan",
  3: "FishState_DiaoYv",
  4: "FishState_StartBiteBait",
  5: "FishState_BiteBait",
  6: "FishState_BiteBaitZhengZha",
  7: "FishState_AfterBiteBait",
  "8_1": "FishState_ShouGan_Nothing",
  "8_2": "FishState_ShouGan_LittileFish",
  "8_3": "FishState_ShouGan_Qte",
  9: "FishState_End",
};
