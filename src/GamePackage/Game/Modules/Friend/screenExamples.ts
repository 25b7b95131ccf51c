/*
 * Sets up the situations in which the friend windows are shown as examples. Each key is a view's
 * name, with a suffix where the same view has several variants. `before` creates relationships
 * through ordinary requests, `args` chooses the page to open, and `after` acts on the window once
 * it is there.
 */
import { RelationshipType } from "#game";
import { type ClientDriver, DAY, MINUTE } from "../../../../../tests/driver/ClientDriver";

const { ApplyFriend } = RelationshipType;

/** After the default time, some have accepted and sent their first heart, and others have applied themselves. */
export async function makeFriends(client: ClientDriver, seconds = 7 * MINUTE) {
  // A reply without players leaves nothing to apply to, and the time is then skipped all the same.
  const { playerDatas = [] } = await client.request("Relationship_ReqRecommend", { reqLast: true });
  for (const { playerId, serverId } of playerDatas)
    await client.request("Relationship_AddOrDelete", {
      shipType: ApplyFriend,
      serverId,
      playerId,
      add: true,
    });
  await client.skip(seconds);
  await client.comeBack(1);
}

/** After a day, all bots that ever accept have done so. */
export const makeManyFriends = (client: ClientDriver) => makeFriends(client, DAY);

export default {
  "FriendMainView:empty": {},
  FriendMainView: { before: makeFriends },
  "FriendMainView:hearts": {
    before: makeFriends,
    after: (client) => client.tap("FriendMainView", "btn_refreshOrGet"),
    strip: { frames: 8, every: 0.12 },
  },
  "FriendMainView:proposals": { args: () => ({ page: "FriendRecommendView" }) },
  "FriendMainView:applications": { before: makeFriends, args: () => ({ page: "FriendApplyView" }) },
  "FriendMainView:blacklist": {
    // The blacklist needs a friend to move, so `makeFriends` must run before the list is
    // requested. `slice(0, 1)` takes one friend at most; without friends, nobody is blacklisted.
    async before(client) {
      await makeFriends(client);
      const { playerData = [] } = await client.request("Relationship_ReqList", {
        shipType: RelationshipType.Friend,
      });
      for (const { playerId } of playerData.slice(0, 1))
        await client.request("Relationship_AddOrDelete", {
          shipType: RelationshipType.BlackList,
          playerId,
          add: true,
        });
    },
    args: () => ({ page: "FriendBlacklistView" }),
  },
} satisfies Examples;
