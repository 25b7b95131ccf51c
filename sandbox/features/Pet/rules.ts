/*
 * Connects the pet requests to the shared logic in `ownedPets` and wraps its results in the fields
 * that the answers need. It also turns owned pets into an attribute bonus, and unlocks a pet when
 * its item arrives.
 */
import { rules } from "#rules";
import { bonusAttributes } from "../../attributesFromBalance";
import { ownedPets as pets } from "./ownedPets";

export default rules({
  newPlayer(player) {
    // Called only for its effect: it gives a new player their first squad.
    pets.currentPlan(player);
  },

  Login_PlayerDataEx(player) {
    const { records, plans, current } = pets.loginData(player);
    return { pet: { petData: records, petSquads: plans, currentSquadId: current } };
  },

  Pet_EquipPet: (player, slot) => pets.place(player, slot),
  Pet_LevelUp: (player, { id }) => ({ pet: pets.raise(player, id) }),
  Pet_LevelUpBatch: (player) => ({ petData: pets.raiseAll(player) }),
  Pet_PetSquadEquip: (player, { id }) => pets.usePlan(player, id),
  Pet_UpdatePetSquad: (player, { oldId, squads }) => ({ squads: pets.updatePlan(player, oldId, squads) }),

  profile: (player) => ({ pets: pets.lineUp(player) }),

  attributes(player) {
    // Level 1 adds no step. With a first value of 10 and a step of 2, a pet at level 3 gives 10 +
    // 2 * 2 = 14.
    const bonuses = pets
      .owned(player)
      .map(({ ownAtt, ownAttLevel, level }) => ownAtt[0].value + ownAttLevel * (level - 1));
    return bonusAttributes(bonuses.reduce((sum, bonus) => sum + bonus, 0));
  },

  chatShares: { PetShare: (player, request) => pets.share(player, request) },
  measures: { PetQualityCount: (player, minQuality = 0) => pets.countOfQuality(player, minQuality) },

  items: {
    Pet: {
      received(player, { code }) {
        // Yields nothing if the pet is owned already, so only the first fragment is announced.
        const pet = pets.activate(player, code);
        if (pet) player.push("Pet_ActivatePet", { pet });
      },
    },
  },

  fastForward: (player, { chapter }) => pets.prepare(player, chapter),
});
