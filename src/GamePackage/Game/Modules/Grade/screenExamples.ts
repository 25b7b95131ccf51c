/**
 * Names five example setups of grade views, with players, frames or arguments where needed.
 */
export default {
  GradeView: {},
  "GradeView:fresh": { player: "fresh" },
  "GradeView:highest": { player: "everything" },
  GradeUpView: { strip: { frames: 4, every: 0.15 } },
  MainTaskUpgradeView: { args: () => ({ level: 4 }) },
} satisfies Examples;
