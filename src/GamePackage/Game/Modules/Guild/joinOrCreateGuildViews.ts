/*
 * Lets a player without a guild find and join one, or found their own. The list view fills its
 * banners from recommended guilds or from a search, and keeps the guilds in the order of the
 * banners, so that one can be found from the other. Applications are marked at once and corrected
 * by the reply. However the player gets into a guild, the way leads through `enter`, which runs
 * once, opens the guild's main view and then closes the list.
 */
import { Dispatcher, LayerDepth, UICacheManager, ViewManager } from "#core";
import {
  BanTextUtil,
  BindManager,
  DynamicConfigData,
  isBlank,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  RollTips,
  serverTime,
  showFigure,
  windowOf,
} from "#game";
import { escapeMarkup, type Part } from "#uikit";
import { levelText, sizeText } from "./guildWindowParts";
import { MAX_GUILD_NAME_LENGTH } from "./sharedWithServer";

type Guild = Records["GuildBrief"];

/**
 * In seconds, like the difference of two `serverTime()` values it is compared with.
 */
const REFRESH_COOLDOWN = 3;
/** A guild's name or id. */
const MAX_SEARCH_LENGTH = 12;
/**
 * Seconds between pressing the seal and opening the guild, so that the animation can be seen.
 */
const GATE_OPENS_AFTER = 0.9;
const ELDER = { path: "Spine/role/xianweng", scale: 0.36 };
/** So that the guilds' banners don't sway in step. */
const SWAY_DELAY = 0.8;
const SEAL_TAG = 27;
const COURT = [
  "Bg/guild_bg.png",
  ...["hall", "library", "trialGate", "market", "portal", "cauldron"].map((name) => `UI/Guild/${name}.png`),
];

/**
 * The row must exist for the guild's `lvId`; both the level check and the banner's text read it.
 */
const conditionOf = ({ joinInfo }: Guild) => DynamicConfigData.t_FactionAdd[joinInfo.lvId];

const meets = (guild: Guild) => ModelManager.PlayerModel.level >= conditionOf(guild).level;

/**
 * Strictly less: a guild with 30 of 30 members has no room.
 */
const hasRoom = ({ memberNum, level }: Guild) => memberNum < DynamicConfigData.t_Faction[level].number;

export function checkNameLength(name: string) {
  // Spreading counts code points where `length` would count a rare character outside the basic
  // plane as two. Spaces at the ends don't count.
  if ([...name.trim()].length <= MAX_GUILD_NAME_LENGTH) return true;
  RollTips.show(DynamicConfigData.Desc.guild_tips26.replace("%s", String(MAX_GUILD_NAME_LENGTH)));
  return false;
}

