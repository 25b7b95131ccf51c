import { FileCacheManager } from "#core";
import { ChatObjType, ModelManager, parseJsonObject } from "#game";

export interface Mention {
  /** Identifies the mentioned player: their id and server, joined by "_". */
  key: string;
  playName?: string;
  itemIndex?: string;
  channel?: string;
  ms?: string;
  servserTime?: string;
}

/** Chat messages that mention the player ("@name") and that they haven't seen yet. */
export class Mentions {
  /** Chat messages with mentions that the player hasn't seen, by channel and then by the mention's key. */
  open: Record<number, Record<string, Mention>> = {};
  /** Keys of the mentions in chat messages that the player has seen, so that they aren't added again. */
  seen: Partial<Record<string, boolean>> = {};

  private get file() {
    return `private_atMeMsgInfo${ModelManager.PlayerModel.userid}`;
  }

  load() {
    this.seen = parseJsonObject(FileCacheManager.getStringForKey(this.file, "", false, true));
  }

  store() {
    FileCacheManager.setStringForKey(this.file, JSON.stringify(this.seen), false, true);
  }

  take(text = "") {
    for (const [, linkCode] of text.matchAll(/<MsgObj>([^<>]*)<\/MsgObj>/g)) this.read(linkCode);
  }

  /**
   * Reads one link in a chat message, and adds it if it mentions the player. `linkCode` is the text between the
   * link's marks.
   */
  read(linkCode: string) {
    const { PlayerModel, LoginModel } = ModelManager;
    const own = `${PlayerModel.userid}_${LoginModel.getUnitServerId()}`;
    const [kind, key, playName, itemIndex, channel, ms, servserTime] = linkCode.split(",");
    if (kind === ChatObjType.ATOTHER && key === own)
      this.add({ key, playName, itemIndex, channel, ms, servserTime });
  }

  add(mention: Mention) {
    const key = `${mention.key}_${mention.itemIndex}_${mention.ms}`;
    if (!this.seen[key]) (this.open[Number(mention.channel) || 0] ??= {})[key] = mention;
  }

  dismiss(channel: number, key: string) {
    delete this.open[channel]?.[key];
    this.seen[key] = true;
  }
}
