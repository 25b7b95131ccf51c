/*
 * Two windows that depend on the rod's level: one lists the fishing places and lets the player go
 * to them, the other shows the rod's bonus and raises its level. Both draw themselves from
 * FishModel and the config tables and send changes through FishModel. They don't update on the tap
 * itself: `Fish_ChangePlaceId` closes the first, and `FishGame_LevelUpResp` redraws the second.
 */
import { LayerDepth, StringUtil } from "#core";
import { currentTap } from "#engine";
import {
  AttrRow,
  BindManager,
  DynamicConfigData,
  ModelManager,
  playEffect,
  RedManager,
  RollTips,
  windowOf,
} from "#game";
import { FishUtil } from "./FishUtil";

/** The rod's levels unlock the places. */
export class FishPlaceView extends windowOf("FishGame/FishPlaceView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { FishModel, FishWikiModel } = ModelManager;
    const { Fish_Desc0, Fish_Desc12, Fish_Desc13 } = DynamicConfigData.Desc;
    this.ui.list.fill(Object.values(DynamicConfigData.t_FishPlace), (row, { id, name, unlockLevel }) => {
      const { ui } = row;
      const isOpen = unlockLevel <= FishModel.fishData.level;
      const [all, kings] = FishWikiModel.getFishWikiSuitInfo(FishUtil.getPlaceIdType(id));
      row.setPages({
        isCurCtrl: id === FishModel.cacheData.placeId ? "current" : "other",
        isLockCtrl: isOpen ? "open" : "locked",
      });
      ui.view.url = `UI/Fish/place${id}.png`;
      ui.txt_name.text = name;
      ui.txt_unlock.text = StringUtil.format(Fish_Desc0, unlockLevel);
      ui.txt_tujian.text = StringUtil.format(Fish_Desc12, all?.activieNum ?? 0, all?.totalNum ?? 0);
      ui.txt_fish_king.text = StringUtil.format(Fish_Desc13, kings?.activieNum ?? 0, kings?.totalNum ?? 0);
      ui.btn_go.ui.img_red.visible = FishModel.isNewPlace(id);
      ui.btn_go.grayed = !isOpen;
      // Locked places get the listener too. What decides is `checkIsCanGotoPlace` at the time of
      // the tap, not the grey button.
      ui.btn_go.addClickListener(() => {
        if (FishModel.checkIsCanGotoPlace(id, true)) FishModel.changePlaceId(id);
      });
    });
  }

  Fish_ChangePlaceId() {
    this.closeView();
  }
}

const LEVELS_PER_LOOK = 20;
const LOOKS = 3;

/** The rod's bonus, and the next level's price. */
export class FishLevelView extends windowOf("FishGame/FishLevelView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btn_level } = this.ui.foot.ui;
    RedManager.register("V_FISH_LEVEL", btn_level.ui.img_red);
    btn_level.addClickListener(() => {
      const { FishModel } = ModelManager;
      if (FishModel.checkLevel()) FishModel.FishGame_LevelUp();
      else if (!currentTap()?.isSecond) RollTips.show(DynamicConfigData.Desc.Fish_Desc2);
    });
    this.show();
  }

  FishGame_LevelUpResp() {
    this.show();
    this.ui.stage.play("grown");
    playEffect(this.ui.stage.ui.effect, "Spine/UI/p7_touxian_shengji", "animation");
  }

  private show() {
    const { stage, levels, list_attr, text_tips, foot } = this.ui;
    const { Fish_Desc17, Fish_Desc29, fish_rodComplete } = DynamicConfigData.Desc;
    const { level } = ModelManager.FishModel.fishData;
    // A missing row for the next level means that the rod is complete. This one check selects the
    // pages, the seal, the centred level text and the last tip.
    const [now, next] = [FishUtil.getLevelConfig(level), FishUtil.getLevelConfig(level + 1)];
    const isMaxCtrl = next ? "rising" : "complete";
    this.setPages({ isMaxCtrl });
    levels.setPages({ isMaxCtrl });
    foot.setPages({ isMaxCtrl });
    BindManager.bindCompletionSeal(foot.ui.seal).setData(!next);
    // Levels 0 to 19 show rod1, 20 to 39 rod2, and from 40 on it stays at rod3.
    stage.ui.rod.url = `UI/Fish/rod${Math.min(LOOKS, 1 + Math.floor(level / LEVELS_PER_LOOK))}.png`;
    levels.ui.text_level1.text = StringUtil.format(Fish_Desc29, level);
    levels.ui.text_level2.text = StringUtil.format(Fish_Desc29, level + 1);
    levels.ui.text_level1.x = next ? 0 : (levels.width - levels.ui.text_level1.width) / 2;
    AttrRow.fill(
      list_attr,
      now?.attribute.map((bonus, i) => ({ ...bonus, next: next?.attribute[i]?.value ?? bonus.value })),
    );
    // Takes the first match in the table's order, so the place named is the nearest one as long as
    // the unlock levels rise in that order.
    const place = Object.values(DynamicConfigData.t_FishPlace).find(({ unlockLevel }) => unlockLevel > level);
    text_tips.text = place
      ? StringUtil.format(Fish_Desc17, place.unlockLevel, place.name)
      : next
        ? ""
        : fish_rodComplete;
    if (now?.fishId[0]) BindManager.bindCostItem(foot.ui.moneyItem).setEntry(now.fishId[0]);
  }
}
