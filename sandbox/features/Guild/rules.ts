/*
 * Handles players' guild requests: finding, founding and joining guilds, managing members and
 * settings, donating, and the guild hooks for login, new days, chat and leaderboards. A handler
 * usually runs its checks first, then takes payment, changes the shared guild record or the
 * player's own guild state, and finally sends the new data to those concerned. Each refusal ends
 * the request at that point, so the order of checks and changes matters. Guild data is kept per
 * realm under the guild's id, and an id of 0 on a player means no guild. Ready-made guilds are
 * brought up to date when someone looks at guilds, not by a timer here.
 */
import {
  clamp,
  GuildPosition,
  GuildPrivilegeType,
  grant,
  HOUR_MS,
  increaseCounter,
  isActivePlayer,
  isIntegerWithin,
  isOpen,
  levelOf,
  looksIdentical,
  MINUTE_MS,
  newId,
  type Player,
  pay,
  type Realm,
  refuse,
  requireOpen,
  requireValidName,
  rules,
  SECOND_MS,
  startingChapter,
} from "#rules";
import {
  DONATIONS_PER_DAY,
  MAX_GUILD_NAME_LENGTH,
  MAX_NOTICE_LENGTH,
} from "../../../src/GamePackage/Game/Modules/Guild/sharedWithServer";
import { removeUntypable } from "../../../src/GamePackage/Game/Utils/typedTextRules";
import { sendActivityData } from "../Activity/runningEvents";
import { removeRoom } from "../Chat/messages";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { recentGuildBotMessages, startGuildChat } from "./botGuildChat";
import { addBotContributions, DONATION_EXP, updateBotGuilds } from "./botGuilds";
import { guildRanking } from "./guildRanking";
import {
  briefOf,
  type Guild,
  GuildLogType,
  gainGuildExp,
  guildIdOf,
  guildOf,
  guildPlayerState,
  guildRecord,
  guilds,
  joinGuild,
  leaveGuild,
  listEntryOf,
  logGuildEvent,
  maxMembers,
  memberCount,
  membersOf,
  playerRecord,
  requireGuild,
  requirePermission,
  sendApplications,
  sendGuildData,
  sendPlayerGuildData,
} from "./guilds";
import {
  acceptApplicant,
  addMember,
  planBotDecision,
  scheduleBotApplicants,
  sendMembershipNotice,
} from "./joining";
import { trialStateOf } from "./memberTrialState";
import { askForHelp, giveHelp, memberRequests, sendHelpRequestsToMembers } from "./mutualHelp";
import { TRIAL_TICKETS } from "./trialBalance";
import { boxState } from "./trialBoxes";

const EMBLEMS = 5;
/** Guilds in one reply. Another request soon afterwards gets the next ones. */
const RECOMMENDED = 3;
/**
 * How long a player's place in the recommended list is remembered between two requests.
 */
const SOON = MINUTE_MS;
/** `sentAway`: also after dissolving the guild. */
const REJOIN_WAIT_MS = { left: 3 * HOUR_MS, sentAway: HOUR_MS };

/**
 * One object serves the shop offer and the event handlers below, so the counts cleared when the
 * event begins are the same ones sent to the player.
 */
const shop = new ActivityGiftOffers(
  "GuildShop",
  "Activity_BuyWeekGift",
  (player) => sendActivityData(player, "GuildShop"),
  (player) => guildIdOf(player) !== 0,
);

/**
 * Turns each run of whitespace into one space, so "  Red   Fox " becomes "Red Fox". Input that is
 * not a string counts as empty instead of throwing.
 */
const tidy = (text: unknown) => (typeof text === "string" ? text.replace(/\s+/g, " ").trim() : "");

