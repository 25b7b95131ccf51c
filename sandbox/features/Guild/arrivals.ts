/** How players come into a guild. */
import { chapterOf, DAY, dice, isThere, levelOf, MINUTE, onAgenda, type Player, SECOND } from "#rules";
import { receive } from "./company";
import { GROWN_UP } from "./fellows";
import {
  enter,
  guilds,
  homeOf,
  roomOf,
  sizeOf,
  tellApplications,
  tellGuild,
  tellPlayer,
  write,
} from "./guilds";

/** What a player hears when others have decided about them: rows of t_TipsContent. */
export const VERDICTS = { accepted: 6, sentAway: 7, leads: 8 };

const tellLater = onAgenda("Guild.verdict", (player, verdict: keyof typeof VERDICTS) =>
  tellVerdict(player, verdict),
);

/** Who is away reads it when they come. */
export function tellVerdict(player: Player, verdict: keyof typeof VERDICTS) {
  if (player.isListening) player.push("Player_TipsNotify", { code: VERDICTS[verdict] });
  else if (!player.isFellow) tellLater.plan(player, player.now() + MINUTE, verdict);
}

/** A guild of the computer's answers who has applied. */
const answer = onAgenda("Guild.answer", (player, guildId: number) => {
  const { realm } = player;
  if (!guilds.has(realm, guildId)) return;
  const guild = guilds(realm, guildId);
  if (!guild.applicants.includes(player.id) || homeOf(player) !== 0) return;
  if (sizeOf(guild) >= roomOf(realm, guild)) return;
  letIn(player, guildId);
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

/** The same for who has applied, and waits for the answer. */
export function letIn(player: Player, guildId: number) {
  welcome(player, guildId);
  tellVerdict(player, "accepted");
}

/** So many fellows come to a new guild one after the other, minutes apart; then one a day. */
const GUESTS = { soon: 3, minutes: [2, 3] } as const;

/** Somebody who has no guild hears of one that a player leads: they walk in, or knock if it asks its officers. */
const knock = onAgenda("Guild.knock", (player, count: number) => {
  const { realm } = player;
  const guildId = homeOf(player);
  if (guildId === 0 || guilds(realm, guildId).leaderId !== player.id) return;
  const guild = guilds(realm, guildId);
  const { level } = realm.row("t_FactionAdd", guild.joinInfo.lvId);
  const free = realm.players.filter(
    (one) =>
      one.isFellow &&
      homeOf(one) === 0 &&
      chapterOf(one) > GROWN_UP &&
      levelOf(one) >= level &&
      !guild.applicants.includes(one.id),
  );
  const guest = free.find((one) => isThere(one)) ?? free[0];
  if (guest && sizeOf(guild) < roomOf(realm, guild)) {
    if (guild.joinInfo.type === 0) {
      enter(guest, guildId);
      write(realm, guild, 2, guest.name);
      tellGuild(realm, guildId);
    } else {
      guild.applicants.push(guest.id);
      tellApplications(realm, guildId);
    }
  }
  planGuest(player, count + 1);
});

function planGuest(player: Player, count: number) {
  const gap = count < GUESTS.soon ? dice(player, "Guild").int(...GUESTS.minutes) * MINUTE : DAY;
  knock.plan(player, player.now() + gap, count);
}

/** A player leads a guild: one that is new, or that somebody has handed on. */
export function awaitGuests(player: Player, isNew = true) {
  knock.cancel(player);
  planGuest(player, isNew ? 0 : GUESTS.soon);
}
