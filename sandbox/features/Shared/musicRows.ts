/** Keys in `t_sound`. */
export const MUSIC = { login: 101, home: 102, fight: 103, quiet: 104, duel: 105 };

export type MusicRow = { view: string; music: number };

/** "ChapterBoss" is the fight against a boss on the main screen. */
type Place = keyof Views | "ChapterBoss";

/** For the features' `rows/t_Bgm.ts`. */
export const musicRows = (track: keyof typeof MUSIC, ...views: Place[]) =>
  views.map((view): MusicRow => ({ view, music: MUSIC[track] }));
