import { type Player, storedState } from "#rules";

export const chapterProgress = storedState("Chapter", () => ({ id: 1, maxId: 1, bossFlag: false }));

/** Returns the current chapter's fight against normal monsters. Its row also contains the idle income per minute. */
export const currentChapterFight = (player: Player) =>
  player.row("t_fight", player.row("t_Chapter", chapterProgress(player).id).monsterFight);
