import { BOSS_FIGHT } from "../../../src/GamePackage/Game/Modules/Chapter/agreed";
import { amountOf, type Good } from "../../catalogue";
import { advance } from "../../servers/core/birth";
import type { Visitor } from "../../servers/testWorld";
import { usualFight } from "../Chapter/progress";
import { sendMail } from "../Email/rules";

export const held = (hero: Visitor, ...things: Good[]) => things.map((thing) => hero.has(amountOf(thing, 0)));

/** One more mail makes sure that there is something to take. */
export function readMail(hero: Visitor) {
  hero.act((player) => sendMail(player, { title: "", reward: [amountOf("gold", 1)] }));
  hero.ask("Mail_OneKeyExtract", { page: 1 });
}

/** What was kept for its use comes by mail then, and is taken. */
export function winChapter(hero: Visitor, chapter: number) {
  hero.act((player) => advance(player, chapter - 1));
  const fightId = usualFight(hero.player).fightId + BOSS_FIGHT;
  hero.ask("Chapter_EndChapter", { fightId, result: 1, battleTime: 60_000, startBattleTime: 0 });
  readMail(hero);
}
