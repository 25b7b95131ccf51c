/*
 * Handles the requests for warrior spirits and connects them with the rest of the game: login
 * data, power, measures, leaderboard, profile and ready-made players. A request that changes
 * something first checks that the feature is open, then validates its input, then pays, and only
 * then changes state. Slots store just a position and a uuid; the spirits themselves are owned
 * items, looked up by that uuid. Wishes, merges and the trial are passed on to their own modules.
 */
import {
  grant,
  meetsConditions,
  mergeAmounts,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  showReward,
} from "#rules";
import { chapterOfStep, incomeBetween, opensAt, SPIRITS, stepAt } from "../../balance";
import {
  dustOf,
  dustReward,
  grantSpirit,
  inlaidSpirits,
  isInlaid,
  levelRow,
  ownedSpirits,
  removeSpirit,
  setLevel,
  spiritState,
  spiritsByUuid,
} from "./ownedSpirits";
import { LEVELS, slotsOpenAt } from "./spiritLevels";
import { spirits } from "./spirits";
import { beginDay, claimDailyReward, endFight, trial } from "./trial";
import { FLOORS, floorChapter } from "./trialFloors";
import { blend, wish, wishes } from "./wishesAndBlends";

function requireSpirits(player: Player) {
  requireOpen(player, "WarriorSpirit", "WarriorSpirit_NotOpen");
  return spiritState(player);
}

/**
 * For ready-made players and bots: fills each unlocked slot with the best spirit of one school, up to the quality that
 * is usual at this chapter.
 */
function prepareSpirits(player: Player, chapter: number) {
  const owned = ownedSpirits(player);
  // Reuses a spirit that the player already owns, so slots don't get needless duplicates.
  const own = (id: number) => owned.find(({ code }) => code === id) ?? grantSpirit(player, id, "Test_Panel");
  const found = spirits.filter(({ quality }) => quality <= Math.round(SPIRITS.qualityAt(chapter)));
  const level = stepAt(chapterOfStep("spirits", LEVELS), LEVELS, chapter);
  slotsOpenAt.forEach((opens, index) => {
    // Slot and school go by the same index, and members are listed lowest quality first, so the
    // last match is the best. With quality limited to 6, the third slot gets 81022 (quality 5),
    // since 81023 is red.
    const best = found.findLast(({ school }) => school === index);
    if (!best || opens > chapter) return;
    const { uuid } = setLevel(player, own(best.id), level);
    spiritState(player).warriorSpiritEquip[index + 1] = { pos: index + 1, uuid };
  });
  if (player.isBot) return;
  // Read again after the slots were filled, so that the spirits granted there aren't granted
  // twice. Bots stop before this and own only what they need.
  const held = new Set(ownedSpirits(player).map(({ code }) => code));
  for (const { id } of found) if (!held.has(id)) grantSpirit(player, id, "Test_Panel");
}

