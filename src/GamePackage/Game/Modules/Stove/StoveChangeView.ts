/*
 * Shows the furnace's skins, previews the one tapped and asks the server to put it on. `chosen` is
 * the previewed skin, `model.figure` the one in use, and they differ until a request succeeds.
 * `use` changes nothing here: the reply updates `EquipModel`, and the refresh event then redraws
 * the window.
 */
import { LayerDepth } from "#core";
import {
  ColorUtil,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  ModuleUtil,
  TimeLib,
  windowOf,
} from "#game";
import { showFurnace } from "./showFurnace";

type Figure = Tables["t_Figue"];

/** The furnace's skins. */
export class StoveChangeView extends windowOf("Stove/StoveChangeView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.EquipModel;
  private readonly figures = Object.values(DynamicConfigData.t_Figue);
  /**
   * Compared by identity with the worn skin and the entries of `figures`, so it must be an object
   * from the config table, not a copy.
   */
  private chosen = this.model.figure;

  override _initUI() {
    const { btn_Get, txt_desc } = this.ui.foot.ui;
    btn_Get.addClickListener(() => this.use(this.chosen));
    txt_desc.addClickListener(() => ModuleUtil.openModule(this.chosen.moduleOpenId));
    // Redraws the list on a timer so that the remaining times from `termOf` keep counting down.
    this.schedule(() => this.listFigures(), 1);
    this.choose(this.chosen);
  }

  Furnace_RefreshFigue() {
    this.furnace_Figue_Refresh();
  }

  furnace_Figue_Refresh() {
    const { chosen, ui } = this;
    this.listFigures();
    ui.txt_title.text = chosen.name;
    ui.txt_title.color = ColorUtil.getItemColor(chosen.quality);
    ui.txt_attr.text = chosen.desc;
    ui.foot.ui.txt_desc.text = chosen.obtainDesc;
    // The skin in use is tested first, since it would otherwise show as merely owned.
    ui.foot.setPages({
      state: chosen === this.model.figure ? "inUse" : this.owned(chosen) ? "owned" : "lacking",
    });
  }

  private choose(figure: Figure) {
    this.chosen = figure;
    showFurnace(this.ui.scene.ui.furnace, figure);
    this.furnace_Figue_Refresh();
  }

  private listFigures() {
    const { itemList } = this.ui;
    itemList.fill(this.figures, (row, figure) => {
      row.setPages({
        isCur: figure === this.model.figure ? "yes" : "no",
        owned: this.owned(figure) ? "yes" : "no",
      });
      row.ui.loader_item.url = ItemConfiger.getAppearanceIconByCode(figure.icon);
      row.ui.txt_name.text = termOf(this.owned(figure));
      row.addClickListener(() => this.choose(figure));
    });
    itemList.selectedIndex = this.figures.indexOf(this.chosen);
  }

  /**
   * Returns the record itself, or undefined if there is none, because `termOf` needs its
   * `timeLimit`.
   */
  private owned({ id }: Figure) {
    return this.model.getFurnaceInfo().figue?.[id];
  }

  private use({ id }: Figure) {
    ModelManager.StoveModel.reqFigure(id);
  }
}

/**
 * Without a time limit, the text just tells owned from lacking. Otherwise the milliseconds left
 * are rounded up: 2,500 gives 3 seconds. A limit already past gives 0, not a negative time.
 */
function termOf(owned?: Records["FurnaceFigure"]) {
  const { Desc } = DynamicConfigData;
  if (!owned?.timeLimit) return owned ? Desc.activity_txt5 : Desc.stove_tip6;
  const left = owned.timeLimit - ModelManager.ServerTimeModel.getServerTimeMS();
  return TimeLib.formatTime(Math.max(0, Math.ceil(left / 1000)));
}
