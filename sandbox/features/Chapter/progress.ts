import { type Player, storedState } from "#rules";

export const chapterProgress = storedState("Chapter", () => ({ id: 1, maxId: 1, bossFlag: false }));

/** The row also contains the idle income. */
export const currentChapterFight = (player: Player) =>
  player.row("t_fight", player.row("t_Chapter", chapterProgress(player).id).monsterFight);
