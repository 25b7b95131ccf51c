import {
  bornAt,
  clamp,
  did,
  GuildPosition,
  GuildPrivilegeType,
  grant,
  HOUR,
  isOpen,
  isWithin,
  levelOf,
  looksLike,
  MINUTE,
  newId,
  type Player,
  pay,
  plays,
  type Realm,
  refuse,
  requireOpen,
  rules,
  typedName,
} from "#rules";
import { DONATIONS, NAME_LENGTH, NOTICE_LENGTH } from "../../../src/GamePackage/Game/Modules/Guild/agreed";
import { typedWords } from "../../../src/GamePackage/Game/Utils/chatWords";
import { tell as tellActivity } from "../Activity/running";
import { Shelf } from "../Gift/shelves";
import { awaitGuests, considerApplication, letIn, tellVerdict, welcome } from "./arrivals";
import { TICKETS } from "./bell";
import { listen, spokenBefore } from "./company";
import { DONATION_EXP, meetFellows, tend } from "./fellows";
import {
  briefOf,
  enter,
  exit,
  type Guild,
  gainGuildExp,
  guildOf,
  guilds,
  homeOf,
  membersOf,
  need,
  needGuild,
  own,
  playerRecord,
  recordOf,
  roomOf,
  sizeOf,
  tellApplications,
  tellGuild,
  tellPlayer,
  write,
} from "./guilds";
import { askForHelp, giveHelp } from "./help";
import { standingOfGuilds } from "./standing";
import { trialOf } from "./tickets";

const EMBLEMS = 5;
/** So many guilds are recommended at once; who soon asks again is shown the next. */
const RECOMMENDED = 3;
const SOON = MINUTE;
/** How long no other guild takes somebody: after leaving, and after being sent away or left alone. */
const WAIT = { left: 3 * HOUR, sentAway: HOUR };

const shop = new Shelf(
  "GuildShop",
  "Activity_BuyWeekGift",
  (player) => tellActivity(player, "GuildShop"),
  (player) => homeOf(player) !== 0,
);

const tidy = (text: unknown) => (typeof text === "string" ? text.replace(/\s+/g, " ").trim() : "");

/** `own` is the name that the guild has so far. */
function checkName(realm: Realm, asked: string, own = "") {
  const grounds = { empty: "Guild_GuildNameIsNone", tooLong: "Guild_GuildNameLengthLimit" } as const;
  const name = typedName(tidy(asked), NAME_LENGTH, grounds);
  const others = guilds.ids(realm).map((id) => guilds(realm, id).name);
  if (others.some((other) => other !== own && looksLike(other, name))) refuse("Guild_NameExist");
  return name;
}

const checkIcon = (icon: number) => (isWithin(icon, 1, EMBLEMS) ? icon : refuse("ParamError"));

function checkJoinInfo(player: Player, joinInfo?: Records["GuildJoinCondition"]) {
  const { type = -1, lvId = 0 } = joinInfo ?? {};
  if (!isWithin(type, 0, 1)) refuse("ParamError");
  return { type, lvId: player.row("t_FactionAdd", lvId).id };
}

/** Refuses who can't join any guild now. */
function checkFree(player: Player) {
  requireOpen(player, "Guild", "Guild_GuildNotOpen");
  if (homeOf(player) !== 0) refuse("Guild_AlreadyInGuild");
  const wait = own(player).freeAt - player.now();
  if (wait > 0) refuse("Guild_JoinGuildInCd", Math.ceil(wait / MINUTE));
}

function needLeader(player: Player) {
  const guild = needGuild(player);
  if (guild.leaderId !== player.id) refuse("Guild_NotLeader");
  return guild;
}

/** Another member over whom the player stands. */
function memberBelow(player: Player, id: number) {
  const { members } = needGuild(player);
  const seat = (Object.hasOwn(members, id) && members[id]) || refuse("Guild_NotInGuild");
  if (id === player.id || members[player.id].position >= seat.position) refuse("Guild_PrivilegeLevelErr");
  return seat;
}

const playerOf = ({ realm }: Player, id: number) =>
  realm.players.find((one) => one.id === id) ?? refuse("ParamError");

