/*
 * Fills the card of one pet with its figure, texts, effects, fragments and type buttons. `setData`
 * takes all of it from the pet's row, the texts and `PetModel`, and runs again whenever the pet or
 * its level changes. `playLevelUp` only adds the animation, so the caller refreshes the data
 * itself.
 */
import { StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  binderOf,
  DynamicConfigData,
  FightAttrType,
  ItemConfiger,
  ModelManager,
  playLevelUpGlow,
  qualityName,
  showFragment,
  showFragmentBar,
  textOf,
} from "#game";
import type { PetRow } from "./PetModel";

/** Relative to a hero on the same stage. */
const FIGURE_SCALE = 1.9;
const PETS = 2;

export class PetCard extends binderOf("UIPublic/PetCard") {
  /** `level`: 0 for a pet that isn't owned. `sign`: put in front of its attack and speed, such as "+". */
  setData(pet: PetRow, level: number, sign = "") {
    const { PetModel: model } = ModelManager;
    const { Desc } = DynamicConfigData;
    const { ui } = this;
    // A pet that isn't owned is described as if at level 1, while the fragment bar below still
    // gets the real 0.
    const shownLevel = Math.max(1, level);
    BindManager.bindFigureStage(ui.stage).setData({
      name: ItemConfiger.getItemNameByCode(pet.itemId),
      quality: pet.quality,
      skeleton: `Spine/pet/${pet.model}`,
      scale: FIGURE_SCALE,
    });
    this.setPages({ activity: pet.specialSign ? "yes" : "no" });
    ui.txt_belong.text = pet.specialSign;
    ui.txt_story.text = ItemConfiger.getInfoByCode(pet.itemId)?.descStr ?? "";
    ui.txt_quality.text = qualityName(pet.quality);
    ui.txt_level.text = StringUtil.format(Desc.equip_lv, shownLevel);
    ui.txt_effectName.text = Desc.skill_attr_desc;
    ui.txt_effect.text = `+${AttrbuteConfiger.getAttrShowStr(...model.getPetEffectById(pet.id, shownLevel))}`;
    ui.txt_effectWear.text = pet.squadSkillDesc;
    ui.txt_effect2.text =
      sign + AttrbuteConfiger.getAttrShowStr(FightAttrType.attack, model.getPetAttr1(pet.id));
    // Stored in hundredths: 150 is shown as 1.50.
    ui.txt_effect3.text = sign + (pet.attSpeed / 100).toFixed(2);
    showFragment(ui.itemCell, pet.itemId);
    showFragmentBar(ui.pg_exp, model, pet, level);
    ui.typeList.fill(pet.tag, (button, tag) => {
      button.text = textOf(`pet_type${tag}`);
      // Opens the list of pets that share this tag.
      button.addClickListener(() => ViewManager.open("EnumView", { openType: PETS, tag }));
    });
  }

  playLevelUp() {
    this.play("raised");
    playLevelUpGlow(this.ui.effect);
  }
}
