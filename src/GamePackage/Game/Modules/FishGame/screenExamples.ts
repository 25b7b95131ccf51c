/*
 * Lists example states of the fishing screens, keyed by the view's name and, after a colon, a
 * variant. An entry can name a prepared player, steps to take before or after the view opens, and
 * the view's arguments. The states of the main screen are reached by really fishing, with the
 * helpers from `./testing`, while the windows for a single fish mostly get an invented record from
 * `fishWith`.
 */
import { ChatShareType, ChatTypeI, ModelManager } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { FishingPhase, FishingShouGanState } from "./IFishGame";
import { fishUntil, inPhase, strikeFish, tapRod, untilBite } from "./testing";

/**
 * Needs the fishing screen open, because the casts tap its button. It stops as soon as the wanted
 * kind is on the hook, in phase SHOU_GAN, so the caller still sees the gauge or the reeling in.
 * Fish of other kinds are landed and their windows closed on the way.
 */
async function catchA(client: ClientDriver, kind: FishingShouGanState) {
  // An ordinary bait, and the golden one, which the game may select while the fishing contest runs.
  for (const bait of [900_002, 900_003]) await client.give(bait, 30);
  await fishUntil(client, async () => (await strikeFish(client)) === kind);
}

/**
 * The value grows with the stars: 2 stars give 60, 8 give 120 and 15 give 190. So 15 against an
 * old record of 8 is a new best, and 2 against 8 is a worse catch.
 */
const fishWith = (star: number) => ({ fishId: 900_105, star, weight: 43_000, attVal: 40 + 10 * star });

/**
 * Prepares a player who has only just got access to fishing and has made a few catches. The casts
 * are sent as requests without the screen, so the player logs in again at the end to start from
 * the server's state.
 */
async function begin(client: ClientDriver) {
  await client.command("Chapters", opensAt.fishing + 2);
  await client.comeBack();
  for (let casts = 0; casts < 6; casts++) {
    const cast = await client.request("FishGame_StartFish", { id: 1, code: 900_001 });
    // A cast with another result has no fish to ask for. A strong fish needs the second request as
    // well, which reports the gauge as won without playing it.
    if (cast.result !== 1) continue;
    const { isQte } = await client.request("FishGame_QueryFishInfo", { result: 1 });
    if (isQte) await client.request("FishGame_GetHighFish", { result: 1 });
  }
  await client.comeBack();
}

export default {
  "FishGameView:first": { before: begin },
  "FishPlaceView:first": { before: begin },
  "FishLevelView:first": { before: begin },
  "FishWikiView:first": { before: begin },
  "FishWikiView:contest": { before: begin, after: (client) => client.tap("FishWikiView", "win.tabList.3") },
  "FishInfoView:unknown": { before: begin, args: () => ({ fishId: 900_108, isShow: true, placeId: 1 }) },
  FishGameView: { player: "everything" },
  "FishGameView:waiting": {
    player: "everything",
    after: async (client) => {
      await tapRod(client);
      await inPhase(client, FishingPhase.DIAO_YV);
    },
  },
  "FishGameView:bite": {
    player: "everything",
    after: async (client) => {
      await untilBite(client);
      await client.wait(0.6);
    },
  },
  "FishGameView:gauge": {
    player: "everything",
    after: async (client) => {
      await catchA(client, FishingShouGanState.QTE);
      await client.wait(1.6);
    },
  },
  /** The tension gauge continues after the player has logged in again. */
  "FishGameView:fightsOn": {
    player: "everything",
    // The strong fish is left on the hook when the player logs in again, so the view finds an
    // unfinished gauge when it opens.
    before: async (client) => {
      await client.open("FishGameView");
      await catchA(client, FishingShouGanState.QTE);
      await client.comeBack();
    },
  },
  "FishGameView:leap": {
    player: "everything",
    after: (client) => catchA(client, FishingShouGanState.LITTILE_FISH),
    strip: { frames: 8, every: 0.25 },
  },
  "FishGameView:landed": {
    player: "everything",
    after: async (client) => {
      await catchA(client, FishingShouGanState.LITTILE_FISH);
      await inPhase(client, FishingPhase.END);
      await client.wait(0.5);
    },
  },
  "FishGameView:deep": { player: "everything", before: () => void ModelManager.FishModel.changePlaceId(2) },
  "FishGameView:island": { player: "everything", before: () => void ModelManager.FishModel.changePlaceId(3) },
  "ChatView:fish": {
    player: "everything",
    before: async (client) => {
      // Needs a player with at least one recorded fish. The record is sent as JSON in the first
      // `exInfo` entry, which is where `readFish` looks for it.
      const [fish] = Object.values(ModelManager.FishWikiModel.fishInfo);
      const share = { content: "给诸位看看", shareType: ChatShareType.ObtainFish };
      const exInfo = [{ data: JSON.stringify(fish) }];
      await client.request("Chat_SendMessage", {
        playerId: 0,
        serverId: 0,
        chatType: ChatTypeI.World,
        ...share,
        exInfo,
      });
      await client.wait(1);
    },
  },
  FishPlaceView: { player: "everything" },
  FishLevelView: { player: "everything" },
  FishWikiView: { player: "everything" },
  FishInfoView: { player: "everything", args: () => ({ newInfo: fishWith(3) }) },
  "FishInfoView:best": {
    player: "everything",
    args: () => ({
      newInfo: fishWith(15),
      oldInfo: fishWith(8),
      exReward: [{ type: 2, code: 23, amount: 12 }],
    }),
  },
  "FishInfoView:sold": { player: "everything", args: () => ({ newInfo: fishWith(2), oldInfo: fishWith(8) }) },
  "FishInfoView:automatic": {
    player: "everything",
    before: () => void Object.assign(ModelManager.FishAutoModel, { auto: true }),
    args: () => ({
      newInfo: fishWith(2),
      oldInfo: fishWith(8),
      exReward: [{ type: 3, code: 900_002, amount: 1 }],
    }),
  },
  "FishInfoView:friend": {
    player: "everything",
    args: () => ({ newInfo: fishWith(11), isShow: true, fromName: "饮茶道长" }),
  },
  "FishInfoView:shown": {
    player: "everything",
    args: () => ({ newInfo: fishWith(8), isShow: true, placeId: 1 }),
  },
} satisfies Examples;
