/*
 * Keeps each player's climb up the tower: squad, wins, resting heroes and daily reward. Requests
 * pass requireTower and their checks before they change the stored state, so a refused one leaves
 * it untouched. A win moves the player to the next floor; fallen heroes go from the squad to the
 * resting list. An alarm, or the test command, sends them through recover and joinSquad back to
 * free places.
 */
import {
  clamp,
  clearAlarm,
  isIntegerWithin,
  isOpen,
  MINUTE_MS,
  measure,
  type Player,
  refuse,
  requireOpen,
  rules,
  setAlarm,
  storedState,
} from "#rules";
import { oneTo, TOWER_FLOORS } from "../../balance";
import { checkWin } from "../Battle/cheatChecks";
import { offerSurprises } from "../Gift/surpriseGifts";
import { giveReward } from "../HeldRewards/rules";
import { offerFirstMount } from "../Mount/firstMount";
import { heroes } from "../PlayerRole/heroes";
import { ownsHero } from "../PlayerRole/rules";
import { floorsAt, SQUAD_HEROES } from "./towerBalance";

/** From the last defeat until all defeated heroes can fight again. */
const REST_MS = 3 * MINUTE_MS;
/** Above the day's limit (`t_PataLonely`). */
const HP_FACTOR_PER_FLOOR = 1.1;

/**
 * `level` is the next floor to win: 1 at the start, TOWER_FLOORS + 1 when all are won.
 * `battleRoles` is keyed by place, and each entry repeats its key as `pos`.
 */
const tower = storedState("Pata", () => ({
  level: 1,
  dayReward: false,
  deadRoles: [] as number[],
  battleRoles: {} as Record<number, Records["TowerPlace"]>,
}));

const sendTower = (player: Player) => player.push("Tower_PushInfo", { data: tower(player) });
/**
 * A place that needs floor 5 opens at level 6; one that needs 0 is open from level 1.
 */
const isPlaceOpen = (player: Player, pos: number) =>
  tower(player).level > player.row("t_PataPosLock", pos).layer;
const floorsWon = (player: Player) => tower(player).level - 1;

function requireTower(player: Player) {
  requireOpen(player, "Pata", "Tower_TowerNotOpen");
  // The stored object itself, which the callers change in place.
  return tower(player);
}

function win(player: Player) {
  const state = tower(player);
  // Read before the level rises, so the reward is that of the floor just won.
  const { fightId, firstReward } = player.row("t_Pata", state.level);
  const fight = player.row("t_fight", fightId);
  // Days without a row have no limit: the current floor stands in, which makes the exponent 0.
  const floorLimit = player.tables.t_PataLonely[measure(player, "ServerOpenDays")]?.layer ?? state.level;
  // Three floors above the limit give 1.1 ** 3, so 1.331 times the HP.
  const toughness = HP_FACTOR_PER_FLOOR ** Math.max(0, state.level - floorLimit);
  const heroes = Object.keys(state.battleRoles).length;
  // Before any change, because it refuses a win that the player is too weak for.
  checkWin(player, { ...fight, hp: fight.hp * toughness }, { heroes });
  state.level++;
  giveReward(player, firstReward, "Tower_PassReward", "Tower");
  offerSurprises(player);
  offerFirstMount(player);
}

/** Heroes who were already resting start again, because all recover together. */
function restHeroes(player: Player, fallen: number[]) {
  const state = tower(player);
  // Goes through the squad, not through `fallen`, so an id that was sent twice counts once.
  // Object.values is a copy, which allows deleting meanwhile.
  for (const { pos, id } of Object.values(state.battleRoles)) {
    if (!fallen.includes(id)) continue;
    delete state.battleRoles[pos];
    state.deadRoles.push(id);
    setAlarm(player, "Pata.rested", player.now() + REST_MS);
  }
}

/**
 * Gives each hero the lowest open, free place. Heroes already in the squad, or without a place
 * left, are skipped. The state is pushed even if nothing changed, and recover relies on that.
 */
