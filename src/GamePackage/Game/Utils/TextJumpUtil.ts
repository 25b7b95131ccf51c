/*
 * Opens the view that a text link of the form "kind:id" points to. The kind picks a function from
 * a table, which either opens a list with a filter or, for items, goes on to choose a detail view
 * by the item's type. Whatever can't be resolved opens nothing.
 */
import { ViewManager } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";

/**
 * Sent to EnumView as openType. These numbers differ from the kinds in a link: kind 3 opens list
 * 1.
 */
enum Listed {
  Roles = 1,
  Pets = 2,
  Skills = 3,
}

const openByKind: Record<number, (id: number) => void> = {
  1: (code) => TextJumpUtil.haddleItem(code),
  2: (tag) => ViewManager.open("EnumView", { openType: Listed.Pets, tag }),
  3: (quality) => ViewManager.open("EnumView", { openType: Listed.Roles, quality }),
  4: (quality) => ViewManager.open("EnumView", { openType: Listed.Pets, quality }),
  5: (quality) => ViewManager.open("EnumView", { openType: Listed.Skills, quality }),
};

/** For links in descriptions, such as "1:10001" for item 10001 and "3:5" for all heroes of quality 5. */
export class TextJumpUtil {
  static doJunmp(target: string) {
    // "3:5" becomes 3 and 5. A kind that is no number gives NaN, which has no entry, so the link
    // does nothing.
    const [kind, id] = target.split(":").map(Number);
    openByKind[kind]?.(id);
  }

  static haddleItem(code: number) {
    // A code without a row gives undefined, which matches no case.
    switch (DynamicConfigData.t_item?.[code]?.type) {
      case ItemType.Skill: {
        const config = ItemConfiger.getSkillInfoByItemCode(code);
        return config && ViewManager.open("SkillUpgradeView", { index: 0, config, isTips: true });
      }
      case ItemType.Pet: {
        const config = ItemConfiger.getPetInfoByItemCode(code);
        return config && ViewManager.open("PetUpgradeView", { index: 0, config, isTips: true });
      }
      case ItemType.Role: {
        const hero = ItemConfiger.getHeroInfoByItemCode(code);
        return hero && ViewManager.open("RoleInfoView", { heroId: hero.id });
      }
    }
  }
}