/** Recommended guilds, or those found by a search, as banners on a gate. */
export class GuildListView extends windowOf("Guild/GuildListView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "Bg/guild_gate.jpg";
  private readonly model = ModelManager.GuildModel;
  private guilds: Guild[] = [];
  /**
   * Ids for which an application was sent and not refused, as far as this window knows. It grays
   * the buttons and starts empty each time the window is opened.
   */
  private readonly appliedGuilds = new Set<number>();
  /** Seconds. */
  private loadedAt = 0;
  /**
   * Decides which text an empty list shows: nothing found, or no guilds at all.
   */
  private isSearching = false;
  /**
   * Set by `enter` and not reset. From then on applying, founding and entering again are ignored.
   */
  private hasJoined = false;

  override _initUI() {
    const { left, right, elder } = this.ui.gate.ui;
    showFigure(left, "Spine/role/jianshi", 0.28);
    showFigure(right, "Spine/role/shanke", -0.28);
    const master = showFigure(elder, ELDER.path, ELDER.scale);
    // The weapon can be set only once the figure has loaded, and `showFigure` may return nothing.
    master?.whenLoaded(() => master.setWeapon("UI/Guild/stamp.png"), SEAL_TAG);
    this.loadList();
    this.scheduleOnce(() => this.fetchCourt(), 1);
  }

  /** A page of the home screen's bottom bar, not a pop-up. */
  override onUILoaded() {
    ViewManager.backToMainView({ [this._viewName]: true });
  }

  override _initEvent() {
    const { gate, btn_refresh, btn_search, input_search } = this.ui;
    const { btn_create, btn_join } = gate.ui;
    const search = BindManager.bindTextInput(input_search);
    search.setMaxLength(MAX_SEARCH_LENGTH);
    // Shared by the button and the Enter key. Spaces are trimmed here, so a search for blanks
    // counts as an empty one.
    const find = () => this.search(search.getText().trim());
    btn_search.addClickListener(find);
    search.onEnter(find);
    btn_refresh.addSingleTapListener(() => this.renew());
    // Does nothing once the player has joined, or while the cooldown lasts.
    btn_create.addClickListener(() => {
      if (!this.hasJoined && !this.model.isInJoinCooldown())
        ViewManager.open("GuildCreateView", KEEP_OPENER_VISIBLE);
    });
    btn_join.addSingleTapListener(() => this.joinAny());
  }

  /** So that the guild's court opens sooner when the player has joined. */
  private fetchCourt() {
    for (const picture of COURT) UICacheManager.load(this.SymbolId, picture, "texture", () => {});
  }

  /**
   * Passes no callback: the guilds arrive at `GuildList_refresh`. The time is taken when asking,
   * not when the answer comes, so the cooldown also holds back taps during loading.
   */
  private loadList() {
    this.isSearching = false;
    this.loadedAt = serverTime();
    this.model.reqGuildList();
  }

  private renew() {
    const passed = serverTime() - this.loadedAt;
    // Loaded at second 100, a tap at 102 has 2 seconds behind it and shows a tip with the 1 that
    // remains; a tap at 103 loads again.
    if (passed >= REFRESH_COOLDOWN) return this.loadList();
    RollTips.show(DynamicConfigData.Desc.guild_tips4.replace("%s", String(REFRESH_COOLDOWN - passed)));
  }

  private search(text: string) {
    // An empty search goes back to the recommended guilds, without the refresh cooldown.
    if (text === "") return this.loadList();
    this.isSearching = true;
    this.model.reqGetAllGuildMiniInfo(
      this.whileOpen((guilds: Guild[]) => {
        // The id must match as a whole, the name only in part: "12" finds guild 12 and a guild
        // named "Top12", but not guild 112.
        const found = guilds.filter(({ id, name }) => `${id}` === text || name.includes(text));
        if (found.length === 0) RollTips.show(DynamicConfigData.Desc.guild_tips1);
        this.showList(found);
      }),
    );
  }

  GuildList_refresh(_event: string, guilds: Guild[]) {
    this.showList(guilds);
  }

  private showList(guilds: Guild[]) {
    // Must be replaced together with the rows, because `bannerOf` uses a guild's place in this
    // array to find its row.
    this.guilds = guilds;
    const { guildList, none } = this.ui.gate.ui;
    const { guild_nobody, guild_notFound } = DynamicConfigData.Desc;
    BindManager.bindEmptyList(none.ui.why).setData(this.isSearching ? guild_notFound : guild_nobody);
    // The text is set in either case, but shown only when there are no guilds.
    none.visible = guilds.length === 0;
    guildList.fill(guilds, (banner, guild, place) => {
      this.draw(banner, guild);
      // The first banner starts at once, the second after 0.8 seconds, the third after 1.6.
      this.scheduleOnce(() => banner.play("sways"), place * SWAY_DELAY);
    });
  }

  private draw(banner: Part<"Guild/GuildBanner">, guild: Guild) {
    const { txt_name, txt_lv, txt_num, txt_condition, btn_join } = banner.ui;
    const { level, show } = conditionOf(guild);
    // Sets the state as well as the icon, so that a banner once marked "joined" is open again when
    // redrawn.
    banner.setPages({ icon: guild.icon - 1, state: "open" });
    txt_name.text = escapeMarkup(guild.name);
    txt_lv.text = levelText(guild.level);
    txt_num.text = sizeText(guild);
    // Level 0 means no requirement by level, so the table's own wording stands in for a number.
    txt_condition.text = level === 0 ? show : levelText(level);
    // Grayed, but still listening: `join` answers a tap with the reason.
    btn_join.grayed = this.appliedGuilds.has(guild.id);
    btn_join.addSingleTapListener(() => this.join(guild));
  }

  /**
   * For one chosen guild. A full guild isn't held back here; if the application fails, the guild
   * is loaded anew.
   */
  private join(guild: Guild) {
    const { guild_tips2, guild_join_tip1 } = DynamicConfigData.Desc;
    if (this.appliedGuilds.has(guild.id)) return RollTips.show(guild_tips2);
    if (!meets(guild)) return RollTips.show(guild_join_tip1);
    this.apply(guild);
  }

  private apply({ id }: Guild) {
    // Checked here and not in `join`, because the quick join comes this way too.
    if (this.hasJoined || this.model.isInJoinCooldown()) return;
    // Marked before the reply, so that a second tap on the banner doesn't send another
    // application. The reply then confirms the mark or takes it back.
    this.setApplied(id, true);
    this.model.reqJoinGuild(
      id,
      this.whileOpen((hasApplied: boolean) => {
        this.setApplied(id, hasApplied);
        if (!hasApplied) this.reloadGuild(id);
      }),
    );
  }

  /** After a failed application: the guild may be full, or not exist any more. */
  private reloadGuild(id: number) {
    // Replaces only this guild and keeps the others in their order. If it is gone, `now` is
    // undefined and `flatMap` drops the empty array in its place.
    this.model.reqQueryGuild(
      id,
      this.whileOpen((now?: Guild) =>
        this.showList(this.guilds.flatMap((guild) => (guild.id === id ? (now ?? []) : guild))),
      ),
    );
  }

  private setApplied(id: number, hasApplied: boolean) {
    if (hasApplied) this.appliedGuilds.add(id);
    else this.appliedGuilds.delete(id);
    // The guild may have left the list since the request was sent, for example through a new
    // search; then only the set changes.
    const button = this.bannerOf(id)?.ui.btn_join;
    if (button) button.grayed = hasApplied;
  }

  private bannerOf(id: number) {
    // An unlisted guild has index -1, which gives undefined and not a wrong row, so callers must
    // allow for a missing banner.
    return this.ui.gate.ui.guildList.getRows()[this.guilds.findIndex((guild) => guild.id === id)];
  }

  private joinAny() {
    // Type 0 guilds with a free place whose level requirement the player meets. One of them is
    // drawn at random, so that the first in the list isn't favoured.
    const open = this.guilds.filter((guild) => guild.joinInfo.type === 0 && hasRoom(guild) && meets(guild));
    if (open.length === 0) return RollTips.show(DynamicConfigData.Desc.guild_join_none);
    this.apply(open[MathUtil.random(0, open.length - 1)]);
  }

  Guild_createSuccess() {
    this.enter();
  }

  /** An officer may have accepted or refused the player. */
  Guild_refresh() {
    // Without a guild, the applications may have been refused, so the marks are cleared before
    // redrawing and the buttons can be tapped again.
    if (this.model.guildHave) return this.enter();
    this.appliedGuilds.clear();
    this.showList(this.guilds);
  }

  /** If the list contains the guild, a seal is pressed on its banner first. */
  private enter() {
    // Founding a guild can report both through `Guild_createSuccess` and through `Guild_refresh`;
    // only the first call goes on.
    if (this.hasJoined) return;
    this.hasJoined = true;
    // Missing when the player's new guild isn't in the list, such as one just founded. Then there
    // is no seal to wait for and the delay below is 0.
    const banner = this.bannerOf(this.model.getGuildId());
    banner?.setPages({ state: "joined" });
    banner?.play("joined");
    showFigure(this.ui.gate.ui.elder, ELDER.path, ELDER.scale, "attack");
    this.scheduleOnce(
      () => {
        // Keep this list open until the court has loaded: without an open page, the bottom bar would show the home
        // screen.
        ViewManager.open(
          "GuildMainView",
          {},
          this.whileOpen(() => this.closeView()),
        );
      },
      banner ? GATE_OPENS_AFTER : 0,
    );
  }

  override _exit() {
    // If this list closes while it is still loading, the bottom bar takes "GuildMainView" for its current page, and
    // would keep the guild's button selected.
    if (!this.hasJoined) Dispatcher.dispatchEvent("view_close", "GuildMainView");
  }
}

