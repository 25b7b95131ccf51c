import { ViewManager } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType/ItemType";

/** What the window "EnumView" can list. */
enum Listed {
  Roles = 1,
  Pets = 2,
  Skills = 3,
}

/** By the number with which a link begins. */
const links: Record<number, (id: number) => void> = {
  1: (code) => TextJumpUtil.haddleItem(code),
  2: (tag) => ViewManager.open("EnumView", { openType: Listed.Pets, tag }),
  3: (quality) => ViewManager.open("EnumView", { openType: Listed.Roles, quality }),
  4: (quality) => ViewManager.open("EnumView", { openType: Listed.Pets, quality }),
  5: (quality) => ViewManager.open("EnumView", { openType: Listed.Skills, quality }),
};

/** For links in descriptions, such as "1:10001" for item 10001 and "3:5" for all heroes of quality 5. */
export class TextJumpUtil {
  static doJunmp(target: string) {
    const [kind, id] = target.split(":").map(Number);
    links[kind]?.(id);
  }

  /** Opens the details of the skill, pet or hero that an item stands for. */
  static haddleItem(code: number) {
    const { t_item, t_SkillEquip, t_Pet, t_Hero } = DynamicConfigData;

    switch (t_item?.[code]?.type) {
      case ItemType.Skill: {
        const config = rowOfItem(t_SkillEquip, code);
        return config && ViewManager.open("SkillUpgradeView", { index: 0, config, isTips: true });
      }
      case ItemType.Pet: {
        const config = rowOfItem(t_Pet, code);
        return config && ViewManager.open("PetUpgradeView", { index: 0, config, isTips: true });
      }
      case ItemType.Role: {
        const hero = rowOfItem(t_Hero, code);
        return hero && ViewManager.open("RoleInfoView", { heroId: hero.id });
      }
    }
  }
}

/** The first one, if several have this `itemId`. */
function rowOfItem<Row extends { itemId?: unknown }>(table: Record<number, Row> | undefined, item: number) {
  return Object.values(table ?? {}).find(({ itemId }) => Number(itemId) === item);
}
