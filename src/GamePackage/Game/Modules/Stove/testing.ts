import { DynamicConfigData } from "#game";
import { wornPieces } from "../../../../../sandbox/features/Equip/ownedEquipment";
import type { Client } from "../../../../../tests/client";
import { withRows } from "../Battle/testing";

/** Until the test ends. `day`: of the server. */
export function filterOnClientFrom(day: number) {
  const { t_FurnaceConst } = DynamicConfigData;
  withRows({ t_FurnaceConst: { 0: { ...t_FurnaceConst[0], ServiceOpeningDays: day } } });
}

/** Then no new piece is better, and automatic refining keeps only those that pass its filter. */
export function strengthenWornPieces(client: Client) {
  client.onServer((player) => {
    const worn = wornPieces(player);
    for (const { baseAttr = {} } of Object.values<Records["EquipRecord"]>(worn))
      for (const attribute of Object.values(baseAttr)) attribute.value *= 10;
    player.push("Equip_ActivateEquip", { wearEquip: worn });
  });
}