function joinSquad(player: Player, ids: readonly number[]) {
  const { battleRoles } = tower(player);
  for (const id of ids) {
    const isInSquad = Object.values(battleRoles).some((taken) => taken.id === id);
    const pos = oneTo(SQUAD_HEROES).find((place) => isPlaceOpen(player, place) && !battleRoles[place]);
    if (pos && !isInSquad) battleRoles[pos] = { pos, id };
  }
  sendTower(player);
}

function recover(player: Player) {
  const state = tower(player);
  const rested = state.deadRoles;
  state.deadRoles = [];
  // Needed when the test command calls this before the alarm is due.
  clearAlarm(player, "Pata.rested");
  joinSquad(player, rested);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ tower: tower(player) }),

  Tower_SaveBattleRoles(player, { battleRoles = {} }) {
    const state = requireTower(player);
    const squad = Object.values(battleRoles);
    if (squad.length === 0) refuse("Tower_NoBattleRole");
    if (new Set(squad.map(({ id }) => id)).size < squad.length) refuse("Tower_DataError");
    for (const { pos, id } of squad) {
      // The range is checked first, so that only places 1 to 3 are looked up in the table.
      if (!isIntegerWithin(pos, 1, SQUAD_HEROES) || !isPlaceOpen(player, pos))
        refuse("Tower_BattlePosInvalid");
      if (!ownsHero(player, id)) refuse("Role_RoleNotGet");
      if (state.deadRoles.includes(id)) refuse("Tower_DeadNotBattle");
    }
    // Built anew from `pos` and `id`, so the request's own keys don't matter.
    state.battleRoles = Object.fromEntries(squad.map(({ pos, id }) => [pos, { pos, id }]));
    return {};
  },

  Tower_EndChallenge(player, { failed, deadRoles = [], level }) {
    const state = requireTower(player);
    // The player may have won this floor on another device meanwhile.
    if (level !== undefined && level !== state.level) refuse("Tower_DataError");
    const squad = Object.values(state.battleRoles).map(({ id }) => id);
    if (state.level > TOWER_FLOORS) refuse("Tower_LevelIsMax");
    if (squad.length === 0) refuse("Tower_NoBattleRole");
    if (deadRoles.some((id) => !squad.includes(id))) refuse("Tower_RoleNotInBattle");
    // Before the fallen leave, since the win check counts the heroes who fought.
    if (!failed) win(player);
    restHeroes(player, deadRoles);
    return { data: state };
  },

  Tower_GetDailyReward(player) {
    const state = requireTower(player);
    if (floorsWon(player) === 0) refuse("Tower_DataError");
    if (state.dayReward) refuse("Tower_DailyRewardHadGot");
    state.dayReward = true;
    // After the last floor, the level is one above the table's last row, whose reward then
    // continues.
    const { reward } = player.row("t_Pata", Math.min(state.level, TOWER_FLOORS));
    // Not marked as a reward from the tower: closing the pop-up of such a reward plays the victory animation.
    giveReward(player, reward, "Tower_DailyReward");
    return {};
  },

  opened: { Pata: (player) => joinSquad(player, [heroes[0].id]) },

  alarms: { "Pata.rested": recover },

  newDay(player) {
    tower(player).dayReward = false;
    sendTower(player);
  },

  measures: { Tower: floorsWon },
  scoreLeaderboards: { Tower: floorsWon },

  fastForward(player, { chapter }) {
    if (!isOpen(player, "Pata")) return;
    const state = tower(player);
    // Must precede the choice of heroes, because isPlaceOpen reads the level.
    state.level = floorsAt(chapter) + 1;
    const squad = heroes.filter(
      ({ joinsAt }, i) => i < SQUAD_HEROES && joinsAt <= chapter && isPlaceOpen(player, i + 1),
    );
    state.battleRoles = Object.fromEntries(squad.map(({ id }, i) => [i + 1, { pos: i + 1, id }]));
  },

  commands: {
    Tower(player, { value1 }) {
      // The upper bound stands for a tower that is won completely.
      tower(player).level = clamp(value1, 1, TOWER_FLOORS + 1);
      recover(player);
    },
  },
});
