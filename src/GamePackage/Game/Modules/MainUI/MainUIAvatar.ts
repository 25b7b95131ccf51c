/*
 * Fills the home screen's top bar with the player's name, head, level, experience, combat strength
 * and two currencies, all read from the models at each redraw. `initAvatar` draws everything; the
 * methods named after events redraw what the event touches, so their names must match the
 * dispatched ones. The level-up animation is kept in a static field and shown over the whole
 * screen.
 */
import { type SpineObj, ViewManager } from "#core";
import {
  AppearanceType,
  addSkeleton,
  BindManager,
  binderOf,
  DynamicConfigData,
  GameResType,
  HomeDot,
  IconFlyUtil,
  MathUtil,
  ModelManager,
  MoneyType,
  ownDisplayName,
  RedManager,
  TapTag,
  withHomeDotLimit,
} from "#game";
import { UILoader, UIRoot } from "#uikit";

declare global {
  interface Binders {
    MainUIAvatar: MainUIAvatar;
  }
  interface RedDots {
    M_AVATAR: true;
  }
}

/** Seconds. Some of the player's data may arrive only after the bar was first drawn. */
const REDRAW_DELAY = 2;

/** The home screen's top bar. */
export class MainUIAvatar extends binderOf("MainUI/MainUIAvatar") {
  private static levelUp?: { holder: UILoader; effect: SpineObj };

  static playUpgradeEffect() {
    // Built at the first level-up and reused after that. Once the holder has been disposed of, a
    // new one is made.
    if (!MainUIAvatar.levelUp?.holder.isValid) {
      const holder = new UILoader();
      holder.touchable = false;
      const effect = addSkeleton(holder, "Spine/UI/p7_wanjia_shengji");
      MainUIAvatar.levelUp = { holder, effect };
    }
    const { holder, effect } = MainUIAvatar.levelUp;
    const root = UIRoot.instance;
    root.addChild(holder).setPosition(root.width / 2, root.height / 2);
    effect.setAnimation(0, "animation", false);
  }

  override _initUI() {
    const { avatar, btnleftbar, money1, money2 } = this.ui;
    // The dot of the avatar button is registered once, while `M_PLAYER` is registered again at
    // each full redraw.
    RedManager.register("M_AVATAR", withHomeDotLimit(avatar.ui.img_red_head, HomeDot.Ready));
    for (const button of [avatar.ui.avatorBtn, btnleftbar])
      button.addClickListener(() => ViewManager.open("PlayerLeftBarView"));
    // Hands over this bar's icons to the utility for flying coins and diamonds, so they must exist
    // before the first flight.
    IconFlyUtil.goldIcon = money1.ui.moneyIcon1;
    IconFlyUtil.diamandIcon = money2.ui.moneyIcon2;
    money1.addClickListener(() => showSources(MoneyType.Gold), TapTag.moreMoney);
    money2.addClickListener(() => showSources(MoneyType.Diamond), TapTag.moreMoney);
    this.initAvatar();
    this.scheduleOnce(() => this.initAvatar(), REDRAW_DELAY);
  }

  override _exit() {
    // The static field still refers to the disposed holder, so `playUpgradeEffect` has to test
    // `isValid` and not just whether there is one.
    MainUIAvatar.levelUp?.holder.dispose();
  }

  initAvatar() {
    RedManager.register("M_PLAYER", withHomeDotLimit(this.ui.avatar.ui.img_red, HomeDot.Ready));
    this.updateMoneyNum();
    this.updateExp();
    this.updateLv();
    this.updateCombat();
    this.updateName();
    this.head.showOwn();
  }

  updateName() {
    this.ui.txt_name.text = ownDisplayName();
  }

  updateMoneyNum() {
    const moneyText = (type: MoneyType) => MathUtil.toMoneyStr(ModelManager.PlayerModel.getMoneyByType(type));
    this.ui.money1.ui.txt_money1.text = moneyText(MoneyType.Gold);
    this.ui.money2.ui.txt_money2.text = moneyText(MoneyType.Diamond);
  }

  updateExp() {
    const { level, exp } = ModelManager.PlayerModel;
    // A level without a table row, or with 0 there, gets 1, so the bar's maximum doesn't become 0.
    this.ui.expBar.max = DynamicConfigData.t_HeroLevel[level]?.process || 1;
    this.ui.expBar.value = exp;
  }

  updateLv() {
    this.ui.txt_lv.text = `Lv.${ModelManager.PlayerModel.level}`;
  }

  updateCombat() {
    this.ui.txt_fightscore.text = MathUtil.toShortBigStr(ModelManager.PlayerRoleModel.combat || 0, 2);
  }

  private get head() {
    return BindManager.bindPlayerCell(this.ui.avatar.ui.heroCell);
  }

  money_change(_event: string, changed: Record<number, boolean>) {
    // `changed` has the currency's type as key. Changes of other currencies alone leave the bar as
    // it is.
    if (changed[MoneyType.Gold] || changed[MoneyType.Diamond]) this.updateMoneyNum();
  }

  money_forceUpdate(event: string, changed: Record<number, boolean>) {
    this.money_change(event, changed);
  }

  login_player_data() {
    this.initAvatar();
  }

  player_updateName() {
    this.initAvatar();
  }

  player_updateExp() {
    this.updateExp();
  }

  player_updateLevel() {
    this.updateLv();
    MainUIAvatar.playUpgradeEffect();
  }

  fightPoint_change() {
    this.updateCombat();
  }

  update_myHead() {
    this.head.showOwn();
    this.updateName();
  }

  PlayerSetting_SexUpdate() {
    this.head.showOwn();
  }

  Appearance_UpdateView(_event: string, type?: AppearanceType) {
    // Other kinds of appearance, or an event without a type, cause no redraw of the head.
    if (type === AppearanceType.HeadFrame || type === AppearanceType.HairColor) this.head.showOwn();
  }
}

function showSources(code: MoneyType) {
  ViewManager.open("ItemNotEnoughView", { type: GameResType.Money, code, amount: 0 });
}
