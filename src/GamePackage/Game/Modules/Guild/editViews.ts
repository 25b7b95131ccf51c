/*
 * Lets the player change the guild's emblem, name and notice, each in a small window of its own or
 * together in `GuildEditView`. The windows start from the guild's record in `GuildModel`, check
 * the input, and have the model send it. Names and notices go through `BanTextUtil` before they
 * are sent. The small windows close when the server has replied, and the combined one also when
 * there was nothing to send.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  BanTextUtil,
  BindManager,
  clamp,
  DynamicConfigData,
  GuildPrivilegeType,
  ItemConfiger,
  isBlank,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  RollTips,
  resizeWindowPart,
} from "#game";
import { guildWindowOf } from "./guildWindowParts";
import { checkNameLength } from "./joinOrCreateGuildViews";
import { MAX_NOTICE_LENGTH } from "./sharedWithServer";

/**
 * Pages of the emblem control, counted from 0. The guild's `icon` counts from 1, so this file
 * subtracts 1 to show an emblem and adds 1 to send it.
 */
const EMBLEMS = [0, 1, 2, 3, 4];
/**
 * Limit in `GuildEditView` only; the notice's own window allows `MAX_NOTICE_LENGTH`.
 */
const SHORT_NOTICE = 20;
/** Pixels above and below the text, including those of the pen icon. */
const NOTICE_EDGES = 76;
/** With this height, the window still fits on the smallest screens. */
const MAX_NOTICE_HEIGHT = 640;

export class GuildEditHeadView extends guildWindowOf("Guild/GuildEditHeadView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { headList, btn_change } = this.ui;
    const { GuildModel: model } = ModelManager;
    headList.fill(EMBLEMS, (choice, icon) => choice.setPages({ icon }));
    // Icon 3 selects index 2. Without a record the first emblem is selected.
    headList.selectedIndex = (model.getGuildInfo()?.icon ?? 1) - 1;
    btn_change.addClickListener(() =>
      model.reqChangeHead(
        headList.selectedIndex + 1,
        this.whileOpen(() => this.closeView()),
      ),
    );
  }
}

export class GuildEditNameView extends guildWindowOf("Guild/GuildEditNameView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { hall, input_name, costItem, btn_ok } = this.ui;
    const input = BindManager.bindTextInput(input_name);
    const [{ type, code, amount }] = DynamicConfigData.t_FactionConst[0].nameCost;
    const guild = ModelManager.GuildModel.getGuildInfo();
    hall.ui.flag.setPages({ icon: (guild?.icon ?? 1) - 1 });
    input.setText(guild?.name ?? "");
    // Warns while the player types but doesn't block the button, so `rename` checks the length
    // again.
    input.onChanged(checkNameLength);
    BindManager.bindCostItem(costItem).setData(type, code, amount, true);
    btn_ok.addClickListener(() => this.confirmRename(input.getText()));
  }

  /**
   * Asks for consent to the price before anything else happens. Only a blank name is refused
   * beforehand; length, means and banned words are checked after the player has agreed.
   */
  private confirmRename(name: string) {
    const { guild_tips21, guild_rename_tip } = DynamicConfigData.Desc;
    if (isBlank(name)) return RollTips.show(guild_tips21);
    const [{ type, code, amount }] = DynamicConfigData.t_FactionConst[0].nameCost;
    const price = `${amount}${ItemConfiger.getItemNameByCode(code, type)}`;
    Alert.show({
      text: StringUtil.format(guild_rename_tip, price),
      type: "yes_no",
      onYes: this.whileOpen(() => this.rename(name)),
    });
  }

  private rename(name: string) {
    if (!checkNameLength(name)) return;
    // Checked only after the dialog, as the player's means may have changed while it was open.
    if (!ModelManager.PlayerModel.isCostEnough(DynamicConfigData.t_FactionConst[0].nameCost)) return;
    const onRenamed = this.whileOpen(() => {
      RollTips.show(DynamicConfigData.Desc.player_changesuccess);
      this.closeView();
    });
    // The request goes out from the callback, that is, only for a name that passes the check.
    BanTextUtil.ifAllowed(name, () => ModelManager.GuildModel.reqGuildRename(name, onRenamed));
  }
}

export class GuildEditNoticeView extends guildWindowOf("Guild/GuildEditNoticeView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _initUI() {
    const { txtnotice, signature, btn_ok } = this.ui;
    const { txt_input, txt_show } = txtnotice.ui;
    // Read before `bindTextInput` and put back after it, so that binding can't leave another size
    // behind.
    const typedSize = txt_input.fontSize;
    const input = BindManager.bindTextInput(txtnotice);
    // A long notice must be visible while it is typed.
    txt_input.fontSize = typedSize;
    const { guild_tips19, Roll_Tip12, Roll_Tip13 } = DynamicConfigData.Desc;
    const guild = ModelManager.GuildModel.getGuildInfo();
    // `||` rather than `??`, so that an empty notice shows the default text too.
    input.setText(guild?.notice || guild_tips19);
    // While the player types, both texts are as high as the frame. Otherwise they grow with the
    // text so that it can be scrolled: with a frame of 300 and a text of 450, they get 450.
    const setHeight = (isTyping: boolean) => {
      const { height } = txtnotice;
      txt_show.height = height;
      // The device's text field, which covers the input while the player types, scrolls by itself.
      txt_show.height = txt_input.height = isTyping ? height : Math.max(height, txt_show.textHeight);
      // The height has changed, so a former scroll position may no longer fit.
      txtnotice.scrollPane?.scrollTop();
    };
    // Has to follow `setText`, since it measures the text.
    setHeight(false);
    input.onInputBegin(() => setHeight(true));
    input.onInputEnd(() => setHeight(false));
    signature.ui.txt_guild.text = guild?.name ?? "";
    signature.ui.emblem.setPages({ icon: (guild?.icon ?? 1) - 1 });
    const onChanged = this.whileOpen(() => {
      this.closeView();
      RollTips.show(Roll_Tip13);
    });
    btn_ok.addClickListener(() => {
      const notice = input.getText();
      // Spreading counts code points, so an emoji made of a surrogate pair counts once. A blank
      // notice and one that is too long get the same toast.
      if (isBlank(notice) || [...notice].length > MAX_NOTICE_LENGTH) return RollTips.show(Roll_Tip12);
      // What is sent is the text the filter hands back, not the one typed.
      BanTextUtil.filterStringAsync(notice, (allowed) =>
        ModelManager.GuildModel.reqChangeNotice(allowed, onChanged),
      );
    });
  }
}