/** `own`: the guild's current name. */
function checkName(realm: Realm, requestedName: string, own = "") {
  const errors = { empty: "Guild_GuildNameIsNone", tooLong: "Guild_GuildNameLengthLimit" } as const;
  const name = requireValidName(tidy(requestedName), MAX_GUILD_NAME_LENGTH, errors);
  const others = guilds.ids(realm).map((id) => guilds(realm, id).name);
  // Names need not be equal to clash; looking alike is enough. The guild's current name is
  // skipped, because otherwise a leader could not rename to a slight variation of it.
  if (others.some((other) => other !== own && looksIdentical(other, name))) refuse("Guild_NameExist");
  return name;
}

const checkIcon = (icon: number) => (isIntegerWithin(icon, 1, EMBLEMS) ? icon : refuse("ParamError"));

function checkJoinInfo(player: Player, joinInfo?: Records["GuildJoinCondition"]) {
  // A missing type becomes -1, which fails the range check below, so an absent or half-filled join
  // condition is refused instead of quietly opening the guild to everyone.
  const { type = -1, lvId = 0 } = joinInfo ?? {};
  if (!isIntegerWithin(type, 0, 1)) refuse("ParamError");
  return { type, lvId: player.row("t_FactionAdd", lvId).id };
}

function checkFree(player: Player) {
  requireOpen(player, "Guild", "Guild_GuildNotOpen");
  if (guildIdOf(player) !== 0) refuse("Guild_AlreadyInGuild");
  // The end of the wait is rounded up to whole seconds and compared with the client's clock. The
  // refusal then shows minutes, also rounded up: 61 seconds left are reported as 2 minutes.
  const wait = Math.ceil(guildPlayerState(player).freeAt / SECOND_MS) - player.secondsOnClient();
  if (wait > 0) refuse("Guild_JoinGuildInCd", Math.ceil(wait / 60));
}

function requireLeader(player: Player) {
  const guild = requireGuild(player);
  if (guild.leaderId !== player.id) refuse("Guild_NotLeader");
  return guild;
}

function memberBelow(player: Player, id: number) {
  const { members } = requireGuild(player);
  // The own-property check keeps an id sent by the client from matching something inherited from
  // the object prototype.
  const membership = (Object.hasOwn(members, id) && members[id]) || refuse("Guild_NotInGuild");
  // A smaller position number is a higher rank. The target must rank strictly below the player, so
  // equals cannot act on each other and nobody can act on themselves.
  if (id === player.id || members[player.id].position >= membership.position)
    refuse("Guild_PrivilegeLevelErr");
  return membership;
}

const playerOf = ({ realm }: Player, id: number) =>
  realm.players.find((one) => one.id === id) ?? refuse("ParamError");

function createGuild(player: Player, design: Pick<Guild, "name" | "icon" | "joinInfo">) {
  const { realm } = player;
  const id = newId(realm);
  Object.assign(guilds(realm, id), design, { seenAt: player.now() });
  logGuildEvent(realm, guilds(realm, id), GuildLogType.Founded, design.name, player.name);
  joinGuild(player, id, GuildPosition.Leader);
  return id;
}

/** Ready-made test players join such guilds, because these have other members. */
const isLedByBot = (realm: Realm, guild?: Guild) =>
  realm.players.some(({ id, isBot }) => isBot && id === guild?.leaderId);

/** For a new ready-made player, the one who has been away longest leaves. Returns the guild's id. */
function makeRoom(realm: Realm) {
  // Candidates are real players who are offline, started with everything unlocked and sit in a
  // guild led by a ready-made player. Sorting by last login in ascending order puts the longest
  // absent first; with no candidate, nobody is removed and the result is undefined.
  const [absent] = realm.players
    .filter((one) => !one.isBot && !one.login && startingChapter(one) >= FULLY_UNLOCKED_CHAPTER)
    .filter((one) => isLedByBot(realm, guildOf(one)))
    .sort((a, b) => a.record.lastLogin - b.record.lastLogin);
  if (!absent) return;
  // The id has to be read before leaving, since afterwards the player no longer points to the
  // guild. The wait of 0 lets the removed player join another guild at once.
  const guildId = guildIdOf(absent);
  leaveGuild(absent, 0);
  return guildId;
}

