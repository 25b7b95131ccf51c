/*
 * Maps view names, with an optional variant after a colon, to the state in which each view is to
 * be shown. An entry can name a player, prepare the game in `before`, supply `args` as a value or
 * a function, bring up the view through its own `open`, and act on it in `after`; `strip` asks for
 * several frames at an interval. The helpers above the table ask the server for gardens and beds,
 * so that the arguments match what earlier requests have changed.
 */
import { DynamicConfigData, serverTime } from "#game";
import { PLANTS } from "../../../../../sandbox/features/Manor/gardenBalance";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { makeFriends, makeManyFriends } from "../Friend/screenExamples";

const player = "everything";

/**
 * Takes the first bed in the player's own garden that has a thief. The result has the shape of the
 * arguments of `PlantStealingView`. Without a thief `find` returns undefined, and reading
 * `playerInfo` from it throws.
 */
async function robbedBed(client: ClientDriver) {
  const { info } = await client.request("DrugManor_QueryDrugManor", {});
  const landInfo = info.land!.find(({ playerInfo }) => playerInfo)!;
  return { landInfo, playerInfo: landInfo.playerInfo! };
}
/**
 * Expects the beds in the order of their ids, which start at 1: id 2 reads `land[1]`.
 */
const bed = async (client: ClientDriver, id: number) => {
  const { info } = await client.request("DrugManor_QueryDrugManor", {});
  return info.land![id - 1];
};
const neighbour = async (client: ClientDriver) => {
  const { nearbyList = [] } = await client.request("DrugManor_QueryStealList", { type: 3 });
  // An empty list throws here, so the views that use this need at least one neighbour.
  const { playerId, name } = nearbyList[0];
  return { playerId, playerName: name };
};

/**
 * Asks for one garden after another, in the order of the list, and stops at the first with a bed
 * that can be robbed.
 */
async function ripeGarden(client: ClientDriver) {
  const { nearbyList = [] } = await client.request("DrugManor_QueryStealList", { type: 3 });
  for (const { playerId, name } of nearbyList) {
    const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
    // The bed must have a plant, its time must be over, and no thief may be there yet. A missing
    // `sec` counts as 0 and therefore as ripe.
    const ripe = info.land?.find(
      ({ plantId, sec = 0, playerInfo }) => plantId && sec < serverTime() && !playerInfo,
    );
    // The cast narrows the type alone. The value remains the real id, so bed 4 leads to the tap
    // path `land.landItem_4.ground`.
    if (ripe) return { garden: { playerId, playerName: name }, bed: ripe.id as 1 };
  }
  throw new Error("no neighbour has a ripe plant");
}

export default {
  ManorView: { player, after: (client) => client.wait(1), strip: { frames: 8, every: 0.2 } },
  "ManorView:new": { before: (client) => client.command("Chapters", 70) },
  "ManorView:robbing": {
    player,
    before: async (client) => {
      const { garden, bed } = await ripeGarden(client);
      await client.request("DrugManor_StealDrug", { playerId: garden.playerId, id: bed });
      await client.comeBack(1);
    },
  },
  ManorOtherView: { player, args: neighbour },
  "ManorOtherView:robbing": {
    player,
    args: async (client) => (await ripeGarden(client)).garden,
    after: async (client) => {
      // Nothing has been stolen since `args` made the same search, so this finds a bed in the
      // garden that is now open.
      const { bed } = await ripeGarden(client);
      await client.tap("ManorOtherView", `land.landItem_${bed}.ground`);
      await client.tap("PlantInfoView", "btn_steal");
      await client.wait(1);
    },
  },
  SeedChooseView: { player, args: () => ({ landId: 1 }) },
  "SeedChooseView:video": {
    player,
    before: async (client) => {
      for (const { seed } of PLANTS) await client.command("Bag", 5, seed);
    },
    args: () => ({ landId: 1 }),
    after: (client) => client.tap("SeedChooseView", "btn_video"),
  },
  PlantInfoView: { player, args: async (client) => ({ landInfo: await bed(client, 2) }) },
  "PlantInfoView:other": {
    player,
    // `playerId` switches the window to its visitor's side, and the owner's buildings are needed
    // there for the harvest bonus. The first planted bed is taken, ripe or not.
    args: async (client) => {
      const { playerId } = await neighbour(client);
      const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
      const landInfo = info.land!.find(({ plantId }) => plantId)!;
      return { landInfo, buldingInfo: info.building, playerId };
    },
  },
  ManorBuyView: { player, args: async (client) => ({ landInfo: await bed(client, 3) }) },
  "ManorBuyView:lacking": {
    player,
    before: (client) => client.command("Bag", 5, DynamicConfigData.t_ManorConst[0].lowManure),
    args: async (client) => ({ landInfo: await bed(client, 3) }),
  },
  BuildingInfoView: { player, args: () => ({ info: { id: 1, level: 9 } }) },
  "BuildingInfoView:rising": {
    player,
    before: (client) => client.give("BuildingPoint", 500),
    args: async (client) => {
      await client.request("DrugManor_BuildingLevelUp", { id: 3 });
      await client.comeBack(1);
      // Written out rather than read from a reply, so the id has to be that of the building whose
      // upgrade was just requested.
      return { info: { id: 3, level: 8 } };
    },
  },
  "BuildingInfoView:waiting": {
    player,
    before: async (client) => {
      await client.give("BuildingPoint", 500);
      // The upgrade is requested for building 3, while the window shows building 1.
      await client.request("DrugManor_BuildingLevelUp", { id: 3 });
      await client.comeBack(1);
    },
    args: { info: { id: 1, level: 9 } },
  },
  "UseItemView:building": {
    player,
    before: (client) => client.give("BuildingPoint", 500),
    // The window is reached through a button in `BuildingInfoView`, so that view has to be opened
    // and tapped first.
    async open(client) {
      await client.request("DrugManor_BuildingLevelUp", { id: 3 });
      await client.comeBack(1);
      await client.open("BuildingInfoView", { info: { id: 3, level: 8 } });
      await client.tap("BuildingInfoView", "btn_speed");
    },
  },
  StealListView: { player },
  "StealListView:new": { before: (client) => client.command("Chapters", 70) },
  ManorFriendView: { player, before: makeFriends },
  "ManorFriendView:many": { player, before: makeManyFriends },
  "ManorFriendView:empty": { player },
  PlantStealingView: { player, args: robbedBed, strip: { frames: 6, every: 0.1 } },
  ManorFightView: {
    player,
    // The server's reply to the challenge serves as the arguments. It needs both the thief's id
    // and the bed where he is.
    args: async (client) => {
      const { landInfo, playerInfo } = await robbedBed(client);
      return client.request("DrugManor_StartChallenge", { playerId: playerInfo.playerId, id: landInfo.id });
    },
    strip: { frames: 8, every: 1 },
  },
  ManorRecordView: { player },
  "ManorRecordView:empty": { before: (client) => client.command("Chapters", 70) },
} satisfies Examples;
