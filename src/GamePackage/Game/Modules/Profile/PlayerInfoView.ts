/*
 * Shows another player's profile from data that was loaded before the window opened. `_initUI`
 * binds the buttons and draws each area once, leaving the companions and gear to `drawEquipment`.
 * Two things change afterwards: `friend_updatList` sets the friend and block buttons again, and
 * the gear panel switches between equipment and magic gear. Chat, manor and parking lead to other
 * windows and close this one.
 */
import { ignoreTouches, LayerDepth, ViewManager } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  ChatTypeI,
  DynamicConfigData,
  displayName,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PlayerFigure,
  playerRow,
  RelationshipType,
  RollTips,
  showPlayer,
  showPlayerHead,
  windowOf,
} from "#game";
import { escapeMarkup } from "#uikit";
import { careerTypePage } from "../Career/careers";
import { PrivateChatType } from "../Chat/PrivateChatType";
import { drawCompanions, drawGear, drawMagicGear } from "./drawEquipment";

const FIGURE_SCALE = 0.45;
/** `FIRST_GROUP`: rows above the blank line. Attack speed, the last basic attribute, stands below it. */
const [ADVANCED_SHOWN, FIRST_GROUP] = [6, 4];

/** Such as 暴击伤害 to 暴伤. */
const shortened = (name: string) => (name.length > 3 ? name[0] + name[2] : name);

/** Another player's profile. Opened by `PlayerModel.openPlayerInfo`, which loads the data. */
export class PlayerInfoView extends windowOf("Player/PlayerInfoView") {
  declare _args: Records["PlayerPanelData"] & { baseInfo: Records["PlayerPanelBase"] };
  override _rootDepth = LayerDepth.WindowUI;

  override _initUI() {
    this.bindButtons();
    this.drawIdentity();
    this.drawAttributes();
    this.drawFigure();
    drawCompanions(this.ui.stage, this._args);
    drawGear(this.ui.gear, this._args);
  }

  /**
   * Wraps the worn appearance in a `miniPlayer`, the form in which the head cell takes it. The
   * comparison window gets the same object.
   */
  private get headData() {
    return { head: this._args.baseInfo.head, miniPlayer: { useAppearance: this._args.useAppearance } };
  }

