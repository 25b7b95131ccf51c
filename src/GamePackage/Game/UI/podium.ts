/** Ranks of the players on the podium of a leaderboard. */
export const PODIUM = [1, 2, 3] as const;
export type PodiumPlace = (typeof PODIUM)[number];

interface Ranked {
  ui: { rankIcon: { url: string } };
  setPages(pages: { rankCtrl: PodiumPlace | "other" }): void;
}

/** Whether a rank in a leaderboard has a medal: the first three do. */
export const hasMedal = (rank: number) => rank > 0 && rank <= PODIUM.length;

/** Shows the medal of a rank in a leaderboard, if it has one. */
export function showMedal(row: Ranked, rank: number) {
  const medal = PODIUM.find((each) => each === rank);
  row.setPages({ rankCtrl: medal ?? "other" });
  if (medal) row.ui.rankIcon.url = `UI/Rank/Rank_img_${medal}.png`;
}

/** Scale of a standing player relative to a rider, so that their heads have the same size. */
const ON_FOOT = 0.75;

/** Returns the scale for a ranked player's figure on a podium: `scale` for riders, less for players on foot. */
export const podiumScale = (row: Records["RankRow"] | undefined, scale: number) =>
  row?.mount ? scale : ON_FOOT * scale;
