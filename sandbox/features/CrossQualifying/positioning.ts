/** The matches against drawn opponents, whose wins say in which dan a newcomer begins. */
import { memory, nearestInPower, type Player, power, refuse, sessionMemory } from "#rules";
import { GRADES, gradeChapter, stepAt } from "../../balance";
import { ongoingDuels } from "../Battle/contestDuels";
import { duelOf, sideOf, timesAsStrong, winChance } from "../Battle/duels";
import { tellDuelResult } from "../Battle/unreadDuelResults";
import { POSITIONING_MATCHES, positions } from "./contest";

/** The strength of those who are offered, beside the player's. */
const OFFERED = [0.6, 0.75, 0.85, 0.95, 1.1];

const matches = memory("CrossQualifying.matches", () => ({ played: 0, won: 0 }));
const bouts = ongoingDuels("CrossQualifying.match");

/** Who is offered stays until a match is fought, however much the player grows meanwhile. */
const offered = sessionMemory("CrossQualifying.offered", () => ({ ids: [] as number[] }));

export const isPlaced = (player: Player) => matches(player).played >= POSITIONING_MATCHES;

export const danWon = (player: Player) =>
  positions.findLast(({ winCount }) => winCount <= matches(player).won)?.dan ?? 1;

function offeredTo(player: Player) {
  const state = offered(player);
  if (state.ids.length === 0) state.ids = drawnFor(player);
  return state.ids.map((id) => player.row("t_CQPositioningRobot", id));
}

/** Five different ones, the weakest first. */
function drawnFor(player: Player) {
  const free = [...player.rows("t_CQPositioningRobot")];
  const own = Number(power(player));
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
    : offeredTo(player).map(({ id, chapter }) => ({
        value: id,
        grade: stepAt(gradeChapter, GRADES, chapter),
      })),
});

/** The opponent looks and fights like the fellow who comes nearest, made as strong as the row says. */
export const startMatch = (player: Player, number: number) =>
  bouts.begin(player, () => {
    if (isPlaced(player)) refuse("CrossQualifying_ChallengeCountError");
    const robot = offeredTo(player).find(({ id }) => id === number) ?? refuse("CrossQualifying_ErrorData");
    const bots = player.world.league.players.filter(({ isBot }) => isBot);
    const [model] = nearestInPower(player, 1, bots);
    const side = timesAsStrong(sideOf(model), Number(robot.power) / Number(power(model)));
    const other = { ...side, name: `选手${-robot.id}号`, combat: robot.power };
    const battleInfo = duelOf(sideOf(player), other, true);
    return { battleInfo, otherId: robot.id, chance: winChance(power(player), Number(robot.power), true) };
  });

export function endMatch(player: Player, hasWon: boolean) {
  bouts.end(player, hasWon);
  count(player, hasWon);
}

/** Whoever runs away has lost. */
export function leaveMatch(player: Player) {
  if (!bouts.abandon(player)) return;
  count(player, false);
  tellDuelResult(player, { hasLeft: true });
}

function count(player: Player, hasWon: boolean) {
  const state = matches(player);
  state.played++;
  state.won += Number(hasWon);
  offered(player).ids = [];
}

/** For testers. */
export const finishPositioning = (player: Player) =>
  Object.assign(matches(player), { played: POSITIONING_MATCHES, won: POSITIONING_MATCHES });
