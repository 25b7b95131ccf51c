/*
 * Describes how to open each parking window with fitting content: which player to use, what to do
 * before and after, and which arguments to pass. Most arguments come from the server's replies, so
 * the windows show slots that exist there. The helpers look for such a slot or host, and `plunder`
 * plays whole fights, which changes the state on the server.
 */
import { HOUR, ModelManager, serverTime } from "#game";
import { type ClientDriver, MINUTE } from "../../../../../tests/driver/ClientDriver";
import { makeFriends, makeManyFriends } from "../Friend/screenExamples";

const player = "everything";

/** In the player's yard: their own mount, or a guest's that can be robbed. */
async function parkedMount(client: ClientDriver, isOwn: boolean) {
  const { parkingInfo } = await client.request("Parking_Info", {});
  const own = parkingInfo.playerId;
  // Drops free places, which have no player.
  const slots = Object.values(parkingInfo.parking).filter(({ playerId }) => playerId);
  // A guest who has paid is passed over. If no slot fits, the first occupied one is used below, so
  // the wrong kind of mount may be shown.
  const data = slots.find(({ playerId, isPay }) => (isOwn ? playerId === own : playerId !== own && !isPay));
  return { belongMiniPlayer: parkingInfo.miniPlayer, data: data ?? slots[0] };
}
/** Fills the list of robberies. Every second fight is lost on purpose. */
async function plunder(client: ClientDriver) {
  const { parkingInfo } = await client.request("Parking_Info", {});
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  // `?? []` within `flatMap` drops players without an id: 7, undefined, 9 become [7, 9].
  const playerIds = spareParkingList.flatMap(({ miniPlayer }) => miniPlayer.playerId ?? []);
  const { parkingInfos = [] } = await client.request("Parking_GetFriendParkingInfo", { playerIds });
  // The player's own yard comes first. What remains are unpaid mounts of others, parked for more
  // than an hour; `playerId` changes its meaning here from the yard's owner to the mount's player.
  const targets = [parkingInfo, ...parkingInfos].flatMap(({ playerId: parkingPlayerId, parking }) =>
    Object.values(parking)
      .filter(({ playerId, isPay }) => playerId && playerId !== parkingInfo.playerId && !isPay)
      .filter(({ startTime = 0 }) => serverTime() - startTime > HOUR)
      .map(({ playerId: opplayerId = 0, pos }) => ({ parkingPlayerId, opplayerId, pos })),
  );
  // Two targets with a loss and a win each give up to four fights.
  for (const data of targets.slice(0, 2))
    for (const result of [false, true]) {
      const { toHp = 0 } = await client.request("Parking_StartChallenge", { data });
      await client.skip(MINUTE);
      // A win has to take all the health, as in the duel window. A loss takes half, rounded down:
      // 40 of 81.
      const reduceHp = result ? toHp : Math.floor(toHp / 2);
      await client.request("Parking_EndChallenge", { data: { ...data, result, battleRand: [], reduceHp } });
      // Puts more time between the two fights, so their entries in the list differ in age.
      if (!result) await client.skip(5 * MINUTE);
    }
}
/**
 * Needs at least one yard in the reply, since the first entry is read without a check.
 */
const host = async (client: ClientDriver) => {
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  return spareParkingList[0].miniPlayer.playerId ?? 0;
};

const players = [
  { name: "云游客", useAppearance: {} },
  { name: "锦衣客", useAppearance: {} },
];

/**
 * The part before the colon is the window's name; the part after it names a variant of the same
 * window.
 */
export default {
  ParkingMainView: { player, after: (client) => client.wait(1) },
  "ParkingMainView:new": {
    before: (client) => client.command("Chapters", 103),
    after: (client) => client.wait(1),
  },
  "ParkingMainView:other": {
    player,
    args: async (client) => ({ playerId: await host(client) }),
    after: (client) => client.wait(1),
  },
  ParkingPosPreView: { player, args: (client) => parkedMount(client, false) },
  ParkingIncomeView: { player, args: (client) => parkedMount(client, true) },
  ParkingMyManageView: { player, args: async (client) => ({ hostId: await host(client), pos: 1 }) },
  ParkingHandInView: {
    player,
    // The fee window reads the host from the model's map, so the yard is visited first and gets
    // half a second to load. The empty `cb` means that confirming parks nothing.
    args: async (client) => {
      const hostId = await host(client);
      ModelManager.ParkingModel.gotoParking(hostId);
      await client.wait(0.5);
      return { hostId, cb() {} };
    },
  },
  ParkingManageView: { player },
  ParkingResultView: { args: { players, win: true, rewards: [{ type: 2, code: 20, amount: 2560 }] } },
  "ParkingResultView:late": { args: { players, win: false, isLate: true } },
  ParkingMsgView: {
    player,
    before: async (client) => {
      await client.open("ParkingMainView");
      await client.wait(1);
    },
  },
  "ParkingMsgView:fights": {
    player,
    before: plunder,
    // The window opens on the yard's page, so the fights need a tap on the second tab.
    after: (client) => client.tap("ParkingMsgView", "tab_2"),
  },
  "ParkingMsgView:empty": { before: (client) => client.command("Chapters", 103) },
  ParkingFriendView: { player, before: makeFriends },
  "ParkingFriendView:many": { player, before: makeManyFriends },
  "ParkingFriendView:alone": { before: (client) => client.command("Chapters", 103) },
  "ParkingFriendView:nobody": {
    before: (client) => client.command("Chapters", 103),
    after: (client) => client.tap("ParkingFriendView", "tab_1"),
  },
  "ParkingFriendView:others": {
    player,
    async before(client) {
      const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
      for (const { miniPlayer } of spareParkingList.slice(0, 2))
        await client.request("Parking_OpCollect", { type: 1, playerId: miniPlayer.playerId ?? 0 });
    },
  },
  ParkingShopView: { player },
  ParkingFightView: {
    player,
    // The reply to a started challenge serves directly as the window's arguments, so a duel really
    // begins on the server.
    args: async (client) => {
      const { belongMiniPlayer, data } = await parkedMount(client, false);
      const { playerId: parkingPlayerId = 0 } = belongMiniPlayer ?? {};
      const challenge = { parkingPlayerId, opplayerId: data.playerId ?? 0, pos: data.pos };
      return client.request("Parking_StartChallenge", { data: challenge });
    },
  },
} satisfies Examples;
