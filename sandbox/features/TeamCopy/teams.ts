/** Members may be from different servers. A team is stored by its leader's id, and exists until the leader leaves. */
import { type Player, shortProfileOf, stateById, storedState } from "#rules";
import { ongoingFights } from "../Battle/ongoingFights";
import { playersOf } from "../Friend/friendLists";
import { ownedPets } from "../Pet/ownedPets";
import { SEATS, TEAM_DUNGEON } from "./teamDungeonBalance";

interface Seat {
  id: number;
  petId: number;
  ready: boolean;
}

const teams = stateById("TeamCopy.teams", () => ({ level: 1, seats: [] as (Seat | null)[] }));
export type Team = ReturnType<typeof teams>;

export const teamState = storedState("TeamCopy", () => ({
  /** Id of the leader; 0 if the player has no team. */
  team: 0,
  /** Fights beside the player; 0 for the first pet of their line-up. */
  petId: 0,
}));

/** Each real player of a team has a fight of their own, since it runs on their device. */
export const fights = ongoingFights<{ level: number; mates: number[] }>("TeamCopy");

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

function petOf(player: Player) {
  const { petId } = player.isBot ? { petId: 0 } : teamState(player);
  return petId || (Object.values(ownedPets.lineUp(player))[0]?.id ?? 0);
}

export function teamRecord(player: Player, team: Team): Records["TeamRecord"] {
  const memberInfos: Record<number, Records["TeamMember"]> = {};
  for (const [seat, occupant] of team.seats.entries()) {
    const member = membersOf(player, team).find(({ id }) => id === occupant?.id);
    if (!occupant || !member) continue;
    const { playerId, serverId, name, level, head, career, useAppearance } = shortProfileOf(member);
    memberInfos[seat] = {
      seat,
      miniPlayer: { playerId, serverId, name, level, head, career, useAppearance },
      pet: occupant.petId ? { id: occupant.petId } : undefined,
      ready: occupant.ready,
    };
  }
  return { memberInfos, copyType: TEAM_DUNGEON, level: team.level };
}

export function sendTeam(player: Player, team: Team, except?: Player) {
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

/**
 * If the player leads the team, it is dissolved. Members who lose their team are notified, except the player if they
 * join or create another one (`forAnother`).
 */
export function leave(player: Player, { forAnother = false } = {}) {
  const team = teamOf(player);
  const leads = isLeader(player);
  teamState(player).team = 0;
  if (!team) return;
  const left = membersOf(player, team).filter((member) => leads || member === player);
  if (leads) teams.remove(player.world.league, player.id);
  else team.seats = team.seats.map((occupant) => (occupant?.id === player.id ? null : occupant));
  for (const member of left.filter(({ isBot }) => !isBot)) {
    teamState(member).team = 0;
    if (!forAnother || member !== player) member.push("Team_Dismiss", {});
  }
  if (!leads) sendTeam(player, team);
}
