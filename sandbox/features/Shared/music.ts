/** The pieces of music, by their keys in `t_sound`. */
export const MUSIC = { login: 101, home: 102, fight: 103, quiet: 104, duel: 105 };

export type MusicRow = { view: string; music: number };

/** A screen, or the main screen's fight while a boss withstands the hero. */
type Place = keyof Views | "ChapterBoss";

/** What is played where: a feature's `rows/t_Bgm.ts` names its own places. */
export const musicRows = (piece: keyof typeof MUSIC, ...views: Place[]) =>
  views.map((view): MusicRow => ({ view, music: MUSIC[piece] }));
