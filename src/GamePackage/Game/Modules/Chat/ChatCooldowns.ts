import { type ChatTypeI, DynamicConfigData, ModelManager } from "#game";

/** After a line a player waits before the next, in each channel by itself. */
export class ChatCooldowns {
  /** By channel the second at which its pause ends; `isOn` once something was said. */
  private readonly byChannel = new Map<ChatTypeI, { end: number; isOn: boolean }>();

  /** Whether the player has to wait. Who needn't, and speaks now, waits from now on. A channel without a row is closed. */
  check(channel: ChatTypeI) {
    const { chatCd } = DynamicConfigData.t_Channel[channel] ?? {};
    if (chatCd === undefined) return true;
    if (this.left(channel) > 0) return true;
    this.byChannel.set(channel, { end: now() + chatCd, isOn: false });
    return false;
  }

  /** Something was said. */
  begin(channel: ChatTypeI) {
    if (!this.byChannel.has(channel) || this.isOver(channel)) this.check(channel);
    const pause = this.byChannel.get(channel);
    if (pause) pause.isOn = true;
  }

  /** Seconds to wait. */
  left(channel: ChatTypeI) {
    const pause = this.byChannel.get(channel);
    return pause?.isOn ? Math.max(0, Math.ceil(pause.end - now())) : 0;
  }

  private isOver(channel: ChatTypeI) {
    return (this.byChannel.get(channel)?.end ?? 0) <= now();
  }
}

const now = () => ModelManager.ServerTimeModel.getServerTimeMS() / 1000;
