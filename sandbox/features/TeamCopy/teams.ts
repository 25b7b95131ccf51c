/**
 * Who stands together before the gate, also from different servers. A team goes by its leader, and lasts as long as that
 * one stays.
 */
import { keyedMemory, memory, type Player, shortProfileOf } from "#rules";
import { ongoingFights } from "../Battle/contestDuels";
import { playersOf } from "../Friend/friendLists";
import { petRoster } from "../Pet/roster";
import { GATE, SEATS } from "./gate";

interface Seat {
  id: number;
  petId: number;
  ready: boolean;
}

const teams = keyedMemory("TeamCopy.teams", () => ({ level: 1, seats: [] as (Seat | null)[] }));
export type Team = ReturnType<typeof teams>;

export const teamState = memory("TeamCopy", () => ({
  /** The leader of the player's team; 0 without one. */
  team: 0,
  /** Who fights beside the player; 0 for the first companion that they wear. */
  petId: 0,
}));

/** All three fight, each on their own device. */
export const fights = ongoingFights<{ level: number; mates: number[] }>("TeamCopy");

/** The player's team, if it is still there. */
export function teamOf(player: Player): Team | undefined {
  const { team: leaderId } = teamState(player);
  const { league } = player.world;
  if (!leaderId || !teams.has(league, leaderId)) return;
  const team = teams(league, leaderId);
  return team.seats.some((seat) => seat?.id === player.id) ? team : undefined;
}

export const isLeader = (player: Player) => teamState(player).team === player.id;

export const membersOf = (player: Player, team: Team) =>
  playersOf(
    player,
    team.seats.flatMap((seat) => seat?.id ?? []),
  );

export const freeSeat = (team: Team) => {
  const free = team.seats.findIndex((seat) => !seat);
  return free < 0 && team.seats.length < SEATS ? team.seats.length : free;
};

/** The companion that fights beside a player. */
function petOf(player: Player) {
  const { petId } = player.isBot ? { petId: 0 } : teamState(player);
  return petId || (Object.values(petRoster.lineUp(player))[0]?.id ?? 0);
}

export function teamRecord(player: Player, team: Team): Records["TeamRecord"] {
  const memberInfos: Record<number, Records["TeamMember"]> = {};
  for (const [seat, taken] of team.seats.entries()) {
    const member = membersOf(player, team).find(({ id }) => id === taken?.id);
    if (!taken || !member) continue;
    const { playerId, serverId, name, level, head, career, useAppearance } = shortProfileOf(member);
    memberInfos[seat] = {
      seat,
      miniPlayer: { playerId, serverId, name, level, head, career, useAppearance },
      pet: taken.petId ? { id: taken.petId } : undefined,
      ready: taken.ready,
    };
  }
  return { memberInfos, copyType: GATE, level: team.level };
}

/** All members who are there hear how their team stands. */
export function tellTeam(player: Player, team: Team, except?: Player) {
  for (const member of membersOf(player, team))
    if (member !== except) member.push("Team_SyncTeamInfo", { team: teamRecord(player, team) });
}

export function seat(player: Player, leaderId: number, place: number, ready: boolean) {
  const team = teams(player.world.league, leaderId);
  while (team.seats.length < place) team.seats.push(null);
  team.seats[place] = { id: player.id, petId: petOf(player), ready };
  if (!player.isBot) teamState(player).team = leaderId;
  return team;
}

/** Whoever leads takes the team along. Each who has none any more is told, but for who leaves it for another. */
export function leave(player: Player, { forAnother = false } = {}) {
  const team = teamOf(player);
  const leads = isLeader(player);
  teamState(player).team = 0;
  if (!team) return;
  const left = membersOf(player, team).filter((member) => leads || member === player);
  if (leads) teams.remove(player.world.league, player.id);
  else team.seats = team.seats.map((taken) => (taken?.id === player.id ? null : taken));
  for (const member of left.filter(({ isBot }) => !isBot)) {
    teamState(member).team = 0;
    if (!forAnother || member !== player) member.push("Team_Dismiss", {});
  }
  if (!leads) tellTeam(player, team);
}
