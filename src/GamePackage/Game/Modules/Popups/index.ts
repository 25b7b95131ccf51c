// Pop-ups that all features share.
import { Controller, ViewManager } from "#core";
import { IconFlyUtil, ItemConfiger, ItemTips, ItemType, RollTips, registerFeature } from "#game";
import { AlertInputComfirmView, AlertView, AlertViewCost } from "../../UI/Alerts/alertViews";
import { ScrollRecordBoard } from "../../UI/Global/ScrollRecordBoard";
import { AttrUpDown } from "../../UI/Growth/AttrUpDown";
import { FightPointAddView } from "../../UI/Growth/FightPointAddView";
import { UpgradeEffect } from "../../UI/Growth/UpgradeEffect";
import { AwardShowView } from "../../UI/Rewards/AwardShowView";
import { CohesionRewardView } from "../../UI/Rewards/CohesionRewardView";
import { FurnitureShowView } from "../../UI/Rewards/FurnitureShowView";
import { HeroShowView } from "../../UI/Rewards/HeroShowView";
import { RewardQueue } from "../../UI/Rewards/RewardQueue";
import { RewardShowView } from "../../UI/Rewards/RewardShowView";
import { AttrNextPreView } from "../../UI/Tips/AttrNextPreView";
import { GameTipsFrame, GameTipsView } from "../../UI/Tips/GameTipsView";
import { GameHelpView, GameHintView, GetHelpView, PublicPicHelpPanel } from "../../UI/Tips/helpViews";
import { ItemNotEnoughView, NewItemTipsView } from "../../UI/Tips/ItemNotEnoughView";
import { ItemTipsView } from "../../UI/Tips/ItemTipsView";
import { PlayerTipsView } from "../../UI/Tips/PlayerTipsView";
import { TestAdd } from "../../UI/Tips/TestAdd";
import { AttrTipsView } from "../../UI/Toasts/AttrTipsView";
import { RollTipsGetRewardListView, RollTipsListView } from "../../UI/Toasts/toastLists";

/** Otherwise the next player to log in would see queued pop-ups. */
class PopupController extends Controller {
  /**
   * Both queues and the position are held by objects that the whole client shares, not by this
   * controller, so each has to be emptied by name. Another shared queue for pop-ups would need its
   * own line here.
   */
  override clear() {
    super.clear();
    RewardQueue.clear();
    RollTips.clearRollTipsQueue();
    IconFlyUtil.monsterPos = undefined;
  }
}

/**
 * The shorthand makes each class name the key under which the view is opened, as in
 * `ViewManager.open("PlayerTipsView")` below. Renaming a class therefore changes that key too.
 */
const views = {
  AlertInputComfirmView,
  AlertView,
  AlertViewCost,
  AttrNextPreView,
  AttrTipsView,
  AwardShowView,
  CohesionRewardView,
  FightPointAddView,
  FurnitureShowView,
  GameHelpView,
  GameHintView,
  GameTipsView,
  GetHelpView,
  HeroShowView,
  ItemNotEnoughView,
  ItemTipsView,
  NewItemTipsView,
  PlayerTipsView,
  PublicPicHelpPanel,
  RewardShowView,
  RollTipsGetRewardListView,
  RollTipsListView,
};

/**
 * Parts that sit inside other layouts, reached through calls such as `BindManager.bindAttrUpDown`,
 * and not opened by name like the views.
 */
const binders = { AttrUpDown, GameTipsFrame, ScrollRecordBoard, TestAdd, UpgradeEffect };

/**
 * Interfaces of the same name merge, so each feature can add its own entries without a central
 * list.
 */
declare global {
  interface Views extends Instances<typeof views> {}
  interface Binders extends Instances<typeof binders> {}
}

registerFeature({ controllers: { PopupController }, views, binders });

// A tap on a hero's item leads to the hero's own window. An item of this type whose code belongs
// to no hero still gets a plain description.
ItemTips.register(ItemType.Role, (item) => {
  const hero = ItemConfiger.getHeroInfoByItemCode(item.code);
  if (hero) ViewManager.open("PlayerTipsView", { heroId: hero.id });
  else ItemTips.showPlain(item.data);
});
