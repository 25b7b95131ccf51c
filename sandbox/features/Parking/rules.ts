/*
 * Answers the client's parking requests and keeps the state behind them consistent. A parked mount
 * is recorded twice: as a stay in the owner's yard, and as `at`, the yard owner's id and the
 * place, on the parker's mount. The two must agree. Parking, collecting and starting a robbery
 * first go through `currentState`, which updates the yards concerned, so that the checks after it
 * see the present. A robbery takes two requests: one begins the fight, the other reports it and,
 * if it was won, ends the stay.
 */
import {
  clamp,
  grant,
  isIntegerWithin,
  MINUTE_MS,
  nearestInPower,
  onlineJob,
  type Player,
  power,
  refuse,
  requireOpen,
  rules,
  shortProfileOf,
  showReward,
} from "#rules";
import { FEE, MAX_PARKED } from "../../../src/GamePackage/Game/Modules/Parking/sharedWithServer";
import { opensAt } from "../../balance";
import { sendActivityData } from "../Activity/runningEvents";
import { withoutExpiredReplays } from "../Battle/replays";
import { MAX_FRIENDS, playersOf } from "../Friend/friendLists";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { ownedMounts } from "../Mount/rules";
import { mountOf, nameOf } from "./clientRecords";
import { feeFor } from "./fees";
import { fireMoney, fireOf, levelOf, secondsParkedToday } from "./income";
import { beginPlunder, loseUnfinishedDuel, report } from "./mountRobbery";
import { endStay, lotOf, maxHpOf, openYard, slotOf, stayAt, storedStayAt, updateYard } from "./parkedMounts";
import { EARNING_HOURS, LOOT, SLOTS } from "./parkingBalance";
import { addParkingLog } from "./parkingLogs";
import { hasYard, newStayHealth, parkingState, yardOf } from "./parkingState";
import { prepareYard } from "./testYard";

const MAX_COLLECTED = 30;
const LISTED = 8;
/** After this time a yard's owner may send home a guest who pays. */
const MIN_PAID_HOURS = 4;
/** For an online player's parked mounts. */
const UPDATE_INTERVAL_MS = 10 * MINUTE_MS;
/**
 * Spread into a new object when a mount parks for the first time, so this shared one is never
 * changed.
 */
const UNTRAINED = { seconds: 0, day: 0, today: 0 };
/**
 * Seconds after which a mount comes home. One less than a day: the client asks for the result after exactly a day, and
 * its clock may be rounded differently.
 */
const WHOLE_DAY = EARNING_HOURS.hours * 3600 - 1;

const shop = new ActivityGiftOffers("ParkingShop", "Activity_BuyWeekGift", (player) =>
  sendActivityData(player, "ParkingShop"),
);

/**
 * A missing id, or 0, means the player's own yard. That one too is refused while it isn't open.
 */
function ownerOf(player: Player, id?: number) {
  const owner = id ? player.world.player(id) : player;
  if (!owner) return refuse("Parking_NotFoundParking");
  return hasYard(owner) ? owner : refuse("Parking_PlayerNotOpenParking");
}

/**
 * Each run goes through `currentState`, which plans the next one, so the job keeps itself going.
 */
const updateRegularly = onlineJob("Parking.look", (player) => void currentState(player));

function currentState(player: Player) {
  requireOpen(player, "Parking", "Parking_ParkingNotOpen");
  const state = parkingState(player);
  for (const { at } of Object.values(state.mounts)) {
    // `at` is undefined for a mount at home, and an owner who can't be found is skipped.
    const owner = at && player.world.player(at[0]);
    if (owner) updateYard(owner);
  }
  updateRegularly.plan(player, player.now() + UPDATE_INTERVAL_MS);
  return state;
}

const collectedOf = (player: Player) =>
  parkingState(player).collected.flatMap((id) => {
    // An id without a player is left out of the answer but stays in the stored list.
    const owner = player.world.player(id);
    return owner ? { miniPlayer: { ...shortProfileOf(owner), combat: `${power(owner)}` } } : [];
  });

