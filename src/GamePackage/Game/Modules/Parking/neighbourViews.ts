// Where else a mount could go, and what fire buys.

import { LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  atOnce,
  BindManager,
  DynamicConfigData,
  ModelManager,
  RelationshipType,
  showHead,
  windowOf,
} from "#game";
import { escapeMarkup, type Part } from "#uikit";
import { AvtivityLimitGiftPanel, openShop, Shop } from "../ActivityShop/shopViews";
import { visitYard } from "./ParkingMainView";
import type { Yard } from "./ParkingModel";

type MiniPlayer = Records["PPublic_MiniPlayerInfo"];

/**
 * Counts the slots without a player. A yard sent without slots yields 0.
 */
const freeOf = ({ parking = {} }: Yard) => Object.values(parking).filter(({ playerId }) => !playerId).length;

/** Yards with room: those of friends, some that the server knows, and favourites. */
export class ParkingFriendView extends windowOf("Parking/ParkingFriendView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private readonly model = ModelManager.ParkingModel;

  override _initUI() {
    const { ui } = this;
    ui.tab_1.addClickListener(() => this.show("friends"));
    ui.tab_2.addClickListener(() => this.show("others"));
    ui.page2Comp.ui.btn_refresh.addClickListener(() => this.loadSpare());
    ModelManager.FriendModel.reqFriendInfo();
    // Requests all three lists for the first opening; later returns to the window take the same
    // path.
    this._onUIShowAgain();
    // Decided once, from the friends known at this moment. A friend list that arrives later
    // refills the rows but doesn't turn the page.
    const hasFriends = ModelManager.FriendModel.getPlayerKeyList(RelationshipType.Friend).length > 0;
    this.show(hasFriends ? "friends" : "others");
  }

  override _onUIShowAgain() {
    this.friend_updatList();
    this.loadSpare();
    this.model.refreshCollect();
  }

  private show(page: "friends" | "others") {
    // The page and both tabs are set together, so exactly one tab looks selected.
    this.turn({ page });
    this.ui.tab_1.turn({ button: page === "friends" ? "selected" : "up" });
    this.ui.tab_2.turn({ button: page === "others" ? "selected" : "up" });
  }

  private draw({ ui }: Part<"Parking/YardOwner">, owner: MiniPlayer) {
    const { playerId = 0, name = "", level = 1 } = owner;
    showHead(ui.playerHead, ModelManager.RankModel.getRankItem({ id: playerId, miniPlayer: owner }));
    // Escaped because a player chooses the name: markup in it is shown as plain characters instead
    // of being interpreted.
    ui.txt_name.text = escapeMarkup(name);
    ui.txt_Lv.text = StringUtil.format(DynamicConfigData.Desc.summon_level2, level);
    ui.btn_go.addClickListener(() => {
      visitYard(playerId);
      // The window makes way for the yard that has just been requested.
      this.closeView();
    });
  }

  friend_updatList() {
    const playerIds = ModelManager.FriendModel.getPlayerKeyList(RelationshipType.Friend).map(Number);
    const fill = (yards: readonly Yard[]) => {
      const owners = yards
        .toSorted((a, b) => freeOf(b) - freeOf(a) || (b.miniPlayer?.level ?? 0) - (a.miniPlayer?.level ?? 0))
        .flatMap(({ miniPlayer }) => miniPlayer ?? []);
      this.turn({ noFriend: owners.length > 0 ? "no" : "yes" });
      this.ui.none.visible = owners.length === 0;
      this.ui.list_friend.fill(owners, (row, owner) => this.draw(row, owner));
    };
    // Clears the rows of an earlier call at once, so that friends removed since then don't linger
    // while the request is under way. Until the reply arrives, the page shows its text for an
    // empty list.
    fill([]);
    if (playerIds.length === 0) return;
    // The callback runs only while the window is open, since the reply may come after it has
    // closed.
    this.model.reqFriendsYards(playerIds, this.whileOpen(fill));
  }

  private loadSpare() {
    const { list_idle } = this.ui.page2Comp.ui;
    this.model.reqSpareYards(
      this.whileOpen((yards) => list_idle.fill(yards, (row, { miniPlayer }) => this.draw(row, miniPlayer))),
    );
  }

  parking_refresh_collect() {
    const { list_collect, txt_none } = this.ui.page2Comp.ui;
    // The placeholder and the rows depend on the same list, so they are never both visible.
    txt_none.visible = this.model.collectList.length === 0;
    list_collect.fill(this.model.collectList, (row, { miniPlayer }) => this.draw(row, miniPlayer));
  }
}

/** From this id on the goods are materials. */
const MATERIALS = 100;

/** The shop that takes the fire of the yards. */
export class ParkingShopView extends windowOf("ActivityShop/ActivityLimitShopView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;

  override _initUI() {
    const { shop, moneyItem, btn_close } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    // The first item's first cost gives the currency to display; without goods it is undefined.
    openShop(shop, moneyItem, Shop.Parking, this.gifts[0]?.cost[0]);
    this.draw();
  }

  private get gifts() {
    // Without a table entry for this activity the shop is simply empty.
    return Object.values(DynamicConfigData.t_ActivityGift[ActivityType.ParkingShop]?.[1] ?? {});
  }

  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    // Only this shop's activity causes a redraw, which would otherwise lose the scroll position
    // for no reason.
    if (type === ActivityType.ParkingShop) this.draw();
  }

  private draw() {
    const { shopList } = this.ui.win.ui;
    // Split by the ideographic comma into one title per group. The first belongs to the goods
    // below the limit, the second to the materials.
    const titles = DynamicConfigData.Desc.Parking_title.split("、");
    // Every item lands in exactly one group: with the limit at 100, id 99 goes into the first and
    // id 100 into the second.
    const groups = [
      this.gifts.filter(({ id }) => id < MATERIALS),
      this.gifts.filter(({ id }) => id >= MATERIALS),
    ];
    atOnce(shopList).fill(groups, (row, gifts, index) => {
      const panel = BindManager.addBind(AvtivityLimitGiftPanel, row);
      panel.setData(gifts);
      panel.setTitle(titles[index]);
      panel.updateList();
    });
    shopList.scrollPane?.scrollTop();
  }
}
