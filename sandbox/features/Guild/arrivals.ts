/** How players come into a guild. */
import { dice, onAgenda, type Player, SECOND } from "#rules";
import { receive } from "./company";
import { enter, guilds, homeOf, roomOf, sizeOf, tellGuild, tellPlayer, write } from "./guilds";

/** A guild of the computer's answers who has applied. */
const answer = onAgenda("Guild.answer", (player, guildId: number) => {
  const { realm } = player;
  if (!guilds.has(realm, guildId)) return;
  const guild = guilds(realm, guildId);
  if (!guild.applicants.includes(player.id) || homeOf(player) !== 0) return;
  if (sizeOf(guild) >= roomOf(realm, guild)) return;
  welcome(player, guildId);
});

const WAIT = [15, 45] as const;

export function considerApplication(player: Player, guildId: number) {
  const leader = player.realm.players.find(({ id }) => id === guilds(player.realm, guildId).leaderId);
  if (!leader?.isFellow) return;
  answer.plan(player, player.now() + dice(player, "Guild").int(...WAIT) * SECOND, guildId);
}

/** Lets a player in; everybody hears it. */
export function welcome(player: Player, guildId: number) {
  enter(player, guildId);
  write(player.realm, guilds(player.realm, guildId), 2, player.name);
  tellPlayer(player);
  tellGuild(player.realm, guildId);
  receive(player);
}