const isFree = (owner: Player, pos: number) => !stayAt(owner, pos);

export default rules({
  Login_PlayerDataFinished: loseUnfinishedDuel,
  opened: { Parking: openYard },
  profile: (player) => ({ parkingOpen: hasYard(player) }),

  Parking_Info(player, { playerId }) {
    const owner = ownerOf(player, playerId);
    const parkingInfo = lotOf(owner);
    // Only the owner gets the logs along with the yard; visitors see the places alone.
    return {
      parkingInfo: owner === player ? { ...parkingInfo, records: parkingState(player).logs } : parkingInfo,
    };
  },

  Parking_MountInfo(player) {
    currentState(player);
    const mounts = ownedMounts(player).map((id) => mountOf(player, id));
    return { mountInfo: { mountData: Object.fromEntries(mounts.map((mount) => [mount.id, mount])) } };
  },

  // Every check comes before the first write, so a refused request leaves no half-recorded stay.
  Parking_StartParking(player, { data }) {
    const state = currentState(player);
    const {
      mountId,
      opplayerId,
      pos,
      isPay = false,
      isDefend = false,
      expense = 0,
    } = data ?? refuse("ParamError");
    const owner = ownerOf(player, opplayerId);
    if (!isIntegerWithin(pos, 1, SLOTS.length)) refuse("ParamError");
    if (!ownedMounts(player).includes(mountId)) refuse("Parking_NotGetMount");
    if (state.mounts[mountId]?.at) refuse("Parking_MountAlreadyParking");
    const out = Object.values(state.mounts).filter(({ at }) => at);
    if (out.length >= MAX_PARKED) refuse("Parking_ParkingMountCountFull");
    // One mount per yard, the player's own included; `MAX_PARKED` above counts them over all
    // yards.
    if (out.some(({ at }) => at?.[0] === owner.id)) refuse("Parking_ParkingRepetitionError");
    if (!isFree(owner, pos)) refuse("Parking_ParkingPosFull");
    const pays = owner !== player && isPay === true;
    // The client sends the fee it has shown. If that is no longer the fee for this player, the
    // request is refused, so nobody parks at a price they haven't seen.
    if (pays && expense !== feeFor(player, owner)) refuse("Parking_SetManageInfoError");

    const now = player.nowInSeconds();
    const guarded = pays && isDefend === true;
    // `level` and `before` are taken now and kept with the stay. A guarded stay gets its health
    // from the yard's owner instead of the parker, and only a paying guest can be guarded.
    yardOf(owner).stays[pos] = {
      playerId: player.id,
      mountId,
      level: levelOf(player, mountId),
      start: now,
      end: now + WHOLE_DAY,
      before: secondsParkedToday(player, mountId, now),
      isPay: pays,
      isDefend: guarded,
      expense: pays ? expense : 0,
      ...newStayHealth(maxHpOf(guarded ? owner : player)),
    };
    // The other half of the record: without `at` the mount would count as free and could be parked
    // again. The spread keeps the mount's earlier seconds.
    state.mounts[mountId] = { ...(state.mounts[mountId] ?? UNTRAINED), at: [owner.id, pos] };
    // The player learns of the place from the answer, the yard's owner only from this push.
    if (owner !== player && !owner.isBot)
      owner.push("Parking_RefreshParkingPosInfo", { parkingInfo: slotOf(owner, pos) });
    return { parking: slotOf(owner, pos) };
  },

  Parking_ManualRevenue(player, { data }) {
    currentState(player);
    const { parkingPlayerId, opplayerId, pos } = data ?? refuse("ParamError");
    const owner = ownerOf(player, parkingPlayerId);
    const stay = storedStayAt(owner, pos);
    // The place must still hold the mount of the player whom the client names; somebody else's may
    // have taken it since.
    if (!stay || stay.playerId !== opplayerId) return refuse("Parking_ParkingPosEmpty");
    const isOwn = stay.playerId === player.id;
    // Two people may end a stay: the mount's owner at any yard, and the yard's owner if the guest
    // pays.
    if (!isOwn && (owner !== player || !stay.isPay)) refuse("Parking_ParkingMasterManualRevenueError");
    const now = player.nowInSeconds();
    // With 4 hours, a guest who came at 10:00 can be sent home from 14:00 on. The mount's own
    // owner needn't wait.
    if (!isOwn && now < stay.start + MIN_PAID_HOURS * 3600)
      refuse("Parking_ParkingRemoveNotEnoughTime", MIN_PAID_HOURS);
    // Holds for both of them: a stay can't be ended while a fight for it may still be reported.
    if (now < stay.fightUntil) refuse("Parking_ParkingBattleOnStatus");
    const gained = endStay(owner, pos, now, isOwn ? "collected" : "kept");
    if (isOwn) showReward(player, gained, "Parking");
    return { parking: slotOf(owner, pos) };
  },

  Parking_SetManageInfo(player, { manage = [] }) {
    const state = currentState(player);
    const value = (key: number) => manage.find((entry) => entry.key === key)?.value;
    // Key 1 is the fee, key 2 the admission. A missing admission counts as 0, a missing fee stays
    // undefined.
    const [fee, admission] = [value(1), value(2) ?? 0];
    if (!isIntegerWithin(admission, 0, 3) || (fee !== undefined && !Number.isFinite(fee)))
      refuse("Parking_SetManageInfoError");
    // Store the stays of all present guests before the rules change: they keep the fee under which they came.
    updateYard(player);
    for (const pos of SLOTS) storedStayAt(player, pos);
    // The list is built anew, so a request without a fee also removes the one set before.
    state.manage = [{ key: 2, value: admission }];
    // A fee outside the limits is moved to the nearest one, not refused as a wrong admission is.
    if (fee !== undefined) state.manage.push({ key: 1, value: Math.round(clamp(fee, FEE.low, FEE.high)) });
    return { manage: state.manage };
  },

  // Finding yards

  Parking_GetCollect: (player) => ({ collectList: collectedOf(player) }),

  Parking_OpCollect(player, { type, playerId }) {
    const state = currentState(player);
    const isIn = state.collected.includes(playerId);
    const [ADD, REMOVE] = [1, 2];
    if (type === ADD) {
      if (isIn) refuse("Parking_CollectPlayerRepetition");
      if (ownerOf(player, playerId) === player) refuse("Parking_CollectPlayerIdNoParking");
      // With 30 yards collected, adding another drops the one collected first.
      state.collected = [...state.collected, playerId].slice(-MAX_COLLECTED);
    } else if (type === REMOVE) {
      // Removing doesn't look the owner up, so an entry can go even when its player is no longer
      // found.
      if (!isIn) refuse("Parking_PlayerNotInCollectList");
      state.collected = state.collected.filter((id) => id !== playerId);
    } else refuse("ParamError");
    return { collectList: collectedOf(player) };
  },

  /**
   * Yards of players of similar strength where the player can park another mount. The list changes with each request.
   */
  Parking_GetSpareParking(player) {
    const state = currentState(player);
    const hosts = Object.values(state.mounts).map(({ at }) => at?.[0]);
    // Goes 0, 4, 8 and then 0 again with successive requests.
    const shift = (state.looks++ % 3) * 4;
    const others = player.world.read(() => {
      const owners = player.realm.players.filter(
        (other) => other !== player && hasYard(other) && !hosts.includes(other.id),
      );
      return nearestInPower(player, owners.length, owners);
    });
    const spare: Player[] = [];
    for (const owner of others) {
      if (SLOTS.some((pos) => isFree(owner, pos))) spare.push(owner);
      // Enough for the list below; the remaining yards needn't be looked at.
      if (spare.length === shift + LISTED) break;
    }
    // Yards before the shift fill up the end. With a shift of 8 and only 10 yards found, the list
    // is the 9th and 10th, then the first six.
    const list = [...spare.slice(shift), ...spare.slice(0, shift)].slice(0, LISTED);
    return {
      spareParkingList: list.map((owner) => ({
        miniPlayer: { ...shortProfileOf(owner), combat: `${power(owner)}` },
      })),
    };
  },

  Parking_GetFriendParkingInfo(player, { playerIds = [] }) {
    currentState(player);
    // Repeated ids are dropped before the cut, so they don't use up places.
    const owners = playersOf(player, [...new Set(playerIds)].slice(0, MAX_FRIENDS));
    return { parkingInfos: owners.filter(hasYard).map(lotOf) };
  },

  // Robbing mounts

  Parking_QueryBattleRecord: (player) => ({
    records: withoutExpiredReplays(player, currentState(player).fights),
  }),

  Parking_StartChallenge(player, { data }) {
    currentState(player);
    // Called only for its refusals: the yard must exist and be open before a fight begins.
    ownerOf(player, data?.parkingPlayerId);
    return beginPlunder(player, data ?? refuse("ParamError"));
  },

  Parking_EndChallenge(player, { data }) {
    const { won, isLate } = report(player, data ?? refuse("ParamError"));
    if (!won) return { parking: slotOf(ownerOf(player, data.parkingPlayerId), data.pos), won: false, isLate };
    const { owner, stay } = won;
    const parker = player.world.player(stay.playerId);
    const now = player.nowInSeconds();
    // Worked out before the stay ends, as a percentage of what it has earned so far: of 1000 at a
    // `LOOT` of 20 it would be 200.
    const loot = [fireMoney((fireOf(owner, stay, now) * LOOT) / 100)];
    const rewards = grant(player, loot, "Parking_PlunderReward");
    endStay(owner, data.pos, now, "robbed", player);
    // The robber's own earlier attempts don't count as help. If anybody else is left, the log is
    // of type 3, which tells who struck first, otherwise of type 2.
    const { [player.id]: _own, ...others } = stay.others;
    addParkingLog(player, {
      type: Object.keys(others).length > 0 ? 3 : 2,
      sec: now,
      addReward: rewards,
      opPlayerId: owner.id,
      opPlayerName: nameOf(owner),
      mountPlayerName: parker && nameOf(parker),
      mountId: stay.mountId,
      multiPlunder: others,
    });
    return { parking: slotOf(owner, data.pos), won: true, rewards };
  },

  chatShares: {
    ParkingPlunder(player, { shareParams: [playerId, pos] = [] }) {
      currentState(player);
      if (!isIntegerWithin(pos, 1, SLOTS.length)) refuse("ParamError");
      // The id is the one found, so sharing one's own yard without an id still names it for the
      // readers.
      return { shareParams: [ownerOf(player, playerId).id, pos] };
    },
  },

  offers: { ParkingShop: shop.offer },
  events: {
    ParkingShop: {
      begin: (player) => shop.clear(player),
      data: (player) => ({ parkingShop: shop.counts(player) }),
    },
  },

  fastForward(player, { chapter }) {
    // Reaching the opening chapter isn't enough; the player must be past it.
    if (!player.isBot && chapter > opensAt.parking) prepareYard(player);
  },

  commands: {
    /** `value1`: minutes. */
    ParkingAddTime(player, { value1 }) {
      const seconds = 60 * clamp(value1, 0, 24 * 60);
      for (const { at } of Object.values(parkingState(player).mounts)) {
        const owner = at && player.world.player(at[0]);
        const stay = owner && at && yardOf(owner).stays[at[1]];
        // Moves the stay back instead of the clock. Both ends move alike, so its length remains:
        // 90 minutes take 5400 seconds from each.
        if (stay) Object.assign(stay, { start: stay.start - seconds, end: stay.end - seconds });
      }
    },
  },
});
