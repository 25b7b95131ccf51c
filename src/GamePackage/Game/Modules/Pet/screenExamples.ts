/*
 * Describes example states of the pets' windows, each with its own player, preparation and way to
 * open it. The helpers give fragments, name the squads or start "upgrade all"; windows that take
 * arguments pick their pet by its index in `pets()`.
 */
import { ModelManager } from "#game";
import { petSlotsOpenAt, taskAfter } from "../../../../../sandbox/balance";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const pets = () => Object.values(ModelManager.PetModel.rows);

async function giveFragments(client: ClientDriver, kinds: number) {
  // Spreads the amounts so that the pets reach different levels: the first four kinds get 2, 9, 16
  // and 3 fragments.
  for (const [i, { itemId }] of pets().slice(0, kinds).entries())
    await client.give(itemId, 2 + ((i * 7) % 20));
}

const open = (client: ClientDriver) => client.open("PetMainPageView");
const tap = (path: string) => (client: ClientDriver) => client.tap("PetMainView", path);

/** Of the maximum length. */
async function namePlans(client: ClientDriver) {
  for (const [index, name] of ["龙腾虎跃凤舞九天", "WWWWWWWW", "打首领用的这一套"].entries()) {
    // Squads are numbered from 1, the array from 0.
    ModelManager.PetModel.changePlan(index + 1, { name }, () => {});
    await client.wait(0.3);
  }
}

const raiseAll = async (client: ClientDriver) => {
  await open(client);
  await client.wait(1); // Until the list is filled.
  await client.tap("PetMainView", "btn_strengthAll");
};

export default {
  PetMainView: { open, before: (client) => giveFragments(client, 9) },
  "PetMainView:first": { open, player: "tenMinutes" },
  "PetMainView:replacing": { open, player: "everything", after: tap("board.list_all.1.add") },
  "PetMainView:plans": {
    player: "everything",
    async open(client) {
      // Calls the function above, not this method, because a method's name isn't in scope inside
      // its own body.
      await open(client);
      await namePlans(client);
    },
    after: tap("board.btn_changePlan"),
  },
  "PetMainView:none": {
    open,
    player: "fresh",
    // Opens the first slot, but gives no pets to put into it.
    before: (client) => client.command("Task", taskAfter(petSlotsOpenAt[0])),
  },
  PetBatchSuccessView: {
    before: (client) => giveFragments(client, 12),
    open: raiseAll,
    after: (client) => client.wait(1),
  },
  "PetBatchSuccessView:many": {
    before: (client) => giveFragments(client, 24),
    open: raiseAll,
    after: (client) => client.wait(2),
  },
  PetUpgradeView: {
    before: (client) => giveFragments(client, 6),
    // Index 5 is the last of the six kinds given above, with 17 fragments.
    args: () => ({ petList: pets(), index: 5 }),
  },
  "PetUpgradeView:highest": {
    async before(client) {
      await client.give(pets()[23].itemId, 9999);
      // The request isn't awaited, so the wait below leaves time for the new level to arrive
      // before the window opens.
      ModelManager.PetModel.reqLevelUpBatch();
      await client.wait(3);
    },
    args: () => ({ petList: pets(), index: 23 }),
  },
  "PetUpgradeView:missing": { args: () => ({ petList: pets(), index: 22 }) },
  "PetUpgradeView:shared": { args: () => ({ config: pets()[19], level: 35, isShare: true }) },
  PetTipsView: { args: () => ({ code: pets()[10].itemId }) },
} satisfies Examples;
