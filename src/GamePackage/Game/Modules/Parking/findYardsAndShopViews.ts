/*
 * Shows whose yard a player could visit next, and the shop where parking income is spent. The
 * first window fills three lists of owners: friends come from the friend list and are sorted by
 * free places, while suggestions and favourites are drawn at once and again when their yards
 * arrive. All three share one way of drawing a row, whose button visits the yard and closes the
 * window. After the page or the friends' or favourites' list changes, the window is fitted again
 * to the height of its rows. The shop splits its goods into two titled groups and redraws them
 * when its activity is updated.
 */
import { LayerDepth, StringUtil } from "#core";
import { later } from "#engine";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  displayName,
  ModelManager,
  PathConfiger,
  playerRow,
  RelationshipType,
  resizeWindowPart,
  showClickablePlayerHead,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import { AvtivityLimitGiftPanel, SHOP_WALL, Shop, showShopFront } from "../ActivityShop/shopViews";
import { visitYard } from "./ParkingMainView";
import type { Yard } from "./ParkingModel";

type MiniPlayer = Records["PPublic_MiniPlayerInfo"];
type Slots = NonNullable<Yard["parking"]>;
type OwnerList = Part<"Parking/ParkingFriendView_page2Comp">["ui"]["list_idle"];

/**
 * A yard whose slots weren't sent counts as having no free place, so it sorts behind yards with
 * room.
 */
const freeOf = ({ parking = {} }: Yard) => Object.values(parking).filter(({ playerId }) => !playerId).length;

/** Yards of friends, yards with free places that the server suggests, and favourites. */
export class ParkingFriendView extends windowOf("Parking/ParkingFriendView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  protected override isLarge = true;
  private readonly model = ModelManager.ParkingModel;
  /**
   * Becomes true on the first tap on a tab. From then on a late friend list may no longer switch
   * the page.
   */
  private hasChosen = false;
  /**
   * Undoes the last change of height. It is undefined until the window has been fitted once.
   */
  private restoreHeight?: () => void;

  override _initUI() {
    const { ui } = this;
    ui.tab_1.addClickListener(() => this.choose("friends"));
    ui.tab_2.addClickListener(() => this.choose("others"));
    const { btn_refresh, list_idle, more, list_collect, moreCollected } = ui.page2Comp.ui;
    btn_refresh.addClickListener(() => this.loadSpare());
    ui.list_friend.setArrow({ bottomArrowp: ui.more });
    list_idle.setArrow({ bottomArrowp: more });
    list_collect.setArrow({ bottomArrowp: moreCollected });
    ModelManager.FriendModel.reqFriendInfo();
    // The first opening loads the same three lists as every return to the window.
    this._onUIShowAgain();
  }

  override _onUIShowAgain() {
    this.friend_updatList();
    this.loadSpare();
    this.model.refreshCollect();
  }

  private choose(page: "friends" | "others") {
    this.hasChosen = true;
    this.show(page);
  }

  private show(page: "friends" | "others") {
    this.setPages({ page });
    this.ui.tab_1.setPages({ button: page === "friends" ? "selected" : "up" });
    this.ui.tab_2.setPages({ button: page === "others" ? "selected" : "up" });
    // Comes after setPages, because it reads the page that is now selected.
    this.showCave();
    this.fitToRows();
  }

  /** The window ends where the rows of its page do. */
  private fitToRows() {
    const { list_friend, page2Comp } = this.ui;
    const { list_collect, txt_none } = page2Comp.ui;
    // Later than the placeholder of an empty list, which changes the height, too.
    const fit = this.whileOpen(() => {
      // Undone before measuring, because the heights below must be those of the unfitted part.
      // Otherwise each fit would start from the previous one and the window could only shrink.
      this.restoreHeight?.();
      const collected = this.model.collectList.length;
      const [part, height] =
        this.pageOf("page") === "others"
          ? [page2Comp, collected ? list_collect.top + list_collect.lengthOf(collected) : txt_none.top + 44]
          : [list_friend, list_friend.lengthOf(list_friend.numItems) || list_friend.height];
      // The part never grows beyond its own height: in a part of 600, rows of 420 give 420, and
      // rows of 900 give 600 and scroll.
      this.restoreHeight = resizeWindowPart(part, Math.min(part.height, height));
    });
    later(0, fit);
  }

  /** Not shown behind the text that replaces an empty list of friends. */
  private showCave() {
    this.ui.cave.visible = this.pageOf("page") === "others" || this.pageOf("noFriend") === "no";
  }

  private draw(row: Part<"Parking/YardOwner">, owner: MiniPlayer, slots: Slots = {}) {
    const { ui } = row;
    const { playerId = 0, level = 1 } = owner;
    showClickablePlayerHead(ui.playerHead, playerRow({ id: playerId, miniPlayer: owner }));
    ui.txt_name.text = displayName(owner);
    ui.txt_Lv.text = StringUtil.format(DynamicConfigData.Desc.summon_level2, level);
    row.setPages({ isFavourite: this.model.hasCollect(playerId) ? "yes" : "no" });
    // Each slot gets an icon, free ones included, so that the row shows how much room is left.
    // Until the yard has arrived there are no slots, and the row shows just the owner.
    ui.list_rock.fill(Object.values(slots), (rock, { playerId: guest, mountId = 0 }) => {
      rock.setPages({ isFree: guest ? "no" : "yes" });
      rock.ui.img_mount.url = guest
        ? PathConfiger.getApperanceIcon(DynamicConfigData.t_MountsModel[mountId].icon)
        : "";
    });
    // The yard is requested before the window closes, and the id comes from this row's owner
    // rather than from the list, whose order may change.
    ui.btn_go.addClickListener(() => {
      visitYard(playerId);
      this.closeView();
    });
  }

  friend_updatList() {
    const { FriendModel } = ModelManager;
    const playerIds = FriendModel.getPlayerKeyList(RelationshipType.Friend).map(Number);
    // The friend list may arrive after the player has chosen a tab.
    if (!this.hasChosen) this.show(playerIds.length > 0 ? "friends" : "others");
    const fill = (yards: readonly Yard[]) => {
      const owners = yards
        .toSorted((a, b) => freeOf(b) - freeOf(a) || (b.miniPlayer?.level ?? 0) - (a.miniPlayer?.level ?? 0))
        .flatMap(({ miniPlayer, parking }) => (miniPlayer ? { miniPlayer, parking } : []));
      this.setPages({ noFriend: owners.length > 0 ? "no" : "yes" });
      this.ui.none.visible = owners.length === 0;
      this.showCave();
      this.ui.list_friend.fill(owners, (row, { miniPlayer, parking }) => this.draw(row, miniPlayer, parking));
      this.fitToRows();
    };
    // An empty list is shown as empty only once the friend list has loaded. Before that, no ids
    // may simply mean that they haven't arrived, and the text for a player without friends would
    // be premature.
    if (playerIds.length > 0) this.model.reqFriendsYards(playerIds, this.whileOpen(fill));
    else if (FriendModel.isListLoaded(RelationshipType.Friend)) fill([]);
  }

  private loadSpare() {
    const { list_idle } = this.ui.page2Comp.ui;
    this.model.reqSpareYards(this.whileOpen((owners) => this.fillOwners(list_idle, owners)));
  }

  parking_refresh_collect() {
    const { page2Comp } = this.ui;
    // Set before fitToRows, which measures either the favourites or the placeholder text,
    // depending on whether there are any.
    page2Comp.setPages({ collected: this.model.collectList.length > 0 ? "some" : "none" });
    this.fillOwners(page2Comp.ui.list_collect, this.model.collectList);
    this.fitToRows();
  }

  /** The owners are shown at once, the mounts in their yards when the server has sent them. */
  private fillOwners(list: OwnerList, owners: readonly Records["ParkingOwnerEntry"][]) {
    const fill = (yards: readonly Yard[]) =>
      list.fill(owners, (row, { miniPlayer }) =>
        this.draw(row, miniPlayer, yards.find(({ playerId }) => playerId === miniPlayer.playerId)?.parking),
      );
    fill([]);
    const playerIds = owners.flatMap(({ miniPlayer }) => miniPlayer.playerId ?? []);
    // An empty list of ids isn't worth a request. The callback is tied to the open window, so a
    // late reply doesn't draw into a closed one.
    if (playerIds.length > 0) this.model.reqFriendsYards(playerIds, this.whileOpen(fill));
  }
}

