import { LayerDepth } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import { pictures } from "../Consts/pictures";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { windowOf } from "../FMVC/Core/viewBaseClasses";
import { RollTips } from "../UI/RollTips";
import { PlayerFigure } from "../Utils/PlayerFigure";
import type { MountBaseModel } from "./MountBaseModel";

const SCALE = { standing: 0.34, mounted: 0.235 };

export abstract class ChooseWearerWindow extends windowOf("HiddenWeapons/HiddenWeaponsSelectView") {
  /** `mountId` can be any companion's id. */
  declare _args: { mountId: number; eqType?: number };
  override _rootDepth = LayerDepth.PopWindow;
  cur_selectRoleId = 0;
  heroListArr: Tables["t_Hero"][] = [];

  abstract getModel(): MountBaseModel;
  protected abstract get alreadyWorn(): string;

  override _initUI() {
    const { id, roleData } = ModelManager.PlayerRoleModel.roleInfo;
    this.heroListArr = Object.values(DynamicConfigData.t_Hero)
      .filter((hero) => roleData[hero.id])
      .sort((a, b) => a.sort - b.sort);
    this.setPages({ eqType: this._args.eqType === 1 ? "wear" : "change" });
    this.select(id);
    this.ui.list.setArrow({ rightArrow: this.ui.more });
    this.ui.list.scrollToView(this.ui.list.selectedIndex);
    this.ui.btn_ok.addClickListener(() => this.confirm());
  }

  private select(roleId: number) {
    const { PlayerRoleModel } = ModelManager;
    const mountId = PlayerFigure.ownPart(AppearanceType.Mount);
    const weaponId = PlayerFigure.ownPart(AppearanceType.Artifact);
    const backId = PlayerFigure.ownPart(AppearanceType.Back);
    this.cur_selectRoleId = roleId;
    this.ui.list.fill(this.heroListArr, (cell, { id, name, quality, model }) => {
      cell.name = String(id);
      cell.ui.quality.url = pictures.pedestal(quality);
      cell.ui.name.text = name;
      cell.ui.level.text =
        PlayerRoleModel.roleInfo.roleData[id].level + DynamicConfigData.Desc.common_level_1;
      const figure = BindManager.bindRoleModelItem(cell.ui.model);
      figure.setHero(model, mountId, weaponId, backId);
      figure.setScale(mountId ? SCALE.mounted : SCALE.standing);
      figure.setAction(id === roleId ? "run" : "stand");
      figure.setStageLevel(PlayerRoleModel.getRoleStage(id));
      cell.addClickListener(() => this.select(id));
    });
    this.ui.list.selectedIndex = this.heroListArr.findIndex(({ id }) => id === roleId);
  }

  private confirm() {
    const { mountId } = this._args;
    const model = this.getModel();
    if (model.equipData[mountId]?.roleId === this.cur_selectRoleId) return RollTips.show(this.alreadyWorn);
    model.reqEquip(
      this.cur_selectRoleId,
      mountId,
      this.whileOpen(() => this.closeView()),
    );
  }
}