export default rules({
  Login_PlayerDataEx: (player) => ({
    warriorSpirit: {
      ...spiritState(player),
      warriorSpiritWish: { score: wishes(player).score },
      warriorSpiritTrial: trial(player),
    },
  }),

  WarriorSpirit_GetInfo: spiritState,

  WarriorSpirit_LevelUp(player, { uuid }) {
    requireSpirits(player);
    const [spirit] = spiritsByUuid(player, [uuid]);
    // The row of the highest level has an empty `expend`, so without this check a further level
    // would cost nothing.
    if (spirit.level >= LEVELS) refuse("WarriorSpirit_EquipMaxLevel");
    // `expend` in the row of the current level is the price of the next one, so this must come
    // before the level changes.
    pay(player, levelRow(player, spirit).expend, "WarriorSpirit_Up");
    return { warriorSpirit: setLevel(player, spirit, spirit.level + 1) };
  },

  WarriorSpirit_EquipWarriorSpirit(player, { uuid, pos }) {
    const { warriorSpiritEquip } = requireSpirits(player);
    const [spirit] = spiritsByUuid(player, [uuid]);
    const slot = player.tables.t_WarriorSpirit[pos];
    if (!slot || !meetsConditions(player, slot)) refuse("WarriorSpirit_EquipNotOpen");
    // The spirit in the target slot is ignored because it is about to be replaced: 81003 may take
    // the place of 81002 in slot 1, but not join it from slot 2.
    const hasConflict = inlaidSpirits(player).some(
      (other) => other.pos !== pos && other.mutuallyExclusive.includes(spirit.code),
    );
    // `isInlaid` also catches a spirit that is already in this very slot, which the conflict check
    // skips.
    if (hasConflict || isInlaid(player, spirit)) refuse("WarriorSpirit_EquipHadEquiped");
    warriorSpiritEquip[pos] = { pos, uuid };
    return { warriorSpiritEquip };
  },

  WarriorSpirit_TakeOffWarriorSpirit(player, { pos }) {
    const { warriorSpiritEquip } = requireSpirits(player);
    if (!warriorSpiritEquip[pos]) refuse("WarriorSpirit_TakeOffError");
    delete warriorSpiritEquip[pos];
    return { warriorSpiritEquip };
  },

  WarriorSpirit_WarriorSpiritResolve(player, { uuids }) {
    requireSpirits(player);
    const given = spiritsByUuid(player, uuids);
    // The whole list is checked before anything is removed, since a slot must not refer to a
    // spirit that is gone.
    if (given.some((spirit) => isInlaid(player, spirit))) refuse("WarriorSpirit_EquipHadEquiped");
    // Each level row already includes the dust spent up to that level, so levels are refunded
    // along with the spirit's own value.
    const reward = mergeAmounts(given.flatMap((spirit) => levelRow(player, spirit).breakdownReward));
    for (const spirit of given) removeSpirit(player, spirit, "WarriorSpirit_Resolve");
    showReward(player, grant(player, reward, "WarriorSpirit_Resolve"));
    return { uuids };
  },

  WarriorSpirit_WarriorSpiritReset(player, { uuids }) {
    requireSpirits(player);
    const given = spiritsByUuid(player, uuids);
    if (given.some(({ level }) => level === 1)) refuse("ParamError");
    // The cost is per spirit: resetting three costs three times `resetCost`.
    pay(player, player.row("t_WarriorSpiritCost", 0).resetCost, "WarriorSpirit_Reset", given.length);
    for (const spirit of given) setLevel(player, spirit, 1);
    showReward(player, grant(player, dustReward(dustOf(given)), "WarriorSpirit_Reset"));
    return { uuids };
  },

  WarriorSpirit_WarriorSpiritWish(player, { times }) {
    requireSpirits(player);
    return { score: wish(player, times) };
  },

  WarriorSpirit_WarriorSpiritBlend(player, { type, uuids }) {
    requireSpirits(player);
    return { succ: blend(player, type, uuids) };
  },

  WarriorSpirit_WarriorSpiritTrial(player, { id, result }) {
    requireSpirits(player);
    // Returns the highest floor won, which stays the same after a defeat.
    return { id: endFight(player, id, result) };
  },

  WarriorSpirit_WarriorSpiritTrialReward(player) {
    requireSpirits(player);
    claimDailyReward(player);
    return { getReward: true };
  },

  newDay: beginDay,

  // Spirits have no random data, but must not be stacked.
  items: { WarriorSpirit: { roll: () => ({}) } },
  attributes: (player) => inlaidSpirits(player).flatMap((spirit) => levelRow(player, spirit).attr),
  measures: {
    WarriorSpiritCount: (player) => wishes(player).count,
    SpiritTrial: (player) => trial(player).id,
  },
  scoreLeaderboards: { WarriorSpirit: (player) => trial(player).id },

  // Shows item codes instead of uuids, keyed by slot position.
  profile: (player) => ({
    warriorSpiritEquip: Object.fromEntries(
      inlaidSpirits(player).map(({ pos, code, level }) => [pos, { pos, id: code, level }]),
    ),
  }),

  fastForward(player, { chapter }) {
    if (chapter < opensAt.spirits) return;
    prepareSpirits(player, chapter);
    wishes(player).count = Math.ceil(incomeBetween("wishItems", opensAt.spirits, chapter));
    const state = trial(player);
    // Yesterday's floor is set as well, because the daily reward depends on it and not on the
    // current floor.
    state.id = state.yesterdayId = stepAt(floorChapter, FLOORS, chapter);
  },
});
