export const PODIUM = [1, 2, 3] as const;
export type PodiumPlace = (typeof PODIUM)[number];

interface Ranked {
  ui: { rankIcon: { url: string } };
  setPages(pages: { rankCtrl: PodiumPlace | "other" }): void;
}

export const hasMedal = (rank: number) => rank > 0 && rank <= PODIUM.length;

export function showMedal(row: Ranked, rank: number) {
  const medal = PODIUM.find((each) => each === rank);
  row.setPages({ rankCtrl: medal ?? "other" });
  if (medal) row.ui.rankIcon.url = `UI/Rank/Rank_img_${medal}.png`;
}

/** `showPlayerBody` shrinks riders. This shrinks the others, so that all heads have about the same size. */
const ON_FOOT = 0.75;

export const podiumScale = (row: Records["RankRow"] | undefined, scale: number) =>
  row?.mount ? scale : ON_FOOT * scale;