/**
 * Gives 1 when the leader and some real member are active, 0 when just one of these holds, and -1
 * when neither does. An active real leader satisfies both conditions alone.
 */
function livelinessOf(realm: Realm, id: number) {
  const members = membersOf(realm, id);
  const isLed = members.some((one) => one.id === guilds(realm, id).leaderId && isActivePlayer(one));
  return Number(members.some((one) => !one.isBot && isActivePlayer(one))) - Number(!isLed);
}

function updateGuilds(realm: Realm) {
  updateBotGuilds(realm);
  // The ids are read after the update above, so contributions are added for the list as that
  // update leaves it.
  for (const id of guilds.ids(realm)) addBotContributions(realm, guilds(realm, id));
}

export default rules({
  Login_PlayerDataEx: (player) => ({ guild: playerRecord(player) }),

  Login_PlayerDataFinished(player) {
    startGuildChat(player);
    if (guildOf(player)?.applicants.length) sendApplications(player.realm, guildIdOf(player), [player]);
  },

  fastForward(player, { chapter }) {
    // Ready-made players who have unlocked everything start in a guild.
    if (
      player.isBot ||
      !isOpen(player, "Guild") ||
      chapter < FULLY_UNLOCKED_CHAPTER ||
      guildIdOf(player) !== 0
    )
      return;
    updateBotGuilds(player.realm);
    const { realm } = player;
    const free = guilds.ids(realm).find((id) => {
      const guild = guilds(realm, id);
      const isOpenToAll = guild.joinInfo.type === 0 && memberCount(guild) < maxMembers(realm, guild);
      return isOpenToAll && isLedByBot(realm, guild);
    });
    // makeRoom removes somebody from a guild, so it may run only when no open guild has space. If
    // it finds nobody to remove either, the new player founds a guild.
    const guildId = free ?? makeRoom(realm);
    if (guildId) joinGuild(player, guildId);
    else createGuild(player, { name: `同道${player.id % 100_000}`, icon: 1, joinInfo: { type: 0, lvId: 1 } });
  },

  newDay(player) {
    // The donation count also selects the price of the next donation, so this reset brings back
    // the first price as well as the daily allowance.
    Object.assign(guildPlayerState(player), { donations: 0, asked: {}, given: {}, paid: 0 });
    if (player.hasSession && guildIdOf(player) !== 0) sendPlayerGuildData(player);
  },

  measures: { GuildLevel: (player) => guildOf(player)?.level ?? 0 },

  shortProfile(player) {
    const guild = guildOf(player);
    return guild ? { guildId: guildIdOf(player), guildName: guild.name } : {};
  },

  chatChannels: {
    Guild(player) {
      const id = guildIdOf(player);
      if (id === 0) return;
      const members = membersOf(player.realm, id);
      return { realm: player.realm, id, members, earlierBotMessages: () => recentGuildBotMessages(player) };
    },
  },

  customLeaderboards: {
    GuildCombat(player) {
      updateBotGuilds(player.realm);
      return guildRanking(player);
    },
  },

  offers: { GuildShop: shop.offer },
  events: {
    GuildShop: {
      begin: (player) => shop.clear(player),
      data: (player) => ({ guildShop: shop.counts(player) }),
    },
  },

  // Finding a guild

  Guild_GetRecommendGuild(player) {
    const { realm } = player;
    updateGuilds(realm);
    // Full guilds are dropped. The rest are ordered by liveliness, and by level where that is
    // equal, so a lively low-level guild comes before a high-level one whose members are away.
    const open = guilds
      .ids(realm)
      .map((id) => ({ info: briefOf(realm, id), liveliness: livelinessOf(realm, id) }))
      .filter(({ info }) => info.memberNum < realm.row("t_Faction", info.level).number)
      .sort((a, b) => b.liveliness - a.liveliness || b.info.level - a.info.level)
      .map(({ info }) => info);
    const state = guildPlayerState(player);
    // The next group follows if the last request was under a minute ago and guilds remain;
    // otherwise the list starts over. With 7 open guilds, quick requests return 3, 3 and 1, then
    // the first 3 again.
    const isNext = state.seenAt > player.now() - SOON && state.seen < open.length;
    const infos = open.slice(isNext ? state.seen : 0).slice(0, RECOMMENDED);
    Object.assign(state, { seen: (isNext ? state.seen : 0) + infos.length, seenAt: player.now() });
    return { infos };
  },

  Guild_QueryGuildById({ realm }, { id }) {
    if (!guilds.has(realm, id)) return {};
    addBotContributions(realm, guilds(realm, id));
    return { guildInfo: briefOf(realm, id, true) };
  },

  Guild_GetAllGuildMiniInfo({ realm }) {
    updateGuilds(realm);
    return { infos: guilds.ids(realm).map((id) => listEntryOf(realm, id)) };
  },

  Guild_QueryGuildInfo(player) {
    const guild = guildOf(player);
    if (!guild) return {};
    updateBotGuilds(player.realm);
    addBotContributions(player.realm, guild);
    return { guildInfo: guildRecord(player.realm, guildIdOf(player)) };
  },

  // Membership

  Guild_CreateGuild(player, { name, icon, joinInfo }) {
    const { realm } = player;
    checkFree(player);
    // Runs before the name check, so the new name is compared with the ready-made guilds in their
    // current state.
    updateBotGuilds(realm);
    const design = { name: checkName(realm, name), icon: checkIcon(icon) };
    const condition = checkJoinInfo(player, joinInfo);
    // Payment comes after the checks on name, icon and join condition, so a refused design costs
    // nothing, and before the guild exists, so a failed payment leaves no guild behind.
    pay(player, player.row("t_FactionConst", 0).cost, "Guild_CreateGuild");
    const id = createGuild(player, { ...design, joinInfo: condition });
    sendPlayerGuildData(player);
    sendGuildData(realm, id);
    startGuildChat(player);
    scheduleBotApplicants(player);
    return { guildInfo: guildRecord(realm, id) };
  },

  Guild_JoinGuildReq(player, { id }) {
    const { realm } = player;
    checkFree(player);
    if (!guilds.has(realm, id)) refuse("Guild_GuildNotExist");
    const guild = guilds(realm, id);
    if (memberCount(guild) >= maxMembers(realm, guild)) refuse("Guild_MaxNum");
    // The level requirement holds for both kinds of guild, those that admit at once (result 1) and
    // those that collect applications (result 2).
    if (levelOf(player) < player.row("t_FactionAdd", guild.joinInfo.lvId).level)
      refuse("Guild_ApplyGuildNotCondition");
    if (guild.joinInfo.type === 0) {
      addMember(player, id);
      return { result: 1 };
    }
    // Applying again does not add a second entry, though the list is still sent and a ready-made
    // leader's decision is planned again.
    if (!guild.applicants.includes(player.id)) guild.applicants.push(player.id);
    sendApplications(realm, id);
    planBotDecision(player, id);
    return { result: 2 };
  },

  Guild_ApplyOperate(player, { id, type }) {
    requirePermission(player, GuildPrivilegeType.ApplyOper);
    const guild = requireGuild(player);
    if (!guild.applicants.includes(id)) refuse("Guild_NotApplyGuild");
    const applicant = playerOf(player, id);
    if (!isIntegerWithin(type, 1, 2)) refuse("ParamError");
    // Type 1 accepts and 2 declines. The guild may have filled up since the application, so space
    // is checked again here, before the applicant is taken off the list; when it is full, the
    // application stays.
    if (type === 1 && memberCount(guild) >= maxMembers(player.realm, guild)) refuse("Guild_MaxNum");
    guild.applicants = guild.applicants.filter((one) => one !== id);
    if (type === 1) acceptApplicant(applicant, guildIdOf(player));
    else {
      sendApplications(player.realm, guildIdOf(player));
      sendPlayerGuildData(applicant);
    }
    return { result: true };
  },

  Guild_LeaveGuild(player) {
    const guild = requireGuild(player);
    // A leader has to hand over the guild or dissolve it, so a guild is not left without one.
    if (guild.leaderId === player.id) refuse("Guild_LeaderCanNoLeave");
    removeMember(player, REJOIN_WAIT_MS.left);
    return { result: true };
  },

  Guild_KickMember(player, { playerId }) {
    requirePermission(player, GuildPrivilegeType.KickMember);
    // Called for its refusals alone: the target must be a member ranking below the player.
    memberBelow(player, playerId);
    const member = playerOf(player, playerId);
    removeMember(member, REJOIN_WAIT_MS.sentAway);
    sendMembershipNotice(member, "sentAway");
    return { result: true };
  },

  Guild_DissolveGuild(player) {
    const guild = requireLeader(player);
    if (memberCount(guild) > 1) refuse("Guild_MemberOverOne");
    const { realm } = player;
    const id = guildIdOf(player);
    leaveGuild(player, REJOIN_WAIT_MS.sentAway);
    // These stores keep entries under the same guild id, so they are cleared together.
    for (const entries of [guilds, memberRequests, boxState]) entries.remove(realm, id);
    removeRoom(realm, "Guild", id);
    // The local variable still holds the removed guild's record, so its applicants can be told
    // that their application is gone.
    for (const one of [player.id, ...guild.applicants]) sendPlayerGuildData(playerOf(player, one));
    return { result: true };
  },

  // Managing the guild

  Guild_SetGuildInfo(player, { notice, icon, joinInfo }) {
    const guild = requireGuild(player);
    if (notice !== undefined) {
      requirePermission(player, GuildPrivilegeType.Notice);
      const text = typeof notice === "string" ? notice.trim() : "";
      if (removeUntypable(text) !== text) refuse("ParamError");
      // Spreading the text counts code points, so an emoji stored as two UTF-16 units counts as
      // one character.
      if ([...text].length > MAX_NOTICE_LENGTH) refuse("Guild_NoticeLengthLimit", MAX_NOTICE_LENGTH);
      guild.notice = text;
    }
    if (icon !== undefined) {
      requirePermission(player, GuildPrivilegeType.Icon);
      guild.icon = checkIcon(icon);
    }
    if (joinInfo !== undefined) {
      requirePermission(player, GuildPrivilegeType.JoinSet);
      guild.joinInfo = checkJoinInfo(player, joinInfo);
    }
    sendGuildData(player.realm, guildIdOf(player));
    return {};
  },

  Guild_GuildRename(player, { name }) {
    const guild = requireLeader(player);
    // Compared after tidying, so adding spaces around the current name is not a rename and is
    // refused before any payment.
    if (tidy(name) === guild.name) refuse("Guild_RenameSameName");
    const checked = checkName(player.realm, name, guild.name);
    pay(player, player.row("t_FactionConst", 0).nameCost, "Guild_Rename");
    guild.name = checked;
    // Each member's own data also contains the guild's name.
    for (const member of membersOf(player.realm, guildIdOf(player))) sendPlayerGuildData(member);
    sendGuildData(player.realm, guildIdOf(player));
    return {};
  },

  Guild_PositionOper(player, { memberId, position }) {
    requirePermission(player, GuildPrivilegeType.PositionMgr);
    const membership = memberBelow(player, memberId);
    const { members } = requireGuild(player);
    // A player can only give positions below their own: someone at position 2 can give 3 at the
    // highest. Leadership therefore changes hands through Guild_TransferLeader instead.
    if (!isIntegerWithin(position, members[player.id].position + 1, GuildPosition.Member))
      refuse("ParamError");
    // The member being changed is not counted, so giving them the position they already hold
    // passes even when it is full. With a limit of 2 and this member among the 2 holders, the
    // count is 1.
    const holders = Object.values(members).filter((one) => one !== membership && one.position === position);
    if (holders.length >= player.row("t_FactionPosition", position).numLimit)
      refuse("Guild_PositionNumLimit");
    membership.position = position;
    sendGuildData(player.realm, guildIdOf(player));
    return {};
  },

  Guild_TransferLeader(player, { playerId }) {
    const guild = requireLeader(player);
    const membership = memberBelow(player, playerId);
    // Positions and leaderId must change together, because requireLeader looks at leaderId while
    // memberBelow compares positions. The former leader drops to ordinary member.
    membership.position = GuildPosition.Leader;
    guild.members[player.id].position = GuildPosition.Member;
    guild.leaderId = playerId;
    const leader = playerOf(player, playerId);
    if (!leader.isBot) scheduleBotApplicants(leader, false);
    logGuildEvent(player.realm, guild, GuildLogType.NewLeader, player.name, leader.name);
    sendGuildData(player.realm, guildIdOf(player));
    sendMembershipNotice(leader, "leads");
    return { result: true };
  },

  // Donations and help

  Guild_SignUp(player) {
    const guild = requireGuild(player);
    const state = guildPlayerState(player);
    if (state.donations >= DONATIONS_PER_DAY) refuse("Guild_DonateError");
    // Prices are stored by donation number starting at 1, so a player with 0 donations today pays
    // row 1 and the next one costs row 2. The count rises only after payment, so a failed payment
    // does not use up a donation.
    pay(player, player.row("t_FactionDonate", state.donations + 1).costs, "Guild_Donate");
    state.donations++;
    guild.members[player.id].active += DONATION_EXP;
    gainGuildExp(player.realm, guild, DONATION_EXP);
    const rewards = grant(player, player.row("t_FactionConst", 0).donateReward, "Guild_SignUp");
    increaseCounter(player, "GuildSignUp");
    sendGuildData(player.realm, guildIdOf(player));
    return { rewards, donateCount: state.donations, level: guild.level, exp: guild.exp };
  },

  Guild_Help: (player, { helpList = {} }) => giveHelp(player, helpList),

  chatShares: { GuildHelpShare: (player, { shareParams = [] }) => askForHelp(player, shareParams) },

  Guild_GetGuildMemberRecord: (player) => ({ recordInfo: requireGuild(player).log }),

  commands: {
    Guild(player, { value1, value2 }) {
      if (value1 === 1) {
        // The amount is clamped, so asking for 250,000 adds 100,000 and a negative amount adds
        // nothing.
        gainGuildExp(player.realm, requireGuild(player), clamp(value2, 0, 100_000));
        sendGuildData(player.realm, guildIdOf(player));
      }
      if (value1 === 2) {
        guildPlayerState(player).freeAt = 0;
        sendPlayerGuildData(player);
      }
      if (value1 === 3) {
        trialStateOf(player).tickets = TRIAL_TICKETS.max;
        sendPlayerGuildData(player);
      }
    },
  },
});

/**
 * Read only inside functions. Code that runs while the module is still loading must not need it,
 * since a const cannot be read before its declaration has run.
 */
const FULLY_UNLOCKED_CHAPTER = 150;

function removeMember(member: Player, wait: number) {
  // Used both for leaving and for being sent away. The id is kept from before leaving, because the
  // log entry and the updates to the remaining members still need it.
  const id = guildIdOf(member);
  leaveGuild(member, wait);
  logGuildEvent(member.realm, guilds(member.realm, id), GuildLogType.Left, member.name);
  sendPlayerGuildData(member);
  sendGuildData(member.realm, id);
  sendHelpRequestsToMembers(member.realm, id);
}
