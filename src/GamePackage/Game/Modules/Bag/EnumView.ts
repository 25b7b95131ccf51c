import { LayerDepth } from "#core";
import {
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  qualityName,
  type SkillOrPetModel,
  showFragment,
  showProgress,
  textOf,
  windowOf,
} from "#game";
import type { Part } from "#uikit";

interface Entry {
  itemId: number;
  quality: number;
  /** The pet's types; undefined for heroes and skills. */
  tag?: readonly number[];
  /** Undefined if not owned. */
  level?: number;
  isInUse: boolean;
}

interface Kind {
  name: "common_role" | "common_pet" | "common_skill";
  entries(): Entry[];
  /** Fragments needed for each level; heroes need none. */
  levels?(): Record<number, { cost: number } | undefined>;
}

const entriesOf = (roster: SkillOrPetModel) =>
  Object.values(roster.rows).map((row) => ({
    ...row,
    level: roster.levelOf(row.id) || undefined,
    isInUse: roster.positionOf(row.id) !== undefined,
  }));

/** By `openType`. */
const kinds: Record<number, Kind | undefined> = {
  1: {
    name: "common_role",
    entries() {
      const { id: current, roleData } = ModelManager.PlayerRoleModel.roleInfo;
      return Object.values(DynamicConfigData.t_Hero).map((hero) => ({
        ...hero,
        level: roleData[hero.id]?.level,
        isInUse: hero.id === current,
      }));
    },
  },
  2: {
    name: "common_pet",
    entries: () => entriesOf(ModelManager.PetModel),
    levels: () => DynamicConfigData.t_PetLevel,
  },
  3: {
    name: "common_skill",
    entries: () => entriesOf(ModelManager.SkillEquipModel),
    levels: () => DynamicConfigData.t_SkillEquipLevel,
  },
};

/** Cuts through a row, to show that the list continues. */
const MAX_HEIGHT = 680;

/**
 * Lists all heroes, pets or skills of a quality, or all pets of a type. Opened by links in descriptions, and by the
 * types on a pet's card.
 */
export class EnumView extends windowOf("TextJump/EnumView") {
  declare _args: { openType: number; quality?: number | string; tag?: number | string };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    this.ui.list.isAsyncInit = false;
    this.ui.list.setArrow({ bottomArrowp: this.ui.more });
    this.show();
  }

  /** For another link while the window is open, such as one in the description of a listed pet. */
  override _showOpenView(args: this["_args"]) {
    this._args = args;
    this.show();
  }

  private show() {
    const [quality, tag] = [Number(this._args.quality), Number(this._args.tag)];
    const kind = kinds[this._args.openType];
    const entries = kind
      ?.entries()
      .filter((one) => (quality ? one.quality === quality : one.tag?.includes(tag)));
    const { frame, list } = this.ui;
    if (quality && kind) frame.text = qualityName(quality) + DynamicConfigData.Desc[kind.name];
    else frame.text = tag ? textOf(`pet_type${tag}`) : "";
    this.setPages({ empty: entries?.length ? "no" : "yes" });
    if (!kind || !entries?.length) return;
    list.fill(entries, (row, entry) => showEntry(row, entry, kind));
    this.fitFrame();
  }

  private fitFrame() {
    const { frame, list } = this.ui;
    list.ensureBoundsCorrect();
    const growth = Math.min(list.scrollPane?.contentHeight ?? 0, MAX_HEIGHT) - list.height;
    for (const part of [frame, list]) {
      part.height += growth;
      part.y -= growth / 2;
    }
  }
}

function showEntry(row: Part<"TextJump/Entry">, { itemId, quality, level, isInUse }: Entry, kind: Kind) {
  const { ui } = row;
  const levels = kind.levels?.();
  showFragment(ui.itemCell, itemId).setClickable(true);
  ui.txt_name.text = ItemConfiger.getItemNameByCode(itemId);
  ui.inUse.visible = isInUse;
  const shownLevel = level ?? (levels && 1);
  ui.txt_level.text = shownLevel ? shownLevel + DynamicConfigData.Desc.common_level_1 : "";
  row.setPages({
    kind: levels ? "copies" : "role",
    state: !level ? "missing" : isInUse && levels ? "inSquad" : "owned",
  });
  ui.txt_quality.text = qualityName(quality);
  if (!levels || !shownLevel) return;
  const needed = (levels[shownLevel] ?? levels[shownLevel - 1])?.cost ?? 0;
  showProgress(ui.copies, ModelManager.PackModel.getItemsFromAllPackByCode(itemId), needed);
}
