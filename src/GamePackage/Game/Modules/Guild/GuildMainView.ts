/*
 * Shows the guild's court and lets the player's figure walk through it. `WalkingPlayer` turns
 * touches and the stick into steps for `move`, which shifts the figure and, the other way, the
 * court, then sorts the parts by depth. `_initUI` fills the window from what the model already
 * holds and requests fresh data; the update methods repeat single parts of that later. While the
 * window is active, the chat strip shows the guild's channel.
 */
import { Dispatcher, ViewManager } from "#core";
import type { Point } from "#engine";
import {
  ActivityType,
  ChatTypeI,
  clamp,
  GameResType,
  ModelManager,
  ModuleId,
  type ModuleName,
  ModuleUtil,
  MoneyType,
  RedManager,
  showFigure,
  WalkingPlayer,
} from "#game";
import { escapeMarkup } from "#uikit";
import { guildWindowOf } from "./guildWindowParts";

/** In which the player's figure can walk. */
const BOUNDS = { left: 150, right: 1070, top: 380, bottom: 1100 };
/** The court is wider than the screen. This share of the hidden width lies to the left at first. */
const HIDDEN_LEFT_SHARE = 0.58;

declare global {
  interface EventNames {
    /** From now on the chat strip shows this channel; without `channel`, the world's. */
    chat_showChannel: [channel?: ChatTypeI];
  }
}

/**
 * The keys must be buttons of `cmp` and the values keys of `ModuleId`, as `module_open` looks up
 * both by these names.
 */
const buttonModules = {
  btn_keji: "GuildScience",
  btn_yuanz: "GuildBoss",
  btn_boss: "DreamlandBoss",
} as const;

const isOpen = (module: ModuleName) => ModuleUtil.isOpen(ModuleId[module].id);

/** A court that the player's figure walks through. Its buildings open the guild's features. */
export class GuildMainView extends guildWindowOf("Guild/GuildMainView") {
  override _closeViewType: 0 | 1 | 2 = 1;
  protected override backgroundPath = "Bg/guild_bg.png";
  override showMoneyType = [{ type: GameResType.Money, code: MoneyType.GuildSci }];
  private readonly model = ModelManager.GuildModel;
  private walkingPlayer?: WalkingPlayer;

  override _initUI() {
    const { cmp, joystick } = this.ui;
    const { layer, bg, btn_keji, btn_yuanz, btn_home } = cmp.ui;
    bg.url = this.backgroundPath;
    // Negative, as the court is moved to the left: with 500 hidden, it starts at -290.
    cmp.x = -this.hiddenWidth * HIDDEN_LEFT_SHARE;
    cmp.play("GuildMain_show");
    this.model.reqGuildInfo();
    RedManager.register("M_GUILD_SCIENCE", btn_keji.ui.img_red);
    RedManager.register("M_GUILD_BOSS", btn_yuanz.ui.img_red);
    RedManager.register("M_GUILD_SIGN", btn_home.ui.img_red);
    const { left, right } = layer.ui.sparring.ui;
    showFigure(left, "Spine/role/jianshi", 0.21, "attack");
    showFigure(right, "Spine/role/shanke", -0.21, "attack");
    const { cranes } = layer.ui;
    showFigure(cranes.ui.left, "Spine/pet/crane", 0.3);
    showFigure(cranes.ui.right, "Spine/pet/crane", -0.27);
    this.walkingPlayer = new WalkingPlayer({
      owner: this,
      touchArea: cmp,
      stick: joystick,
      figure: layer.ui.player1.ui.figure,
      move: (step) => this.move(step),
    });
    // Otherwise the parts would only be sorted with the first step.
    this.sortByDepth();
    this.module_open();
    this.GuildMain_update();
    this._onActived();
  }

  override _initEvent() {
    const { btn_keji, btn_yuanz, btn_home, btn_shop, btn_boss } = this.ui.cmp.ui;
    btn_keji.addClickListener(() => ModuleUtil.openModule(ModuleId.GuildScience));
    btn_yuanz.addClickListener(() => ModuleUtil.openModule(ModuleId.GuildBoss));
    btn_boss.addClickListener(() => ModuleUtil.openModule(ModuleId.DreamlandBoss, true));
    btn_home.addClickListener(() => {
      // Until the guild's data has arrived, a tap does nothing.
      if (this.model.getGuildInfo()) ViewManager.open("GuildInfoView");
    });
    btn_shop.addClickListener(() =>
      ViewManager.open("GuildShopView", { activityType: ActivityType.GuildShop }),
    );
  }

  override _onUIShowAgain() {
    this.ui.cmp.play("GuildMain_show");
  }

  override _onActived() {
    Dispatcher.dispatchEvent("chat_showChannel", ChatTypeI.Guild);
  }

  override _onUnActived() {
    // Ends a walk that is under way, so the figure doesn't go on while another window is in front.
    this.walkingPlayer?.stop();
    Dispatcher.dispatchEvent("chat_showChannel");
  }

  module_open() {
    for (const [button, module] of Object.entries(buttonModules))
      this.ui.cmp.ui[button as keyof typeof buttonModules].setPages({
        state: isOpen(module) ? "open" : "locked",
      });
  }

  GuildMain_update() {
    const guild = this.model.getGuildInfo();
    // Without guild data the old texts and flags stay.
    if (!guild) return;
    const { txt_name, txt_lv, flag } = this.ui.infocomp.ui;
    const { flag1, flag2, emblem } = this.ui.cmp.ui.layer.ui.build_1.ui;
    // Players choose the name, so characters that look like markup must appear as plain text.
    txt_name.text = escapeMarkup(guild.name);
    txt_lv.text = `Lv.${guild.level}`;
    // Icons count from 1, pages from 0: icon 1 is page 0.
    for (const one of [flag, flag1, flag2, emblem]) one.setPages({ icon: guild.icon - 1 });
  }

  GuildInfo_update() {
    this.GuildMain_update();
  }

  // The player's figure

  Appearance_UpdateView() {
    this.walkingPlayer?.dress();
  }

  update_careerInfo() {
    this.walkingPlayer?.dress();
  }

  /**
   * 0 if the court fits into the view; `move` then keeps it at 0.
   */
  private get hiddenWidth() {
    return Math.max(0, this.ui.cmp.width - this.view.width);
  }

  /**
   * Figure and court are limited separately. With 500 hidden and the court at -290, a step of 10
   * to the right moves the figure by 10 and the court to -300. At the edge of `BOUNDS` the figure
   * stands still while the court can go on to -500. Steps up or down don't move the court.
   */
  private move({ x, y }: Point) {
    const { cmp } = this.ui;
    const { player1 } = cmp.ui.layer.ui;
    player1.setPosition(
      clamp(player1.x + x, BOUNDS.left, BOUNDS.right),
      clamp(player1.y + y, BOUNDS.top, BOUNDS.bottom),
    );
    cmp.x = clamp(cmp.x - x, -this.hiddenWidth, 0);
    this.sortByDepth();
  }

  /**
   * What reaches further down is drawn in front: a building at 400 with height 200 gets 500, a
   * figure at 480 with height 100 gets 530 and covers it. Has to run after each step, since the
   * figure's `y` changes.
   */
  private sortByDepth() {
    for (const part of Object.values(this.ui.cmp.ui.layer.ui)) part.sortingOrder = part.y + part.height / 2;
  }
}
