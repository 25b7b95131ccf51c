/*
 * Decides what a dungeon fight, a sweep or a video pays, and keeps one record per player and
 * dungeon. Dungeons with levels are checked by `requireLevel`; for the trial dungeon `stageOf`
 * derives the stage from the damage. Both ways end in `payReward`, which takes the ticket, grants
 * the reward and pushes the record. Dungeons with rules of their own enter through `passLevel`.
 * Records are changed before the ticket is paid, so a refusal must undo the whole request.
 */
import {
  clamp,
  dice,
  GameResType,
  grant,
  increaseCounter,
  isOpen,
  itemAmount,
  measure,
  type Player,
  parseAmount,
  pay,
  type Reason,
  type ResourceAmount,
  refuse,
  rules,
  storedState,
} from "#rules";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { OFFERED_SKILL_COUNT } from "../../../src/GamePackage/Game/Modules/Copy/sharedWithServer";
import { COPY_LEVELS, copyChapter, damageAt, oneTo, opensAt, stepAt } from "../../balance";
import { checkSingleTargetDamage, checkWin } from "../Battle/cheatChecks";
import { levelCopies, MOUNT_WAVES, trial } from "./dungeons";
import { refillTickets } from "./tickets";

/** First parameter of the test command. */
enum Command {
  NewDay = 1,
  SetLevel = 2,
}

const dungeonState = storedState("Copy", () => ({ records: {} as Record<number, Records["CopyRecord"]> }));

/**
 * Creates the record on first use and returns the stored object itself, so callers change the
 * state by assigning to its fields. Code that reads `records` directly must expect a missing
 * entry.
 */
const recordOf = (player: Player, id: number) =>
  (dungeonState(player).records[id] ??= { id, level: 0, freeNum: 0, damage: "0", flag: 0 });

const sendRecords = (player: Player, copyMap = dungeonState(player).records) =>
  player.push("Copy_PushInfo", { data: { copyMap } });
const sendRecord = (player: Player, id: number) => sendRecords(player, { [id]: recordOf(player, id) });

/**
 * An unknown id and a dungeon whose module is still closed are refused with the same error.
 */
function requireDungeon(player: Player, id: number) {
  const row = player.tables.t_CopyConst[id];
  return row && isOpen(player, row.moduleid) ? row : refuse("Copy_NotOpen");
}

/** Refuses dungeons that have rules of their own. */
function requireLevel(player: Player, id: number, level = 0) {
  if (!levelCopies.some((copy) => copy.id === id)) refuse("Copy_NotOpen");
  return player.row("t_Copy", id)[level] ?? refuse("Copy_LevelError");
}

function stageOf(player: Player, damage: string) {
  const stages = player.rows("t_LampTrials");
  const dealt = parseAmount(damage);
  // Needs the stages in rising order of `healthValue`. With values of 100, 300 and 600, damage of
  // 299 gives the second stage and 300 the third; from 600 on no stage is higher, and the last one
  // stays.
  return stages.find(({ healthValue }) => BigInt(healthValue) > dealt) ?? stages[stages.length - 1];
}

function setRecord(player: Player, damage: string) {
  // Going through BigInt gives the text one form, so "000" is stored as "0", which `Copy_Sweep`
  // compares as text.
  Object.assign(recordOf(player, trial.id), {
    damage: `${BigInt(damage)}`,
    level: stageOf(player, damage).id,
  });
}

/**
 * Takes a ticket. The new number of tickets and the dungeon's record are pushed before the reply, because the client
 * reads both when the reply arrives.
 */
function payReward(player: Player, id: number, reward: readonly ResourceAmount[], reason: Reason) {
  // `passLevel` comes here without a check of its own, so this call also keeps a closed dungeon
  // from paying. Paying comes before granting, so nobody is rewarded without a ticket.
  pay(player, [itemAmount(requireDungeon(player, id).itemId)], reason);
  const rewardList = grant(player, reward, reason);
  increaseCounter(player, "CopyTimes", 1, id);
  sendRecord(player, id);
  // Repeats the list's money entry for the reply. A reward without money leaves both fields
  // undefined.
  const { code, amount } = rewardList.find(({ type }) => type === GameResType.Money) ?? {};
  return { rewardList, code, amount };
}

/** Called when a dungeon with rules of its own is won. */
export function passLevel(player: Player, id: CopyType, level: number, reward: readonly ResourceAmount[]) {
  const record = recordOf(player, id);
  record.level = Math.max(record.level, level);
  return payReward(player, id, reward, "Copy_PassReward").rewardList;
}

/** For ready-made players, in a dungeon with rules of its own. */
export function setLevel(player: Player, id: CopyType, level: number) {
  // Unlike `passLevel`, this can also lower the level, and it takes no ticket and pushes nothing.
  recordOf(player, id).level = level;
}

