import { type Player, rules } from "#rules";
import { bonusAttributes } from "../../attributes";
import { petSlotsOpenAt } from "../../balance";
import { drawnUntil } from "../Summon/odds";
import { PET_QUALITIES } from "./pets";
import { petRoster as pets } from "./roster";

/** The level to which so many copies lead; the first is the pet itself. */
function levelFrom(player: Player, copies: number) {
  let [level, left] = [0, copies];
  for (let cost: number | undefined = 1; cost && left >= cost; cost = player.tables.t_PetLevel[++level]?.cost)
    left -= cost;
  return level;
}

export default rules({
  newPlayer(player) {
    pets.currentPlan(player);
  },

  Login_PlayerDataEx(player) {
    const { records, plans, current } = pets.report(player);
    return { pet: { petData: records, petSquads: plans, currentSquadId: current } };
  },

  Pet_EquipPet: (player, slot) => pets.place(player, slot),
  Pet_LevelUp: (player, { id }) => ({ pet: pets.raise(player, id) }),
  Pet_LevelUpBatch: (player) => ({ petData: pets.raiseAll(player) }),
  Pet_PetSquadEquip: (player, { id }) => pets.usePlan(player, id),
  Pet_UpdatePetSquad: (player, { oldId, squads }) => ({ squads: pets.updatePlan(player, oldId, squads) }),

  profile: (player) => ({ pets: pets.lineUp(player) }),

  attributes(player) {
    const bonuses = pets
      .owned(player)
      .map(({ ownAtt, ownAttLevel, level }) => ownAtt[0].value + ownAttLevel * (level - 1));
    return bonusAttributes(bonuses.reduce((sum, bonus) => sum + bonus, 0));
  },

  measures: { PetQualityCount: (player, least = 0) => pets.countOfQuality(player, least) },

  items: {
    Pet: {
      received(player, { code }) {
        const pet = pets.activate(player, code);
        if (pet) player.push("Pet_ActivatePet", { pet });
      },
    },
  },

  /** What the summons of a player on time have brought, dealt out evenly among the pets of each quality. */
  prepare(player, { chapter }) {
    const owned = drawnUntil("petTickets", PET_QUALITIES, chapter).flatMap((drawn, place) =>
      player
        .rows("t_Pet")
        .filter(({ quality }) => quality === place + 1)
        .map(({ id }, i, all) => ({
          id,
          level: levelFrom(player, Math.ceil((Math.round(drawn) - i) / all.length)),
        }))
        .filter(({ level }) => level > 0),
    );
    const slots = petSlotsOpenAt.filter((opens) => opens <= chapter).length;
    pets.prepare(player, owned, owned.toReversed().slice(0, slots));
  },
});
