/**
 * Names example setups for two grade views, one as a strip.
 */
export default {
  "GradeView:fresh": { player: "fresh" },
  GradeUpView: { strip: { frames: 4, every: 0.2 } },
} satisfies Examples;
