import { FileCacheManager } from "#core";
import { ChatObjType, ModelManager, parseJsonObject } from "#game";

export interface Mention {
  /** The mentioned player's id and server, joined by "_". */
  key: string;
  playName?: string;
  itemIndex?: string;
  channel?: string;
  ms?: string;
  servserTime?: string;
}

export class Mentions {
  /** Those that the player hasn't seen, by channel and then by the key that `add` makes. */
  open: Record<number, Record<string, Mention>> = {};
  /** By the same key. Stored, because the next login brings the latest messages again. */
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