  private bindButtons() {
    const { btn_chat, btn_home, btn_parking, gear } = this.ui;
    this.bindFriendButtons();
    btn_chat.addClickListener(() => this.chat());
    btn_home.addClickListener(() => this.visitManor());
    // Both sides count: the other player's yard must be open, and so must the viewer's own parking
    // module.
    const hasYard = this._args.parkingOpen && ModuleUtil.isOpen(ModuleId.Parking.id);
    this.setPages({ valley: hasYard ? "open" : "closed" });
    // Closing is left to the callback of `openModule` and isn't done right after the call.
    btn_parking.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Parking, true, { playerId: this._args.baseInfo.playerId }, () =>
        this.closeView(),
      ),
    );
    gear.ui.btn_switch.addSingleTapListener(() => {
      // Holds the page to come, so it has to be read before `setPages` changes it.
      const showsMagic = gear.pageOf("switchCtrl") !== "magic";
      gear.setPages({ switchCtrl: showsMagic ? "magic" : "equipment" });
      // `_initUI` draws just the ordinary gear. The magic gear is drawn at each switch to its
      // page.
      if (showsMagic) drawMagicGear(gear, this._args);
    });
  }

  private bindFriendButtons() {
    const { friendship, blocking } = this.ui;
    const { ApplyFriend, Friend, BlackList } = RelationshipType;
    const { FriendModel: model } = ModelManager;
    const { baseInfo } = this._args;
    // The first argument tells adding from removing. Befriending adds to `ApplyFriend`, since it
    // is a request at first, while ending a friendship removes from `Friend`.
    const buttonActions = [
      [friendship.ui.btn_addfriend, () => model.reqAddOrDelete(true, ApplyFriend, baseInfo)],
      [friendship.ui.btn_shanchu, () => model.reqAddOrDelete(false, Friend, baseInfo)],
      [blocking.ui.btn_lahei, () => model.reqAddOrDelete(true, BlackList, baseInfo)],
      [blocking.ui.btn_laheiquxiao, () => model.askToUnblock(baseInfo)],
    ] as const;
    // Whether the friend module is open is checked at the tap, not when the window opens.
    for (const [button, action] of buttonActions)
      button.addSingleTapListener(() => ModuleUtil.moduleOpen(ModuleId.friend.id) && action());
    this.friend_updatList();
  }

  /**
   * Reads both lists afresh, so it can be called again after they changed. `bindFriendButtons`
   * makes the first call.
   */
  friend_updatList() {
    const { playerId } = this._args.baseInfo;
    const isListedAs = (kind: RelationshipType) => ModelManager.FriendModel.checkReleasion(playerId, kind);
    const { friendship, blocking } = this.ui;
    const friendCtrl = isListedAs(RelationshipType.Friend) ? "friend" : "stranger";
    // On a slow connection, the player may just be tapping again: that would end the new friendship.
    if (friendship.pageOf("friendCtrl") !== friendCtrl) ignoreTouches(friendship, this.touchBlockSeconds);
    // Must come after the comparison above: once the new page is set, a change could no longer be
    // noticed.
    friendship.setPages({ friendCtrl });
    blocking.setPages({ state: isListedAs(RelationshipType.BlackList) ? "blocked" : "heard" });
  }

  private chat() {
    const { name, serverId, playerId } = this._args.baseInfo;
    const privateChatTab = { name, serverId, playerId, tabIndex: PrivateChatType.k_chat_content };
    // An open chat window just switches to the private tab. Otherwise the chat is opened with that
    // tab as its argument.
    if (ViewManager.isOpenView("ChatView")) ModelManager.ChatModel.openPrivateTab(privateChatTab);
    else ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: ChatTypeI.PrivateChat, privateChatTab });
    ViewManager.close<string>(ModuleId.friend.view);
    this.closeView();
  }

  private visitManor() {
    const { baseInfo, manorOpen } = this._args;
    // The viewer's own access comes first, then whether the other player has a manor. If either is
    // lacking, the profile stays open.
    if (!ModuleUtil.moduleOpen(ModuleId.Territory.id)) return;
    if (!manorOpen) return RollTips.show(DynamicConfigData.Desc.manor_str1);
    ViewManager.open("ManorOtherView", { playerId: baseInfo.playerId, playerName: baseInfo.name });
    this.closeView();
  }

  private drawIdentity() {
    const { identity } = this.ui;
    const { ui } = identity;
    const { baseInfo, career: careerId = 0 } = this._args;
    const { sex, level, guildName, combat = 0 } = baseInfo;
    const career = DynamicConfigData.t_Career[careerId];
    showPlayerHead(ui.heroCell, this.headData);
    // Sex 1 and 2 become pages 0 and 1, while 0 or a missing value shows "untold". A career id
    // that isn't in the table leads to the "trunk" page and an empty name.
    identity.setPages({
      sex: sex ? sex - 1 : "untold",
      careerTypeCtrl: career ? careerTypePage(career) : "trunk",
    });
    ui.txtname.text = displayName(baseInfo);
    ui.txtCareer.text = career?.name ?? "";
    ui.txtLevel.text = `lv.${level}`;
    // Players choose guild names, so markup characters in them have to appear as plain text.
    ui.txthome.text = guildName ? escapeMarkup(guildName) : DynamicConfigData.Desc.guild_nojoin;
    ui.txtcombat.text = MathUtil.toShortBigStr(combat, 2);
  }

  private drawAttributes() {
    const { atts, more, btnattcompare } = this.ui.stage.ui;
    atts.setArrow({ bottomArrowp: more });
    // Turns the list into a lookup by attribute id, with the values as numbers. Without a list it
    // is empty.
    const attrs = Object.fromEntries((this._args.attrs ?? []).map(({ id, value }) => [id, Number(value)]));
    const { baseList, advanceList } = ModelManager.PlayerRoleModel.getAttrShowIdInfo();
    const shown = [...baseList, ...advanceList.slice(0, ADVANCED_SHOWN)];
    // Names and values are two separate texts. Both are built here from the same rows, so that
    // line n of one belongs to line n of the other, including the blank line before the row with
    // index 4.
    const column = (write: (id: number) => string) =>
      shown.map(({ att }, line) => (line === FIRST_GROUP ? "\n" : "") + write(att)).join("\n");
    atts.ui.attNames.text = column((id) => shortened(AttrbuteConfiger.getAttrName(id)));
    // An attribute that wasn't sent is shown as 0.
    atts.ui.attValues.text = column((id) => AttrbuteConfiger.getAttrShowStr(id, attrs[id] ?? 0));
    btnattcompare.addClickListener(() =>
      ViewManager.open("AttsCompareView", { attrs, headData: this.headData }),
    );
  }

  private drawFigure() {
    const { baseInfo, miniPlayer, career, mount, hiddenWeapon, stage } = this._args;
    const sexFashion = PlayerFigure.getAppearanceId(miniPlayer?.useAppearance, AppearanceType.Sex);
    // Collects the fields under the names that `playerRow` reads. The career, for one, goes in as
    // `model`.
    const figure = {
      id: baseInfo.playerId,
      miniPlayer,
      stage,
      model: career,
      sexFashion,
      mount,
      hiddenWeapon,
    };
    showPlayer(this.ui.stage.ui.roleModel, playerRow(figure), FIGURE_SCALE);
  }
}