function found(player: Player, design: Pick<Guild, "name" | "icon" | "joinInfo">) {
  const { realm } = player;
  const id = newId(realm);
  Object.assign(guilds(realm, id), design, { seenAt: player.now() });
  write(realm, guilds(realm, id), 1, design.name, player.name);
  enter(player, id, GuildPosition.Leader);
  return id;
}

/** There a ready-made player has company. */
const isLedByFellow = (realm: Realm, guild?: Guild) =>
  realm.players.some(({ id, isFellow }) => isFellow && id === guild?.leaderId);

/** Where all are full, the ready-made member who has been away for longest makes room for the next. */
function makeRoom(realm: Realm) {
  const [absent] = realm.players
    .filter((one) => !one.isFellow && !one.stay && bornAt(one) >= EVERYTHING)
    .filter((one) => isLedByFellow(realm, guildOf(one)))
    .sort((a, b) => a.record.lastLogin - b.record.lastLogin);
  if (!absent) return;
  const home = homeOf(absent);
  exit(absent, 0);
  return home;
}

/** Guilds in which real players meet come first, and last those whose leader has given the game up. */
function livelinessOf(realm: Realm, id: number) {
  const members = membersOf(realm, id);
  const isLed = members.some((one) => one.id === guilds(realm, id).leaderId && plays(one));
  return Number(members.some((one) => !one.isFellow && plays(one))) - Number(!isLed);
}

/** All that a client may see of the guilds is up to date. */
function look(realm: Realm) {
  meetFellows(realm);
  for (const id of guilds.ids(realm)) tend(realm, guilds(realm, id));
}

