import { memory, type Player } from "#rules";

export const chapterProgress = memory("Chapter", () => ({ id: 1, maxId: 1, bossFlag: false }));

/** The fight against the present chapter's common monsters, whose row also says what a minute there brings. */
export const currentChapterFight = (player: Player) =>
  player.row("t_fight", player.row("t_Chapter", chapterProgress(player).id).monsterFight);
