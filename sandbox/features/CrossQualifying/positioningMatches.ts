/** Fought against computer opponents. The number of wins decides in which rank tier a new player begins. */
import {
  AppearanceType,
  nearestInPower,
  type Player,
  power,
  refuse,
  sessionState,
  storedState,
} from "#rules";
import { GRADES, gradeChapter, stepAt } from "../../balance";
import { ongoingDuels } from "../Battle/contestDuels";
import { duelOf, type Side, sideOf, timesAsStrong, winChance } from "../Battle/duels";
import { sendDuelResult } from "../Battle/unreadDuelResults";
import { POSITIONING_MATCHES, positions } from "./contestBalance";
import { maskedAppearances } from "./maskedAppearances";

/** The opponents' strengths, relative to the player's own. */
const OFFERED = [0.6, 0.75, 0.85, 0.95, 1.1];

const matches = storedState("CrossQualifying.matches", () => ({ played: 0, won: 0 }));
const duels = ongoingDuels("CrossQualifying.match");

/** The same until the next match or login, even if the player gets stronger. */
const offered = sessionState("CrossQualifying.offered", () => ({ ids: [] as number[] }));

export const isPlaced = (player: Player) => matches(player).played >= POSITIONING_MATCHES;

/**
 * Relies on positions being sorted by rising winCount, since the last entry within reach counts.
 * Without a match the tier is 1.
 */
export const danWon = (player: Player) =>
  positions.findLast(({ winCount }) => winCount <= matches(player).won)?.dan ?? 1;

function opponentsFor(player: Player) {
  const state = offered(player);
  // An empty list means that new opponents are due; count empties it after each match.
  if (state.ids.length === 0) state.ids = chooseOpponents(player);
  return state.ids.map((id) => player.row("t_CQPositioningRobot", id));
}

function chooseOpponents(player: Player) {
  const free = [...player.rows("t_CQPositioningRobot")];
  const own = Number(power(player));
  // Each share takes the closest remaining row out of the copy, so nobody is drawn twice. For a
  // power of 1000 the targets are 600, 750, 850, 950 and 1100. Once the table runs out, nothing is
  // added and the list is shorter.
  return OFFERED.flatMap((share) => {
    const distances = free.map((robot) => Math.abs(Number(robot.power) - share * own));
    return free.splice(distances.indexOf(Math.min(...distances)), 1);
  })
    .sort((a, b) => Number(a.power) - Number(b.power))
    .map(({ id }) => id);
}

export const placingOf = (player: Player) => ({
  matchDan: danWon(player),
  matchWinCount: matches(player).won,
  positioningMatch: matches(player).played,
  matchList: isPlaced(player)
    ? []
    : opponentsFor(player).map(({ id, chapter }) => ({
        value: id,
        grade: stepAt(gradeChapter, GRADES, chapter),
      })),
});

/** In the fight: the same mask that the list of opponents shows at this place. */
function maskedAppearance(place: number, { useAppearance }: Side): Side["useAppearance"] {
  const { Career, Fashion, HairColor, Sex } = AppearanceType;
  // The remainder lets the masks start over if there are fewer of them than opponents.
  const { id: useId } = maskedAppearances[place % maskedAppearances.length];
  // The bot's Fashion and Sex entries are dropped, while its Career and HairColor are replaced by
  // the mask's.
  const { [Fashion]: _, [Sex]: __, ...others } = useAppearance ?? {};
  const worn = (type: AppearanceType) => ({ [type]: { type, useId, level: 1 } });
  return { ...others, ...worn(Career), ...worn(HairColor) };
}

/** An opponent's row has no attributes or skills, so a copy of a bot fights in its place. */
export const startMatch = (player: Player, number: number) =>
  duels.begin(player, () => {
    if (isPlaced(player)) refuse("CrossQualifying_ChallengeCountError");
    const robots = opponentsFor(player);
    // Only the opponents on offer can be fought; a number from an earlier list is refused unless
    // it was drawn again.
    const robot = robots.find(({ id }) => id === number) ?? refuse("CrossQualifying_ErrorData");
    const bots = player.world.league.players.filter(({ isBot }) => isBot);
    const [model] = nearestInPower(player, 1, bots);
    // Scales the bot to the row's power: for a row of 900 and a bot of 1200 the factor is 0.75.
    const side = timesAsStrong(sideOf(model), Number(robot.power) / Number(power(model)));
    // The place in the weakest-first list, the same order in which placingOf sends it.
    const useAppearance = maskedAppearance(robots.indexOf(robot), side);
    const other = { ...side, useAppearance, name: `选手${-robot.id}号`, combat: robot.power };
    const battleInfo = duelOf(sideOf(player), other, true);
    return { battleInfo, otherId: robot.id, chance: winChance(power(player), Number(robot.power), true) };
  });

export function endMatch(player: Player, hasWon: boolean) {
  // Comes before counting, so that nothing is counted if it throws.
  duels.end(player, hasWon);
  count(player, hasWon);
}

export function leaveMatch(player: Player) {
  // The login calls this each time, so without an unfinished match it must change nothing.
  if (!duels.abandon(player)) return;
  count(player, false);
  sendDuelResult(player, { hasLeft: true });
}

function count(player: Player, hasWon: boolean) {
  const state = matches(player);
  state.played++;
  state.won += Number(hasWon);
  // Makes the next look draw opponents for the player's power at that time.
  offered(player).ids = [];
}

/** For testers. */
export const finishPositioning = (player: Player) =>
  Object.assign(matches(player), { played: POSITIONING_MATCHES, won: POSITIONING_MATCHES });
