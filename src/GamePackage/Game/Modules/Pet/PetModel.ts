import { Dispatcher } from "#core";
import {
  type AttributeBonus,
  DynamicConfigData,
  type LevelChange,
  type LevelRecord,
  RedManager,
  type RosterSettings,
  SkillOrPetModel,
  SLOT_POSITIONS,
  type SlotChange,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    PetModel: PetModel;
  }
}

export type PetRow = Tables["t_Pet"];

/** A pet's attack grows up to this level. */
const LAST_GROWING_LEVEL = 100;

/** The player's pets, and the loadouts that define which pets follow the hero. */
export class PetModel extends SkillOrPetModel<PetRow> {
  protected readonly settings: RosterSettings = {
    firstSlotModule: 14,
    place: "Pet_EquipPet",
    usePlan: "Pet_PetSquadEquip",
    updatePlan: "Pet_UpdatePetSquad",
    changed: "Battle_Change_Pet",
    levelsChanged: "Battle_Change_PetLvUp",
  };

  loginPlayerDataShare({ pet }: Records["PlayerBaseData"]) {
    this.takeLoginData(pet?.petData, pet?.petSquads, pet?.currentSquadId);
  }

  Pet_ActivatePet(_event: string, { pet }: Pushes["Pet_ActivatePet"]) {
    this.updatePetInfo(pet.id, pet);
    Dispatcher.dispatchEvent("PetEquip_Success");
    this.RedCheck();
  }

  pack_pet_change() {
    this.RedCheck();
  }

  module_open(_event: string, id: number) {
    if (SLOT_POSITIONS.some((pos) => this.slotModule(pos) === id)) this.RedCheck();
  }

  get rows() {
    return DynamicConfigData.t_Pet;
  }

  costAt(level: number): number | undefined {
    return DynamicConfigData.t_PetLevel[level]?.cost;
  }

  get petData() {
    return this.records;
  }

  getPetConfig(id: number): PetRow {
    return this.rows[id];
  }

  /** @published */
  getPetInfo(id: number) {
    return this.records[id];
  }

  updatePetInfo(id: number, pet: LevelRecord) {
    this.records[id] = pet;
  }

  /** 0 if not owned. */
  getPetLevel(id: number) {
    return this.levelOf(id);
  }

  /** For owning a pet of this level, whether or not it is in the squad. */
  getPetEffectById(id: number, level: number): AttributeBonus {
    if (id === 0) return [0, 0];
    const { ownAtt, ownAttLevel } = this.getPetConfig(id);
    return [ownAtt[0].id, ownAtt[0].value + ownAttLevel * (level - 1)];
  }

  getAllPetEffect() {
    return this.sumOf((id, level) => this.getPetEffectById(id, level));
  }

  /** The attack's damage as a share of the hero's attack, at the player's level of the pet. */
  getPetAttr1(id: number) {
    const { attPara, levelPara } = this.getPetConfig(id);
    const level = Math.min(this.levelOf(id) || 1, LAST_GROWING_LEVEL);
    return Math.floor((attPara + levelPara * (level - 1)) / 10) / 1000;
  }

  reqLevelUp(id: number, onRaised?: (pet: LevelRecord) => void) {
    RPCReq.sendOrder("Pet_LevelUp", { id }, ({ pet }) => this.takeLevel(pet, onRaised));
  }

  reqLevelUpBatch(onRaised?: (pets: LevelChange[]) => void) {
    RPCReq.send("Pet_LevelUpBatch", {}, ({ petData }) => this.takeLevels(petData, onRaised));
  }

  // The squad

  /** By position. */
  get petEquip() {
    return this.slots;
  }

  get petSquads() {
    return this.plans;
  }

  /** Patch scripts may set it, and then call `changePetPlan`. @published */
  get petSquadId() {
    return this.planId;
  }
  /** @published */
  set petSquadId(id: number) {
    this.planId = id;
  }

  /** @published */
  getPetPlanData() {
    return this.plan;
  }

  /** @published */
  getPetEquipByPos(pos: number): Records["SquadEntry"] | undefined {
    return this.slots[pos];
  }

  /** @published */
  updatePetEquipByPos(pos: number, entry: Records["SquadEntry"]) {
    this.slots[pos] = entry;
  }

  /** @published */
  changePetPlan() {
    this.useSlotsOfPlan();
  }

  /** -1 if all unlocked positions are taken. @published */
  getFreePetPos() {
    return this.freePosition;
  }

  /** `id` 0 empties the position. @published */
  reqPetEquip(id: number, pos: number, onDone?: (change: SlotChange) => void) {
    this.place(id, pos, onDone);
  }

  /** Does nothing if the best five are placed already. */
  reqOneKeyEquip() {
    const best = this.owned.sort(
      (a, b) =>
        b.quality - a.quality ||
        b.level - a.level ||
        this.getPetAttr1(b.id) - this.getPetAttr1(a.id) ||
        b.id - a.id,
    );
    this.placeBest(best, () => Dispatcher.dispatchEvent("PetEquip_Success"));
  }

  protected checkRed() {
    RedManager.updateValue("M_PetStrengthAll", this.canLevelUpAny);
    RedManager.updateValue("M_Pet_equip", this.freePosition !== -1);
    Dispatcher.dispatchEvent("wiki_RedCheck");
  }
}