function refill(player: Player) {
  refillTickets(player);
  // Only the count of videos starts again; levels, damage and flags last beyond the day.
  for (const record of Object.values(dungeonState(player).records)) record.freeNum = 0;
  sendRecords(player);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ copy: { copyMap: dungeonState(player).records } }),

  Copy_GetReward(player, { id, level, damage, battleTime }) {
    requireDungeon(player, id);
    const record = recordOf(player, id);
    if (id === trial.id) {
      const { fightId } = stageOf(player, damage);
      // The damage is measured against the fight of the stage it claims to have reached, and must
      // pass before it can enter the record.
      checkSingleTargetDamage(player, damage, player.row("t_fight", fightId), battleTime);
      if (BigInt(damage) >= BigInt(record.damage)) setRecord(player, damage);
      // Pays for this fight's damage, even if the record is better.
      return payReward(player, id, stageOf(player, damage).reward, "Copy_PassReward");
    }
    const { fightId, rewardList } = requireLevel(player, id, level);
    // With a record of 5, levels 1 to 6 can be fought and 7 is refused.
    if (level > record.level + 1) refuse("Copy_NotUnlocked");
    checkWin(player, player.row("t_fight", fightId), { battleTime });
    record.level = Math.max(record.level, level);
    return payReward(player, id, rewardList, "Copy_PassReward");
  },

  Copy_Sweep(player, { id, level = 0 }) {
    requireDungeon(player, id);
    const record = recordOf(player, id);
    if (id === trial.id) {
      // A damage of "0" means that there is no result to repeat yet. The sweep below pays for the
      // best damage on record.
      if (record.damage === "0" || !measure(player, "CopySweep")) refuse("Copy_CanNotSweep");
      return payReward(player, id, stageOf(player, record.damage).reward, "Copy_Sweep");
    }
    const { rewardList } = requireLevel(player, id, level);
    if (level > record.level) refuse("Copy_CanNotSweep");
    return payReward(player, id, rewardList, "Copy_Sweep");
  },

  Copy_GetFreeTicket(player, { id }) {
    const { itemId, frequency } = requireDungeon(player, id);
    // Counts first and compares afterwards: with a `frequency` of 2 the counter goes to 1 and 2,
    // and the third request is refused.
    if (++recordOf(player, id).freeNum > frequency) refuse("Copy_FreeNumNotEnough");
    grant(player, [itemAmount(itemId)], "Copy_FreeAdReward");
    sendRecord(player, id);
    return {};
  },

  Copy_SetFlag(player, { id, flag }) {
    if (id !== CopyType.MountCopy || (flag !== 0 && flag !== 1)) refuse("ParamError");
    recordOf(player, id).flag = flag;
    // Push the whole record, not only the changed flag: before the first win the client has no record to update.
    sendRecord(player, id);
    return {};
  },

  /** For all pauses between waves, in their order. Passive skills are offered only once. */
  Copy_GetMountCopyRandomSkills(player) {
    let pool = player.rows("t_MountCopySkill");
    // One offer for each pause, and there is one pause fewer than waves. Only the number of
    // entries left by `slice` matters, not their content.
    const skills = MOUNT_WAVES.slice(1).flatMap(() => {
      const offer: Tables["t_MountCopySkill"][] = [];
      for (const _ of oneTo(OFFERED_SKILL_COUNT)) {
        const left = pool.filter((row) => !offer.includes(row));
        // The weight falls with quality: a skill of quality 3 weighs a third of one of quality 1.
        // Drawing from `left` keeps the three of an offer different.
        offer.push(dice(player, "Copy").pick(left, ({ quality }) => 1 / quality));
      }
      // The server isn't told here which skill was chosen, so a skill with a trigger leaves the
      // pool as soon as it was offered. Others can return in later pauses.
      pool = pool.filter((row) => !offer.includes(row) || !player.row("t_skill", row.skillId).trigger);
      return offer.map(({ skillId }) => skillId);
    });
    return { skills };
  },

  newDay: refill,

  measures: {
    CopyLevel(player, id) {
      // Without an id, the best level among the dungeons with levels counts; the trial dungeon's
      // stage doesn't.
      const ids = id ? [id] : levelCopies.map((copy) => copy.id);
      return Math.max(...ids.map((each) => dungeonState(player).records[each]?.level ?? 0));
    },
  },

  fastForward(player, { chapter }) {
    for (const { id, opening } of levelCopies)
      recordOf(player, id).level = stepAt((level) => copyChapter(opening, level), COPY_LEVELS, chapter);
    // BigInt throws on a fraction, hence the rounding.
    if (chapter > opensAt.contract)
      setRecord(player, `${BigInt(Math.round(trial.encounter.seconds * damageAt(chapter)))}`);
  },

  commands: {
    Copy(player, { value1, value2: id, value3: level }) {
      if (value1 === Command.NewDay) return refill(player);
      if (value1 !== Command.SetLevel) refuse("ParamError");
      // Level 1 only serves to check that the dungeon has levels. The wanted level is limited to
      // the valid range below instead of being refused.
      requireLevel(player, id, 1);
      recordOf(player, id).level = clamp(level, 0, COPY_LEVELS);
      sendRecord(player, id);
    },
  },
});
