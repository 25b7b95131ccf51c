import { BOSS_FIGHT_ID_OFFSET } from "../../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { amountOf, type Good } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import type { TestPlayer } from "../../servers/testWorld";
import { currentChapterFight } from "../Chapter/progress";
import { sendMail } from "../Email/rules";

export const ownedAmounts = (hero: TestPlayer, ...goods: Good[]) =>
  goods.map((good) => hero.ownedAmount(amountOf(good, 0)));

/** Sends one more mail first, because the request fails if there is none. */
export function readMail(hero: TestPlayer) {
  hero.inTransaction((player) => sendMail(player, { title: "", reward: [amountOf("gold", 1)] }));
  hero.request("Mail_OneKeyExtract", { page: 1 });
}

/** Then claims the rewards that were held back until that chapter. */
export function winChapter(hero: TestPlayer, chapter: number) {
  hero.inTransaction((player) => fastForwardTo(player, chapter - 1));
  const fightId = currentChapterFight(hero.player).fightId + BOSS_FIGHT_ID_OFFSET;
  hero.request("Chapter_EndChapter", { fightId, result: 1, battleTime: 60_000, startBattleTime: 0 });
  readMail(hero);
}