/** Emblem, name and notice in one window. No button of the game opens it. */
export class GuildEditView extends guildWindowOf("Guild/GuildEditView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;
  /** As the window last wrote it into the input field. */
  private oldNotice = "";

  override _initUI() {
    this.GuildEditView_updateHead();
  }

  GuildInfo_update() {
    this.ui.emblem.ui.headItem.setPages({ icon: this.icon - 1 });
  }

  private get icon() {
    return this.model.getGuildInfo()?.icon ?? 1;
  }

  /**
   * Binds anew at each use, so repeated bindings of this field must act on the same input.
   */
  private get notice() {
    return BindManager.bindTextInput(this.ui.telling.ui.input_notice);
  }

  /**
   * Runs when the window opens and again after `reqGuildRename`, and writes emblem, name and
   * notice from the model.
   */
  GuildEditView_updateHead() {
    const guild = this.model.getGuildInfo();
    this.GuildInfo_update();
    BindManager.bindTextInput(this.ui.naming.ui.input_name).setText(guild?.name ?? "");
    // Includes the default text, so that `save` doesn't take an untouched default for a new
    // notice.
    this.oldNotice = guild?.notice || DynamicConfigData.Desc.guild_tips19;
    this.notice.setText(this.oldNotice);
    const { input_notice, btn_copy1 } = this.ui.telling.ui;
    const mayWrite = this.model.getMyLimitById(GuildPrivilegeType.Notice);
    // Without the right to write, the field is locked and the button over it takes the taps, to
    // explain why.
    this.notice.setEnabled(mayWrite);
    // A tap must reach the input field behind this button.
    btn_copy1.touchable = !mayWrite;
    const needed = input_notice.ui.txt_show.textHeight + NOTICE_EDGES;
    // A text 200 high needs 276, unless the designed height is greater; one of 600 would need 676
    // and gets 640.
    resizeWindowPart(input_notice, clamp(needed, input_notice.sourceHeight, MAX_NOTICE_HEIGHT));
  }

  override _initEvent() {
    const { emblem, naming, telling, btn_ok } = this.ui;
    // The buttons look the same for everybody, so the right is checked at the tap, and a toast
    // answers those who lack it.
    const runIfAllowed = (isAllowed: boolean, act: () => void) =>
      isAllowed ? act() : RollTips.show(DynamicConfigData.Desc.guild_tips20);
    emblem.ui.btn_refresh.addClickListener(() =>
      runIfAllowed(this.model.getMyLimitById(GuildPrivilegeType.Icon), () =>
        ViewManager.open("GuildEditHeadView", KEEP_OPENER_VISIBLE),
      ),
    );
    naming.ui.btn_editName.addClickListener(() =>
      runIfAllowed(this.model.isLeader(), () => ViewManager.open("GuildEditNameView", KEEP_OPENER_VISIBLE)),
    );
    telling.ui.btn_copy1.addClickListener(() => RollTips.show(DynamicConfigData.Desc.guild_tips20));
    this.notice.onChanged((text) => this.checkLength(text));
    btn_ok.addClickListener(() => this.save(this.notice.getText()));
  }

  /**
   * Serves both as a warning while typing and as the condition for saving. Exactly 20 still
   * passes.
   */
  private checkLength(notice: string) {
    if (notice.length <= SHORT_NOTICE) return true;
    RollTips.show(StringUtil.format(DynamicConfigData.Desc.guild_tips26, SHORT_NOTICE));
    return false;
  }

  private save(notice: string) {
    if (!this.checkLength(notice)) return;
    // `hasChanged` is false if no request was needed; the window then closes without claiming
    // success.
    const onEnd = this.whileOpen((hasChanged: boolean) => {
      this.closeView();
      if (hasChanged) RollTips.show(DynamicConfigData.Desc.player_changesuccess);
    });
    // An unchanged notice isn't sent: another officer may have written a new one meanwhile.
    const isUntouched = notice === this.oldNotice;
    // `reqEditGuild` skips an undefined notice, and as this window sends no icon, an untouched
    // notice ends without a request.
    const send = () => this.model.reqEditGuild({ notice: isUntouched ? undefined : notice }, onEnd);
    // An empty notice has no words to check, so it is sent directly.
    if (notice === "") send();
    else BanTextUtil.ifAllowed(notice, send);
  }
}
