/*
 * Collects the revenue of parked mounts, buys materials, and then tries to park the mounts. The
 * list of mounts is read once at the start and serves both steps.
 */
import { ActivityType } from "#rules";
import type { HeadlessPlayer } from "./HeadlessPlayer";

/** Ids in the parking yards' shop. */
const MATERIALS = [100, 101, 102];

export function parkMounts(me: HeadlessPlayer) {
  const mounts = Object.values(me.tryRequest("Parking_MountInfo", {})?.mountInfo.mountData ?? {});
  for (const { id, parkingPlayerId } of mounts) {
    if (!parkingPlayerId) continue;
    const { parking = {} } = me.tryRequest("Parking_Info", { playerId: parkingPlayerId })?.parkingInfo ?? {};
    const slot = Object.values(parking).find(
      ({ playerId, mountId }) => playerId === me.player.id && mountId === id,
    );
    if (slot)
      me.tryRequest("Parking_ManualRevenue", {
        data: { parkingPlayerId, opplayerId: me.player.id, pos: slot.pos },
      });
  }
  for (const id of MATERIALS)
    me.tryRequest("Activity_BuyGift", { activityType: ActivityType.ParkingShop, id, num: 1 });

  const { spareParkingList = [] } = me.tryRequest("Parking_GetSpareParking", {}) ?? {};
  // The player's own yard comes first, then the spare ones.
  const hosts = [me.player.id, ...spareParkingList.map(({ miniPlayer }) => miniPlayer.playerId ?? 0)];
  // Each mount uses up one host, even if none of the four places accepts it. The last mount listed
  // gets the own yard.
  for (const { id: mountId } of mounts.toReversed()) {
    const opplayerId = hosts.shift();
    if (!opplayerId) return;
    // `some` stops at the first place that is accepted.
    [1, 2, 3, 4].some((pos) => me.tryRequest("Parking_StartParking", { data: { mountId, opplayerId, pos } }));
  }
}
