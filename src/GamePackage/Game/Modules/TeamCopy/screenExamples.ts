/*
 * Describes how to bring each of the team's windows into a state worth a screenshot. The helpers
 * open a room, fill it with bots and stage a losing fight, and the entries combine them as steps
 * before, during or after opening a window. Order matters: the room has to exist before bots are
 * requested, and the team has to be full before a fight starts.
 */
import { Dispatcher } from "#core";
import { CopyType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { makeFriends } from "../Friend/screenExamples";
import { weaken } from "./testing";

const openRoom = async (client: ClientDriver) => {
  ModelManager.TeamCopyModel.openRoom(ModelManager.CopyModel.getNextLevel(CopyType.TeamTD));
  await client.screen("TeamReadyView");
};

const fillTeam = async (client: ClientDriver) => {
  // Asks for bots directly instead of waiting for the search in the ready window to time out; the
  // pause gives the answer time to arrive.
  await client.request("Team_AddRobot", {});
  await client.wait(1);
};

/**
 * The first fight only serves to obtain genuine start data. That data is then changed by weaken
 * and delivered again as a start message, which opens the second fight. The helper returns once
 * the defence has dropped below its value at the start of that fight, so the picture shows a
 * breakthrough.
 */
const startLosingFight = async (client: ClientDriver) => {
  await openRoom(client);
  await fillTeam(client);
  await client.request("Team_StartFight", {});
  const { _args: start } = await client.screen("TeamCopyFightView");
  await client.close("TeamCopyFightView");
  // Closing the fight has also removed the player from the old team.
  await client.wait(1);
  await fillTeam(client);
  weaken(start, [1, 2]);
  const { TeamCopyModel } = ModelManager;
  TeamCopyModel.Team_NotifyStartFight("", start);
  await client.screen("TeamCopyFightView");
  const { defense } = TeamCopyModel;
  await client.until(() => TeamCopyModel.defense < defense, "somebody to break through", 60);
};

const player = "everything";

export default {
  TeamReadyView: { player, open: openRoom, after: fillTeam },
  "TeamReadyView:alone": { player, open: openRoom },
  TeamPetChangeView: {
    player,
    before: openRoom,
    // Falls back to 0 if the first seat or its pet is empty.
    args: () => ({ selectId: ModelManager.TeamCopyModel.members[0]?.pet?.id ?? 0 }),
  },
  InviteFriendView: {
    player,
    async before(client) {
      await makeFriends(client);
      await openRoom(client);
    },
  },
  "InviteFriendView:alone": { player, before: openRoom },
  TeamCopyFightView: {
    player,
    async before(client) {
      await openRoom(client);
      await fillTeam(client);
    },
    open: (client) => client.tap("TeamReadyView", "actions.btn_battle"),
    after: (client) => client.wait(40),
  },
  "TeamCopyFightView:cracked": {
    player,
    async before(client) {
      await openRoom(client);
      await fillTeam(client);
    },
    open: (client) => client.tap("TeamReadyView", "actions.btn_battle"),
    async after(client) {
      await client.wait(4);
      // Three boss hits in a row crack the beam without waiting for monsters to get through.
      for (const isBoss of [true, true, true])
        Dispatcher.dispatchEvent("TeamCopy_Monster_CutDefense", isBoss);
      await client.wait(1);
    },
  },
  "TeamReadyView:matching": {
    player,
    open: openRoom,
    async after(client) {
      await client.tap("TeamReadyView", "btn_random");
      // The count is 1 on the tap and about 12 after this wait, still below the limit of 15 at
      // which the search stops.
      await client.wait(11);
    },
  },
  "TeamReadyView:member": {
    player,
    open: openRoom,
    async after(client) {
      await fillTeam(client);
      const { members, copyType, level } = ModelManager.TeamCopyModel;
      // Moves the player to seat 1, not ready, and puts a bot in seat 0, so the window shows an
      // ordinary member's view.
      const [own, leader, other] = members.flatMap((member) => member ?? []);
      const memberInfos = { 0: leader, 1: { ...own, ready: false }, 2: other };
      ModelManager.TeamCopyModel.setCopyData({ memberInfos, copyType, level });
    },
  },
  "TeamCopyFightView:losing": { player, open: startLosingFight, strip: { frames: 6, every: 0.2 } },
  TeamCopySucessView: {
    player,
    async before(client) {
      await openRoom(client);
      await fillTeam(client);
    },
    // The defence text and left have to agree, because the window prints the first and looks up
    // the bonus by the second.
    args: () => ({
      reward: ModelManager.TeamCopyModel.rowOf(1)?.rewardList ?? [],
      memberInfos: ModelManager.TeamCopyModel.members,
      defence: "剩余防御：17/20",
      left: 17,
    }),
  },
} satisfies Examples;
