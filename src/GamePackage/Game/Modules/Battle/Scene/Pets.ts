/*
 * Creates pets from the local player's data or from a battle report, gives them their attributes
 * and then hands out the squad skills. Both ways go through make, which returns false for a pet
 * that it can't build. Squad skills are chosen by comparing pets, so they have to wait until all
 * are placed.
 */
import { DynamicConfigData } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleEntityZIndex } from "../Const/enums";
import type { PetRow } from "../Const/fightRowTypes";
import { entriesOf, type ReportSide } from "../Const/playerFightData";
import type { Entity } from "../Entity/Entity";
import type { Pet } from "../Entity/Pet";
import type { Player } from "../Entity/Player";
import { LocalPlayer } from "../Tools/LocalPlayer";
import type { BattleScene } from "./BattleScene";
import { startEntrance } from "./LineUp";

/** Beyond the range of the hero. */
const EXTRA_ATTACK_RANGE = 50;

/** Places the pets behind their heroes. A pet that can't take part leaves its slot empty. */
export class Pets {
  constructor(private readonly scene: BattleScene) {}

  placeOwn(leader: Player) {
    const { battleParam, modeConfigure } = this.scene;
    // The slot goes by the index among the entries, while the check for an open place uses the
    // entry's own position, counted from 1.
    const pets = entriesOf(LocalPlayer.pets).map((entry, index) => {
      const pet =
        battleParam.isOpenPetPos(entry.pos + 1) &&
        this.make(leader, entry, modeConfigure.petPosKeyListLeft[index]);
      if (pet) pet.updateAttribute();
      return pet;
    });
    giveSquadSkills(pets);
  }

  placeReported(hero: Player, side: ReportSide, slots: readonly string[]) {
    const pets = entriesOf(side.pets).map((entry, index) => {
      const pet = this.make(hero, entry, slots[index]);
      if (pet) pet.updateReportAttribute(side.attrs, entry);
      return pet;
    });
    giveSquadSkills(pets);
  }

  /** After the hero's rules were rebuilt. */
  renewRules(hero: Entity) {
    // The list can hold pets of both sides, so only those that follow this hero are compared.
    const followers = this.scene.battleUtil.petList.filter(({ followTargetObj }) => followTargetObj === hero);
    for (const pet of petsWithSquadSkill(followers)) pet.applySquadRule();
  }

  private make(hero: Player, { id, pos }: { id: number; pos: number }, slot: string | undefined) {
    const { scene } = this;
    const { battleUtil, modeConfigure: mode } = scene;
    const row: PetRow | undefined = DynamicConfigData.t_Pet[id];
    // Checked before anything is created, so a refused pet leaves nothing on the stage.
    if (!row || !slot) return false;
    const pet = scene.instantiatePet();
    pet.petConfig = row;
    pet.entityId = id;
    pet.entityOrder = pos + 1;
    pet.campType = hero.campType;
    pet.collectionSkillUtil = scene.collectionSkillUtil;
    scene.addFighter(pet);
    pet.setAttackId(row.skill);
    pet.initSkin(`pet/${row.model}`);
    pet.addCompGroup(mode.Pet);
    // The row's scale is a percentage: 80 with both other factors at 1 gives 0.8.
    const size = (mode.petSize * BattleConfigure.PetSize * row.scale) / 100;
    pet.skinObj?.setScale(Math.sign(hero.skinObj?.scaleX ?? 1) * size, size);
    pet.position = pet.bornPoint = scene.slotOf(slot);
    pet.order = BattleEntityZIndex.Entity - pet.y;
    pet.follow(hero);
    // A hero's range of 300 and a follow distance of -80 give 300 + 80 + 50 = 430.
    pet.AttackRange = hero.AttackRange + Math.abs(pet.followDistance) + EXTRA_ATTACK_RANGE;
    pet.isOpenSeekTargetObj = true;
    pet.dummyObj = battleUtil.stakeObj;
    battleUtil.petList.push(battleUtil.entityParent.addChild(pet));
    pet.figure.appear();
    scene.watch(pet);
    startEntrance(pet, mode.PetComeType);
    return pet;
  }
}

/**
 * Picks the pet of the highest quality for each tag. On a tie the earlier pet stays, and the
 * result is ordered by tag, not by slot.
 */
function petsWithSquadSkill(pets: (Pet | false)[]) {
  const bestByTag = new Map<number, Pet>();
  for (const pet of pets.filter((placed) => placed !== false))
    for (const tag of pet.petConfig.tag)
      if ((bestByTag.get(tag)?.petConfig.quality ?? -1) < pet.petConfig.quality) bestByTag.set(tag, pet);
  return [...bestByTag].sort(([a], [b]) => a - b).map(([, pet]) => pet);
}

function giveSquadSkills(pets: (Pet | false)[]) {
  for (const pet of petsWithSquadSkill(pets)) pet.setPassiveSkills();
}
