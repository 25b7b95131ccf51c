import { refuse, rules } from "#rules";
import { wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/fightRowTypes";
import { replayOf, shareOf } from "./replays";
import { markDuelResultRead, sendUnreadDuelResults } from "./unreadDuelResults";

/** Per request. The client asks for one fight at a time, and for its kinds of monsters, which are far fewer. */
const MAX_IDS = 100;

function checkedIds(ids: number[] = []) {
  if (ids.length > MAX_IDS) refuse("ParamError");
  return [...new Set(ids)];
}

const text = (amount: number) => BigInt(Math.round(amount)).toString();

/**
 * The client computes a monster's attack and HP: the monster's values (`Battle_GetMonsterConfParams`) times the factors
 * of its wave (`Battle_GetFightConfParams`), divided by 10,000. The factors that the server sends are the attack and HP
 * of the fight's common monster; a monster's values are its strength relative to that one, in ten-thousandths.
 */
export default rules({
  Login_PlayerDataFinished: sendUnreadDuelResults,

  Battle_ReadDuelEnd(player, { id }) {
    markDuelResultRead(player, id);
    return {};
  },

  Battle_GetFightConfParams: (player, { fightIds }) => ({
    fightConfs: checkedIds(fightIds).map((fightId) => {
      const fight = player.row("t_fight", fightId);
      const factors = wavesOf(fight).flatMap((_, i) => [
        [`attrATKParam${i + 1}`, text(fight.attack)],
        [`attrHPParam${i + 1}`, text(fight.hp)],
      ]);
      return { fightId, ...Object.fromEntries(factors) };
    }),
  }),

  Battle_GetMonsterConfParams: (player, { monsterIds }) => ({
    monsterConfs: checkedIds(monsterIds).map((monsterId) => {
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
