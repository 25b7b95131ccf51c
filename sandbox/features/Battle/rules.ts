import { refuse, rules } from "#rules";
import { wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/fightTableRows";
import { replayOf, shareOf } from "./replays";
import { markDuelResultRead, tellUnreadDuelResults } from "./unreadDuelResults";

/**
 * Maximum number of monster or fight ids in a request. No wave has more monsters, and no client asks for more fights at
 * once.
 */
const MOST_ASKED = 100;

function asked(ids: number[] = []) {
  if (ids.length > MOST_ASKED) refuse("ParamError");
  return [...new Set(ids)];
}

const text = (amount: number) => BigInt(Math.round(amount)).toString();

/**
 * The client multiplies a monster's own attack and HP (`Battle_GetMonsterConfParams`) by the factors of the fight's
 * wave (`Battle_GetFightConfParams`), and divides by 10,000. The server sends the strength of the fight's common
 * monster as these factors, and each monster's strength relative to that in ten-thousandths.
 */
export default rules({
  Login_PlayerDataFinished: tellUnreadDuelResults,

  Battle_ReadDuelEnd(player, { id }) {
    markDuelResultRead(player, id);
    return {};
  },

  Battle_GetFightConfParams: (player, { fightIds }) => ({
    fightConfs: asked(fightIds).map((fightId) => {
      const fight = player.row("t_fight", fightId);
      const factors = wavesOf(fight).flatMap((_, i) => [
        [`attrATKParam${i + 1}`, text(fight.attack)],
        [`attrHPParam${i + 1}`, text(fight.hp)],
      ]);
      return { fightId, ...Object.fromEntries(factors) };
    }),
  }),

  Battle_GetMonsterConfParams: (player, { monsterIds }) => ({
    monsterConfs: asked(monsterIds).map((monsterId) => {
      const { attack, hp } = player.row("t_monster", monsterId).strength;
      return { monsterId, attack: text(attack), hp: text(hp) };
    }),
  }),

  Battle_GetBattleRecord(player, { recordId }) {
    player.push("Battle_BattleRecordData", { battleInfo: replayOf(player, recordId), recordId });
    return {};
  },

  chatShares: {
    CrossQualifyingBattle: (player, { exInfo = [] }) => ({
      shareParams: [],
      exInfo: shareOf(player, `${exInfo[0]?.data}`),
    }),
  },
});