export class GuildCreateView extends windowOf("Guild/GuildCreateView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { input_name, btn_create } = this.ui;
    const input = BindManager.bindTextInput(input_name);
    // Warns while typing, but doesn't stop the player; `createGuild` checks the length again.
    input.onChanged(checkNameLength);
    BindManager.bindCostButton(btn_create).setData(DynamicConfigData.t_FactionConst[0].cost[0]);
    btn_create.addClickListener(() => this.createGuild(input.getText()));
  }

  private createGuild(name: string) {
    const { guild_tips21, Roll_Tip11 } = DynamicConfigData.Desc;
    if (!checkNameLength(name)) return;
    // Checked before the blank name, so a player who can't pay hears about the cost first.
    if (!ModelManager.PlayerModel.isCostEnough(DynamicConfigData.t_FactionConst[0].cost)) return;
    if (isBlank(name)) return RollTips.show(guild_tips21);
    // The request is sent only from this callback, after the name has passed. The new guild has
    // icon 1 and type 0, the type that the quick join looks for.
    BanTextUtil.ifAllowed(name, () =>
      ModelManager.GuildModel.reqCreateGuild(name, 1, { type: 0, lvId: 1 }, () => RollTips.show(Roll_Tip11)),
    );
  }

  /** The player has founded the guild, or another one has accepted them. */
  Guild_refresh() {
    if (ModelManager.GuildModel.guildHave) this.closeView();
  }
}
