/*
 * Keeps the player's handbook, in which sets of skills or pets gain levels as their members do.
 * Each level of a set brings stars, and enough stars allow the next level of resonance; both kinds
 * of level give attributes. Only the levels are stored, while stars are counted anew from them
 * whenever needed.
 */
import { type Player, refuse, requireOpen, rules, storedState, WikiType } from "#rules";
import { opensAt } from "../../balance";
import { ownedPets } from "../Pet/ownedPets";
import { ownedSkills } from "../SkillEquip/ownedSkills";

const handbook = storedState("Wiki", () => ({
  levels: {} as Partial<Record<number, number>>,
  chordLevel: 0,
}));

/**
 * Joins the stored levels with their rows. Sets at level 0 are dropped, whether they have no entry
 * or `fastForward` stored a 0.
 */
const upgradedSets = (player: Player) =>
  player.rows("t_Wiki").flatMap((row) => {
    const level = handbook(player).levels[row.id];
    return level ? [{ ...row, level }] : [];
  });

/**
 * A set with 3 stars at level 4 counts 12.
 */
const starsOf = (player: Player) =>
  upgradedSets(player).reduce((sum, { starNum, level }) => sum + starNum * level, 0);

/**
 * Members at levels 7 and 4 allow level 4, unless the set's maximum is lower.
 */
function reachableLevel(player: Player, { type, itemId, maxLevel }: Tables["t_Wiki"]) {
  const roster = type === WikiType.Skill ? ownedSkills : ownedPets;
  return Math.min(maxLevel, ...itemId.map((id) => roster.levelOf(player, id)));
}

export default rules({
  Login_PlayerDataEx(player) {
    const wikiData = Object.fromEntries(upgradedSets(player).map(({ id, level }) => [id, { id, level }]));
    return { wiki: { wikiData, chordLevel: handbook(player).chordLevel } };
  },

  Wiki_LevelUp(player, { id }) {
    requireOpen(player, "Wiki", "Wiki_WikiNotOpen");
    const entry = player.tables.t_Wiki[id] ?? refuse("Wiki_ConfigData");
    const { levels } = handbook(player);
    // The set jumps straight to the reachable level, so one request may raise it from 1 to 4.
    const [from, level] = [levels[id] ?? 0, reachableLevel(player, entry)];
    // Must come before the next check, which would also hold at the maximum and hide the reason.
    if (from >= entry.maxLevel) refuse("Wiki_WikiMaxLevel");
    if (level <= from) refuse("Wiki_CanNotLevelUp");
    levels[id] = level;
    return { info: { id, level } };
  },

  Wiki_ChordLevelUp(player) {
    requireOpen(player, "Wiki", "Wiki_WikiNotOpen");
    const state = handbook(player);
    const next = player.tables.t_WikiAtt[state.chordLevel + 1] ?? refuse("Wiki_WikiChordMaxLevel");
    // Stars are a threshold and aren't spent.
    if (starsOf(player) < next.star) refuse("Wiki_ChordCanNotLevelUp");
    return { chordLevel: ++state.chordLevel };
  },

  // Level 1 is at index 0 of `attLevel2`. Resonance level 0 has no row and adds nothing.
  attributes: (player) => [
    ...upgradedSets(player).map(({ attLevel2, level }) => attLevel2[level - 1]),
    ...(player.tables.t_WikiAtt[handbook(player).chordLevel]?.att ?? []),
  ],

  fastForward(player, { chapter }) {
    if (chapter < opensAt.handbook) return;
    const state = handbook(player);
    state.levels = Object.fromEntries(
      player.rows("t_Wiki").map((entry) => [entry.id, reachableLevel(player, entry)]),
    );
    // Has to follow the new levels, from which the stars are counted. As the thresholds rise with
    // the level, the number of those reached is the level itself.
    const stars = starsOf(player);
    state.chordLevel = player.rows("t_WikiAtt").filter(({ star }) => star <= stars).length;
  },
});