export default rules({
  Login_PlayerDataEx: (player) => ({ guild: playerRecord(player) }),

  Login_PlayerDataFinished(player) {
    listen(player);
    if (guildOf(player)?.applicants.length) tellApplications(player.realm, homeOf(player), [player]);
  },

  prepare(player, { chapter }) {
    // Testers who have everything share a guild.
    if (player.isFellow || !isOpen(player, "Guild") || chapter < EVERYTHING || homeOf(player) !== 0) return;
    meetFellows(player.realm);
    const { realm } = player;
    const free = guilds.ids(realm).find((id) => {
      const guild = guilds(realm, id);
      const isOpenToAll = guild.joinInfo.type === 0 && sizeOf(guild) < roomOf(realm, guild);
      return isOpenToAll && isLedByFellow(realm, guild);
    });
    const home = free ?? makeRoom(realm);
    if (home) enter(player, Number(home));
    else found(player, { name: `同道${player.id % 100_000}`, icon: 1, joinInfo: { type: 0, lvId: 1 } });
  },

  newDay(player) {
    Object.assign(own(player), { donations: 0, asked: {}, given: {}, paid: 0 });
    if (player.mayHear && homeOf(player) !== 0) tellPlayer(player);
  },

  measures: { GuildLevel: (player) => guildOf(player)?.level ?? 0 },

  face(player) {
    const guild = guildOf(player);
    return guild ? { guildId: homeOf(player), guildName: guild.name } : {};
  },

  channels: {
    Guild(player) {
      const id = homeOf(player);
      if (id === 0) return;
      const members = membersOf(player.realm, id);
      return { place: player.realm, id, members, spokenBefore: () => spokenBefore(player) };
    },
  },

  rankings: {
    GuildCombat(player) {
      meetFellows(player.realm);
      return standingOfGuilds(player);
    },
  },

  offers: { GuildShop: shop.offer },
  events: {
    GuildShop: {
      begin: (player) => shop.clear(player),
      data: (player) => ({ guildShop: shop.counts(player) }),
    },
  },

  // Finding one

  Guild_GetRecommendGuild(player) {
    const { realm } = player;
    look(realm);
    const open = guilds
      .ids(realm)
      .map((id) => ({ info: briefOf(realm, Number(id)), liveliness: livelinessOf(realm, Number(id)) }))
      .filter(({ info }) => info.memberNum < realm.row("t_Faction", info.level).number)
      .sort((a, b) => b.liveliness - a.liveliness || b.info.level - a.info.level)
      .map(({ info }) => info);
    const state = own(player);
    const isNext = state.seenAt > player.now() - SOON && state.seen < open.length;
    const infos = open.slice(isNext ? state.seen : 0).slice(0, RECOMMENDED);
    Object.assign(state, { seen: (isNext ? state.seen : 0) + infos.length, seenAt: player.now() });
    return { infos };
  },

  Guild_QueryGuildById({ realm }, { id }) {
    if (!guilds.has(realm, id)) return {};
    tend(realm, guilds(realm, id));
    return { guildInfo: briefOf(realm, id, true) };
  },

  Guild_GetAllGuildMiniInfo({ realm }) {
    look(realm);
    return { infos: guilds.ids(realm).map((id) => briefOf(realm, Number(id))) };
  },

  Guild_QueryGuildInfo(player) {
    const guild = guildOf(player);
    if (!guild) return {};
    meetFellows(player.realm);
    tend(player.realm, guild);
    return { guildInfo: recordOf(player.realm, homeOf(player)) };
  },

  // Belonging to one

  Guild_CreateGuild(player, { name, icon, joinInfo }) {
    const { realm } = player;
    checkFree(player);
    meetFellows(realm);
    const design = { name: checkName(realm, name), icon: checkIcon(icon) };
    const condition = checkJoinInfo(player, joinInfo);
    pay(player, player.row("t_FactionConst", 0).cost, "Guild_CreateGuild");
    const id = found(player, { ...design, joinInfo: condition });
    tellPlayer(player);
    tellGuild(realm, id);
    listen(player);
    awaitGuests(player);
    return { guildInfo: recordOf(realm, id) };
  },

  Guild_JoinGuildReq(player, { id }) {
    const { realm } = player;
    checkFree(player);
    if (!guilds.has(realm, id)) refuse("Guild_GuildNotExist");
    const guild = guilds(realm, id);
    if (sizeOf(guild) >= roomOf(realm, guild)) refuse("Guild_MaxNum");
    if (levelOf(player) < player.row("t_FactionAdd", guild.joinInfo.lvId).level)
      refuse("Guild_ApplyGuildNotCondition");
    if (guild.joinInfo.type === 0) {
      welcome(player, id);
      return { result: 1 };
    }
    if (!guild.applicants.includes(player.id)) guild.applicants.push(player.id);
    tellApplications(realm, id);
    considerApplication(player, id);
    return { result: 2 };
  },

  Guild_ApplyOperate(player, { id, type }) {
    need(player, GuildPrivilegeType.ApplyOper);
    const guild = needGuild(player);
    if (!guild.applicants.includes(id)) refuse("Guild_NotApplyGuild");
    const applicant = playerOf(player, id);
    if (!isWithin(type, 1, 2)) refuse("ParamError");
    if (type === 1 && sizeOf(guild) >= roomOf(player.realm, guild)) refuse("Guild_MaxNum");
    guild.applicants = guild.applicants.filter((one) => one !== id);
    if (type === 1) letIn(applicant, homeOf(player));
    else tellApplications(player.realm, homeOf(player));
    return { result: true };
  },

  Guild_LeaveGuild(player) {
    const guild = needGuild(player);
    if (guild.leaderId === player.id) refuse("Guild_LeaderCanNoLeave");
    part(player, WAIT.left);
    return { result: true };
  },

  Guild_KickMember(player, { playerId }) {
    need(player, GuildPrivilegeType.KickMember);
    memberBelow(player, playerId);
    const member = playerOf(player, playerId);
    part(member, WAIT.sentAway);
    tellVerdict(member, "sentAway");
    return { result: true };
  },

  Guild_DissolveGuild(player) {
    if (sizeOf(needLeader(player)) > 1) refuse("Guild_MemberOverOne");
    exit(player, WAIT.sentAway);
    tellPlayer(player);
    return { result: true };
  },

  // Leading it

  Guild_SetGuildInfo(player, { notice, icon, joinInfo }) {
    const guild = needGuild(player);
    if (notice !== undefined) {
      need(player, GuildPrivilegeType.Notice);
      const words = typeof notice === "string" ? notice.trim() : "";
      if (typedWords(words) !== words) refuse("ParamError");
      if ([...words].length > NOTICE_LENGTH) refuse("Guild_NoticeLengthLimit", NOTICE_LENGTH);
      guild.notice = words;
    }
    if (icon !== undefined) {
      need(player, GuildPrivilegeType.Icon);
      guild.icon = checkIcon(icon);
    }
    if (joinInfo !== undefined) {
      need(player, GuildPrivilegeType.JoinSet);
      guild.joinInfo = checkJoinInfo(player, joinInfo);
    }
    tellGuild(player.realm, homeOf(player));
    return {};
  },

  Guild_GuildRename(player, { name }) {
    const guild = needLeader(player);
    if (tidy(name) === guild.name) refuse("Guild_RenameSameName");
    const checked = checkName(player.realm, name, guild.name);
    pay(player, player.row("t_FactionConst", 0).nameCost, "Guild_Rename");
    guild.name = checked;
    // Everybody's own record bears the name too.
    for (const member of membersOf(player.realm, homeOf(player))) tellPlayer(member);
    tellGuild(player.realm, homeOf(player));
    return {};
  },

  Guild_PositionOper(player, { memberId, position }) {
    need(player, GuildPrivilegeType.PositionMgr);
    const seat = memberBelow(player, memberId);
    const { members } = needGuild(player);
    if (!isWithin(position, members[player.id].position + 1, GuildPosition.Member)) refuse("ParamError");
    const holders = Object.values(members).filter((one) => one !== seat && one.position === position);
    if (holders.length >= player.row("t_FactionPosition", position).numLimit)
      refuse("Guild_PositionNumLimit");
    seat.position = position;
    tellGuild(player.realm, homeOf(player));
    return {};
  },

  Guild_TransferLeader(player, { playerId }) {
    const guild = needLeader(player);
    const heir = memberBelow(player, playerId);
    heir.position = GuildPosition.Leader;
    guild.members[player.id].position = GuildPosition.Member;
    guild.leaderId = playerId;
    const leader = playerOf(player, playerId);
    if (!leader.isFellow) awaitGuests(leader, false);
    write(player.realm, guild, 4, player.name, leader.name);
    tellGuild(player.realm, homeOf(player));
    tellVerdict(leader, "leads");
    return { result: true };
  },

  // Its day

  Guild_SignUp(player) {
    const guild = needGuild(player);
    const state = own(player);
    if (state.donations >= DONATIONS) refuse("Guild_DonateError");
    pay(player, player.row("t_FactionDonate", state.donations + 1).costs, "Guild_Donate");
    state.donations++;
    guild.members[player.id].active += DONATION_EXP;
    gainGuildExp(player.realm, guild, DONATION_EXP);
    const rewards = grant(player, player.row("t_FactionConst", 0).donateReward, "Guild_SignUp");
    did(player, "GuildSignUp");
    tellGuild(player.realm, homeOf(player));
    return { rewards, donateCount: state.donations, level: guild.level, exp: guild.exp };
  },

  Guild_Help: (player, { helpList = {} }) => giveHelp(player, helpList),

  shares: { GuildHelpShare: (player, { shareParams = [] }) => askForHelp(player, shareParams) },

  Guild_GetGuildMemberRecord: (player) => ({ recordInfo: needGuild(player).log }),

  commands: {
    Guild(player, { value1, value2 }) {
      if (value1 === 1) {
        gainGuildExp(player.realm, needGuild(player), clamp(value2, 0, 100_000));
        tellGuild(player.realm, homeOf(player));
      }
      if (value1 === 2) {
        own(player).freeAt = 0;
        tellPlayer(player);
      }
      if (value1 === 3) {
        trialOf(player).tickets = TICKETS.most;
        tellPlayer(player);
      }
    },
  },
});

/** Those who have won so many chapters when they are made. */
const EVERYTHING = 150;

function part(member: Player, wait: number) {
  const id = homeOf(member);
  exit(member, wait);
  write(member.realm, guilds(member.realm, id), 3, member.name);
  tellPlayer(member);
  tellGuild(member.realm, id);
}
