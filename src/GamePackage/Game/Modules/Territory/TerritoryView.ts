/*
 * Draws the territory, where each place is a button that is open or locked, carries a red dot and
 * leads to a feature. `_initUI` wires the buttons, dots and money items, then calls `module_open`,
 * which sets everything that depends on what is unlocked. That method can run again later: it sets
 * states anew but adds only those effects that are still in `hiddenEffects`.
 */
import { ViewManager } from "#core";
import {
  addSkeleton,
  BindManager,
  GameResType,
  ModelManager,
  ModuleId,
  type ModuleName,
  ModuleUtil,
  MoneyType,
  type RedKey,
  RedManager,
  SHOVEL,
  toolRow,
  windowOf,
} from "#game";

/**
 * The key of the red dot is a function because that of Contract comes from a model and must be
 * read when the page is built, not when the code is loaded. `as const` keeps the button names
 * literal, so that `cmp.ui[button]` is typed.
 */
const places = [
  ["btn_guild", "Contract", () => ModelManager.ContractModel.redKey],
  ["btn_xiulian", "Research", () => "V_Research"],
  ["btn_midao", "Mine", () => "M_MINE"],
  ["btn_fish", "FishGame", () => "V_FISH"],
  ["btn_manor", "Manor", () => "M_MANOR"],
  ["btn_Parking", "Parking", () => "M_PARKING"],
  ["btn_pata", "Pata", () => "M_PATA"],
] as const satisfies [string, ModuleName, () => RedKey][];

/** Each is shown once its feature is unlocked. */
const effects: { module: ModuleName; skeleton: string; animation: string; x?: number; y?: number }[] = [
  { module: "Pata", skeleton: "jindi_texiao", animation: "animation" },
  { module: "Mine", skeleton: "midiao_texiao", animation: "ren_down" },
  { module: "Mine", skeleton: "midiao_texiao", animation: "ren_up" },
  { module: "Mine", skeleton: "midiao_texiao", animation: "midao" },
  { module: "Research", skeleton: "xuelian_texiao", animation: "xuelian" },
  { module: "Research", skeleton: "xuelian_texiao", animation: "sweep", x: -15, y: 15 },
];

const isOpen = (module: ModuleName) => ModuleUtil.isOpen(ModuleId[module].id);

/** A page of places, each of which opens a feature. */
export class TerritoryView extends windowOf("Territory/TerritoryView") {
  declare _args: { openView?: string };
  override _closeViewType: 0 | 1 | 2 = 1;
  protected override backgroundPath = "Bg/Territory_bg.jpg";
  override showMoneyType = this._commonMoneyType;
  /**
   * Effects not yet added to this page. Each leaves the set when its skeleton is added, so
   * repeated calls of `module_open` don't stack the same one twice.
   */
  private readonly hiddenEffects = new Set(effects);

  override _initUI() {
    const { cmp, bg } = this.ui;
    // The caller can ask for the contract window at once, but it opens only if its feature does.
    if (this._args.openView === ModuleId.Contract.view && ModuleUtil.moduleOpen(ModuleId.Contract.id))
      ViewManager.open("ContractView");
    bg.url = this.backgroundPath;
    cmp.play("Territory_show");
    for (const [button, module, redKey] of places) {
      RedManager.register(redKey(), cmp.ui[button].ui.img_red);
      cmp.ui[button].addClickListener(() => ModuleUtil.openModule(ModuleId[module]));
    }
    BindManager.bindMoneyItem(cmp.ui.moneyItem1).setData(toolRow(SHOVEL).itemCode, GameResType.Item);
    BindManager.bindMoneyItem(cmp.ui.moneyItem2).setData(MoneyType.Crystal, GameResType.Money);
    RedManager.register("V_researching", cmp.ui.researching);
    this.module_open();
  }

  override _onUIShowAgain() {
    this.ui.cmp.play("Territory_show");
  }

  module_open() {
    const { ui } = this.ui.cmp;
    for (const [button, module] of places) ui[button].setPages({ state: isOpen(module) ? "open" : "locked" });
    ui.moneyItem1.visible = isOpen("Mine");
    ui.moneyItem2.visible = isOpen("Research");
    // Deleting the current element while a Set is iterated is allowed in JavaScript and skips none
    // of the others.
    for (const effect of this.hiddenEffects) {
      const { module, skeleton, animation, x = 0, y = 0 } = effect;
      if (!isOpen(module)) continue;
      addSkeleton(ui.effect, `Spine/UI/${skeleton}`, { animation, at: { x, y } });
      this.hiddenEffects.delete(effect);
    }
  }
}
