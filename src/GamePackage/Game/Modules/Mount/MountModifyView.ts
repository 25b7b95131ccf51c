/*
 * Lets the player leaf through the mounts they own. The list is put together once, when the window
 * is set up, with ordinary mounts before senior ones. Rows and arrows all go through `select`,
 * which keeps the selected row, the name and the model in step.
 */
import { LayerDepth } from "#core";
import {
  BindManager,
  type CompanionRow,
  CompanionTier,
  ModelManager,
  Stone,
  showCompanionCell,
  windowOf,
} from "#game";

/** Only shows the player's mounts. */
export class MountModifyView extends windowOf("HiddenWeapons/MountModifyView") {
  override _rootDepth = LayerDepth.PopWindow;
  private mounts: CompanionRow[] = [];

  override _initUI() {
    const { mountList, btn_left, btn_right } = this.ui;
    const { MountModel: model } = ModelManager;
    this.mounts = [
      ...model.getMountArr(CompanionTier.Ordinary).filter(({ lock }) => lock <= model.level),
      ...model.getMountArr(CompanionTier.Senior).filter(({ id }) => model.senior[id]),
    ];
    mountList.fill(this.mounts, (cell, mount, index) => {
      showCompanionCell(cell, mount);
      cell.addClickListener(() => this.select(index));
    });
    mountList.setArrow({ rightArrow: this.ui.more });
    btn_left.visible = btn_right.visible = this.mounts.length > 1;
    btn_left.addClickListener(() => this.select(mountList.selectedIndex - 1));
    btn_right.addClickListener(() => this.select(mountList.selectedIndex + 1));
    // Without mounts, `select` would divide by a length of 0 and read a row that isn't there.
    if (this.mounts.length > 0) this.select(0);
  }

  private select(wanted: number) {
    const { mountList, show } = this.ui;
    // Adding the length keeps the index from becoming negative: with 5 mounts, -1 gives 4 and 5
    // gives 0.
    const index = (wanted + this.mounts.length) % this.mounts.length;
    mountList.selectedIndex = index;
    mountList.scrollToView(index);
    show.ui.txt_name.text = this.mounts[index].name;
    BindManager.addBind(Stone, show.ui.stone).setData(ModelManager.MountModel, this.mounts[index]);
  }
}
