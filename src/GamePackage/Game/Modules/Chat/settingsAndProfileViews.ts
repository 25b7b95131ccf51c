import { Dispatcher, LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  ModelManager,
  RollTips,
  showPlayerHead,
  windowOf,
} from "#game";
import type { ChatPlayer } from "./ChatHistory";

declare global {
  interface EventNames {
    /** Opens a private conversation with the sender of a chat message. */
    update_chatClientPrivte: [player: Partial<ChatPlayer>];
  }
}

/**
 * Which channels show a red dot for new messages. Only the switches for world and guild have an effect. Nothing opens
 * this window.
 */
export class ChatSettingView extends windowOf("Chat/ChatSettingView") {
  override _rootDepth = LayerDepth.FaceWindow;

  private get switches() {
    const { btn_choose1, btn_choose2, btn_choose3, btn_choose4, btn_choose5, btn_choose6 } = this.ui;
    return [btn_choose1, btn_choose2, btn_choose3, btn_choose4, btn_choose5, btn_choose6];
  }

  override _initUI() {
    const { friend, world, guild, system, Cross, WorldCross } = ModelManager.ChatModel.settings;
    const stored = [friend, world, guild, system, Cross, WorldCross];
    for (const [i, one] of this.switches.entries()) one.selected = stored[i] ?? false;
  }

  override _exit() {
    if (!this.inited) return;
    const [friend, world, guild, system, cross, worldCross] = this.switches.map(({ selected }) => selected);
    ModelManager.ChatModel.chatSetMessage(friend, world, guild, system, cross, worldCross);
  }
}

const FIGURE_SCALE = 0.42;

/** Small profile of a message's sender. Nothing opens this window. */
export class ChatPlayTipsView extends windowOf("Chat/ChatPlayTipsView") {
  override _rootDepth = LayerDepth.FaceWindow;

  override _initUI() {
    const { fromPlayTipsInfo: player } = ModelManager.ChatModel;
    const { figure, playerHead, txt_name, btn_private } = this.ui;
    const visitor = BindManager.bindRoleModelItem(figure);
    visitor.setData(undefined, 0, 0, player);
    visitor.setScale(FIGURE_SCALE);
    showPlayerHead(playerHead, { head: player.head, miniPlayer: player });
    txt_name.text = displayName(player);
    btn_private.addClickListener(() => {
      if (player.online === 0) RollTips.show(DynamicConfigData.Desc.descAuto63);
      else Dispatcher.dispatchEvent("update_chatClientPrivte", player);
      ViewManager.close("ChatPlayTipsView");
    });
  }
}
