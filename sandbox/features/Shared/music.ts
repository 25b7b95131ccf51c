/** The pieces of music, by their keys in `t_sound`. */
export const MUSIC = { login: 101, home: 102, fight: 103, quiet: 104 };

export type MusicRow = { view: string; music: number };

/** What is played where: a feature's `rows/t_Bgm.ts` names its own places. */
export const playedIn = (piece: keyof typeof MUSIC, ...views: string[]) =>
  views.map((view): MusicRow => ({ view, music: MUSIC[piece] }));
