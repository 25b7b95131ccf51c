/*
 * Replaces placeholders in texts with words from the config tables. The public method finds each
 * placeholder and splits it into kind, code and optional text, then translate picks the source by
 * kind. For chat, linkTo may wrap an item's name in a link. An empty result tells the public
 * method to keep the placeholder and log the whole text.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { TextTranslateType } from "../../Configs/GameDefType/TextTranslateType";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";

export class TranslationManager {
  /**
   * Replaces each placeholder "<lang><p>kind</p><p>code</p><p>text</p></lang>" with the text that it stands for.
   * Unknown placeholders are left as they are. In the chat, magic equipment becomes a link.
   */
  static translateSpecialText(text: string, inChat = false) {
    // The dot doesn't match line breaks, so a placeholder with one inside stays as it is, without
    // an error.
    return text.replace(/<lang>((?:<p>.*?<\/p>)+)<\/lang>/g, (tag, pieces: string) => {
      // With the outer marks cut off first, the split leaves bare pieces, such as "4" and "7" for
      // hero 7.
      const [kind, code, rest] = pieces.slice("<p>".length, -"</p>".length).split("</p><p>");
      const meaning = translate(Number(kind), Number(code), rest, inChat);
      if (!meaning) console.error("unknown placeholder in a text of the server:", text);
      return meaning || tag;
    });
  }
}

function translate(
  kind: TextTranslateType,
  code: number,
  text: string | undefined,
  inChat: boolean,
): string | undefined {
  switch (kind) {
    case TextTranslateType.Text:
      return DynamicConfigData.t_TextCode?.[code]?.text;
    case TextTranslateType.Item:
    case TextTranslateType.Money:
      return inChat ? linkTo(code) : ItemConfiger.getItemNameByCode(code);
    case TextTranslateType.Hero:
      return DynamicConfigData.t_Hero?.[code]?.name;
    case TextTranslateType.Activity:
      // The words come with the placeholder itself, so the code isn't looked up.
      return text;
  }
}

function linkTo(code: number) {
  const name = ItemConfiger.getItemNameByCode(code);
  const isEquipment = DynamicConfigData.t_item?.[code]?.type === ItemType.GodEquip;
  // Without a name there is no link, and the undefined result keeps the placeholder.
  return name && isEquipment ? `<MsgObj>ITEM,3,${code},1,${name}</MsgObj>` : name;
}