/**
 * Goods are split at this id: 99 still belongs to the first group, 100 to the second.
 */
const FIRST_MATERIAL_ID = 100;

/** Here the yards' income is spent. */
export class ParkingShopView extends windowOf("ActivityShop/ActivityLimitShopView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  protected override backgroundPath = SHOP_WALL;

  override _initUI() {
    const { shop, moneyItem, btn_close } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    // The first item's first cost tells the shop front which currency to show. It is undefined if
    // the activity has no goods.
    showShopFront(shop, moneyItem, Shop.Parking, this.gifts[0]?.cost[0]);
    this.draw();
  }

  private get gifts() {
    return Object.values(DynamicConfigData.t_ActivityGift[ActivityType.ParkingShop]?.[1] ?? {});
  }

  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    // Updates of other activities are ignored, so they don't send the shop list back to its top.
    if (type === ActivityType.ParkingShop) this.draw();
  }

  private draw() {
    const { shopList } = this.ui.win.ui;
    // The titles share one string and are assigned by position, so it needs one part for each
    // group below, in the same order.
    const titles = DynamicConfigData.Desc.Parking_title.split("、");
    const groups = [
      this.gifts.filter(({ id }) => id < FIRST_MATERIAL_ID),
      this.gifts.filter(({ id }) => id >= FIRST_MATERIAL_ID),
    ];
    withSyncInit(shopList).fill(groups, (row, gifts, index) => {
      const panel = BindManager.addBind(AvtivityLimitGiftPanel, row);
      panel.setData(gifts);
      panel.setTitle(titles[index]);
      panel.updateList();
    });
    shopList.scrollPane?.scrollTop();
  }
}
