import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { TextTranslateType } from "../../Configs/GameDefType/TextTranslateType";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";

/** Fills in what the server leaves to the client's tables: names of items, heroes and the like. */
export class TranslationManager {
  /** Replaces each "<lang><p>kind</p><p>code</p><p>text</p></lang>". One that means nothing stays. */
  static translateSpecialText(text: string) {
    return text.replace(/<lang>((?:<p>.*?<\/p>)+)<\/lang>/g, (tag, pieces: string) => {
      const [kind, code, rest] = pieces.slice("<p>".length, -"</p>".length).split("</p><p>");
      const meaning = translate(Number(kind), Number(code), rest);
      if (!meaning) console.error("nothing to show for", text);
      return meaning || tag;
    });
  }
}

function translate(kind: TextTranslateType, code: number, text?: string): string | undefined {
  switch (kind) {
    case TextTranslateType.Text:
      return DynamicConfigData.t_TextCode?.[code]?.text;
    case TextTranslateType.Item:
    case TextTranslateType.Money:
      return itemName(code);
    case TextTranslateType.Hero:
      return DynamicConfigData.t_Hero?.[code]?.name;
    case TextTranslateType.Activity:
      return text;
  }
}

/** Chat shows magic equipment as a link to it. */
function itemName(code: number) {
  const name = ItemConfiger.getItemNameByCode(code);
  const isEquipment = DynamicConfigData.t_item?.[code]?.type === ItemType.GodEquip;
  return name && isEquipment ? `<MsgObj>ITEM,3,${code},1,${name}</MsgObj>` : name;
}
