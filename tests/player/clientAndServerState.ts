/** Level, power and possessions must be the same on both sides. */
import { BagType, ModelManager, MoneyType } from "#game";
import { itemsIn, levelOf, moneyAmount, ownedAmount, power } from "#rules";
import type { Client } from "../client";

/**
 * A numeric enum's object also maps each value back to its name, so keys that read as numbers are
 * dropped: `{ Gold: 1, 1: "Gold" }` gives only `"Gold"`.
 */
export const namesOf = <Enum extends object>(members: Enum) =>
  Object.keys(members).filter((name) => Number.isNaN(Number(name))) as (keyof Enum & string)[];

/**
 * Adds up the stacks of one code, so that stacks split or ordered differently still compare as
 * equal: 5 and 3 of code 7 give `{ 7: 8 }`. Text amounts become numbers first, and an item without
 * a code counts under 0.
 */
function sums(items: readonly { code?: number; amount?: number | string }[]) {
  const byCode: Record<number, number> = {};
  for (const { code = 0, amount } of items) byCode[code] = (byCode[code] ?? 0) + Number(amount);
  return byCode;
}

function readBothSides(client: Client) {
  const { PackModel, PlayerModel, PlayerRoleModel } = ModelManager;
  const player = client.sandbox.game.world.player(PlayerModel.userid);
  if (!player) throw new Error("the sandbox has no such player");
  const inClient: Record<string, unknown> = { level: PlayerModel.level, power: PlayerRoleModel.combat };
  const inSandbox: Record<string, unknown> = { level: levelOf(player), power: `${power(player)}` };
  for (const name of namesOf(MoneyType)) {
    inClient[`money ${name}`] = client.money(name);
    inSandbox[`money ${name}`] = Number(ownedAmount(player, moneyAmount(name, 0)));
  }
  for (const name of namesOf(BagType)) {
    // A bag that the client doesn't have counts as empty and gives `{}`, just as a bag without
    // items does on the other side.
    const items = [...(PackModel.getPackByType(BagType[name])?.getPackItems().values() ?? [])];
    inClient[`bag ${name}`] = sums(
      items.map((item) => ({ code: item.getItemCode(), amount: item.getAmount() })),
    );
    inSandbox[`bag ${name}`] = sums(itemsIn(player, name));
  }
  return { inClient, inSandbox };
}

/** First waits for pending requests. */
export async function stateOnBothSides(client: Client) {
  // The order matters: all activity is ended and some time passes before anything is read.
  // `readBothSides` has no await, so nothing can change between its reading of one side and of the
  // other.
  await client.goHome();
  await client.stopFighting();
  ModelManager.StoveModel.endRun();
  await client.wait(10);
  return readBothSides(client);
}
