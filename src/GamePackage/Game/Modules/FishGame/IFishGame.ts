export enum FishingPhase {
  NONE = 0,
  IDLE = 1,
  /** The angler throws out the line. */
  PAO_GAN = 2,
  /** The line is in the water, and no fish has come yet. */
  DIAO_YV = 3,
  /** A fish is swimming to the hook. */
  START_BITE_BAIT = 4,
  BITE_BAIT = 5,
  /** The fish is on the hook and struggles. */
  BITE_BAIT_ZHENG_ZHA = 6,
  /** The player has pulled. If there is a fish, it is requested from the server. */
  AFTER_BITE_BAIT = 7,
  /** The tension gauge, if the fish is strong; then the angler reels in the line. */
  SHOU_GAN = 8,
  /** A short pause before the next cast. */
  END = 9,
}

export enum FishingShouGanState {
  NONE = 0,
  NOTHING = 1,
  LITTILE_FISH = 2,
  /** A strong fish. */
  QTE = 3,
}

export enum FishingResult {
  SUCCESS = 1,
  FAIL = 2,
}

const { NONE, IDLE, PAO_GAN, DIAO_YV, START_BITE_BAIT, BITE_BAIT } = FishingPhase;
const { BITE_BAIT_ZHENG_ZHA, AFTER_BITE_BAIT, SHOU_GAN, END } = FishingPhase;

/** The phases that may follow each phase. */
export const FishingHeroPhaseLimit: Record<FishingPhase, FishingPhase[]> = {
  [NONE]: [IDLE],
  [IDLE]: [PAO_GAN],
  [PAO_GAN]: [DIAO_YV, START_BITE_BAIT],
  [DIAO_YV]: [START_BITE_BAIT],
  [START_BITE_BAIT]: [BITE_BAIT],
  [BITE_BAIT]: [AFTER_BITE_BAIT, BITE_BAIT_ZHENG_ZHA],
  [BITE_BAIT_ZHENG_ZHA]: [SHOU_GAN, AFTER_BITE_BAIT],
  [AFTER_BITE_BAIT]: [SHOU_GAN],
  [SHOU_GAN]: [IDLE, END],
  [END]: [IDLE, NONE, PAO_GAN],
};

/** `reelIn` starts the animation for reeling in, after the tension gauge if there is one. */
export const FishingHeroPhaseLimitAni: Partial<Record<FishingPhase, [animation: string, loop: boolean]>> = {
  [NONE]: ["stand", true],
  [IDLE]: ["stand", true],
  [PAO_GAN]: ["shuaigan", false],
  [DIAO_YV]: ["diaoyv", true],
  [BITE_BAIT]: ["yaogou", true],
  [END]: ["stand", true],
};
