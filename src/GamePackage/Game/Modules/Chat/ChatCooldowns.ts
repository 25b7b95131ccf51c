import { type ChatTypeI, DynamicConfigData, ModelManager } from "#game";

export class ChatCooldowns {
  /**
   * `end`: in seconds since 1970. `isOn`: whether the last message was really sent; if not, the player needn't wait.
   */
  private readonly byChannel = new Map<ChatTypeI, { end: number; isOn: boolean }>();

  /**
   * Whether the player has to wait. If not, prepares the next waiting time for `begin`. A channel without a row in
   * `t_Channel` is closed.
   */
  check(channel: ChatTypeI) {
    const { chatCd } = DynamicConfigData.t_Channel[channel] ?? {};
    if (chatCd === undefined) return true;
    if (this.left(channel) > 0) return true;
    this.byChannel.set(channel, { end: now() + chatCd, isOn: false });
    return false;
  }

  /** The player has sent a message. */
  begin(channel: ChatTypeI) {
    if (!this.byChannel.has(channel) || this.isOver(channel)) this.check(channel);
    const pause = this.byChannel.get(channel);
    if (pause) pause.isOn = true;
  }

  /** Seconds. */
  left(channel: ChatTypeI) {
    const pause = this.byChannel.get(channel);
    return pause?.isOn ? Math.max(0, Math.ceil(pause.end - now())) : 0;
  }

  private isOver(channel: ChatTypeI) {
    return (this.byChannel.get(channel)?.end ?? 0) <= now();
  }
}

const now = () => ModelManager.ServerTimeModel.getServerTimeMS() / 1000;
