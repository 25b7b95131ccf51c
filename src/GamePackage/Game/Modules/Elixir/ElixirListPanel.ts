/*
 * Draws one group of elixirs of the same type, which can be folded up to its title. `setData`
 * stores the group and draws it for the first time. After that, a tap on the title, new counts or
 * a new level redraw the whole group from the model. A tap on a cell either explains why the
 * elixir can't be taken or opens `ElixirUseView`.
 */
import { StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  binderOf,
  DynamicConfigData,
  ModelManager,
  RollTips,
  showProgress,
} from "#game";
import type { Part } from "#uikit";
import { type Elixir, ownedCount } from "./ElixirModel";

const ARROW_ROTATION = { folded: 90, unfolded: -90 };

/**
 * The required level itself is enough: with a limit of 70, level 69 is locked and 70 is free.
 */
const isLocked = ({ limitLv }: Elixir) => limitLv > ModelManager.PlayerModel.level;

export class ElixirListPanel extends binderOf("Elixir/Group") {
  private readonly model = ModelManager.ElixirModel;
  private elixirs: Elixir[] = [];
  private isFolded = false;

  setData(elixirs: Elixir[], type: number) {
    this.elixirs = elixirs;
    this.ui.txt_title.text = DynamicConfigData.t_InternalDanName[type]?.name ?? "";
    this.ui.btnTitle.addSingleTapListener(() => {
      this.isFolded = !this.isFolded;
      this.Elixir_Count_Updata();
    });
    this.Elixir_Count_Updata();
  }

  Elixir_Count_Updata() {
    const { rechargeList: cells, btnTitle, btn_left, img_red } = this.ui;
    // Folding empties the list instead of hiding it. The group's dot is based on the same list, so
    // it disappears too.
    const shown = this.isFolded ? [] : this.elixirs;
    cells.fill(shown, (cell, elixir) => this.showCell(cell, elixir));
    cells.resizeToFit();
    // The cells must have been resized before this. A list at y 60 that is 200 high makes the
    // group 260 high.
    this.view.height = this.isFolded ? btnTitle.height : cells.y + cells.height;
    btn_left.rotation = this.isFolded ? ARROW_ROTATION.folded : ARROW_ROTATION.unfolded;
    img_red.visible = shown.some((elixir) => this.model.isAvailable(elixir));
  }

  /**
   * The locks depend on the level, which can change without any new counts.
   */
  player_updateLevel() {
    this.Elixir_Count_Updata();
  }

  private showCell(cell: Part<"Elixir/Cell">, elixir: Elixir) {
    const { Desc, t_item } = DynamicConfigData;
    const { itemCell, txt_desc, txt_attr, txt_num, txt_limit, taken, img_red } = cell.ui;
    const { id, attr, limitLv, upperLimit } = elixir;
    const picture = BindManager.bindItemCell(itemCell);
    picture.setData(id);
    picture.setNoAmount(true);
    cell.setPages({ isLock: isLocked(elixir) ? "locked" : "free" });
    txt_desc.text = t_item[id].name;
    // Only the first attribute is shown here, while `ElixirUseView` lists them all.
    txt_attr.text =
      AttrbuteConfiger.getAttrName(attr[0].id) + AttrbuteConfiger.getAttrShowStr(attr[0].id, attr[0].value);
    txt_num.text = StringUtil.format(Desc.public_getReward_have, ownedCount(elixir));
    txt_limit.text = StringUtil.format(Desc.elixir_fromLevel, limitLv);
    const count = this.model.takenCount(id);
    // Below the limit no text is passed, so 3 of 10 is left to `showProgress`. At 10 of 10 the
    // text says that the elixir is used up to its limit.
    showProgress(taken, count, upperLimit, count < upperLimit ? undefined : Desc.elixir_full);
    img_red.visible = this.model.isAvailable(elixir);
    cell.addClickListener(() => this.offer(elixir));
  }

  /**
   * The limit is checked before the level, so a locked elixir at its limit shows the message about
   * the limit. The window gets the count as it is now and continues from there.
   */
  private offer(config: Elixir) {
    const { InternalDan_Tips1: atLimit, role_unlockDesc } = DynamicConfigData.Desc;
    const count = this.model.takenCount(config.id);
    if (count >= config.upperLimit) RollTips.show(atLimit);
    else if (isLocked(config)) RollTips.show(StringUtil.format(role_unlockDesc, config.limitLv));
    else ViewManager.open("ElixirUseView", { config, count });
  }
}
