/*
 * Fills the parts of a screen that show a player: name, head, combat power and figure. Names are
 * shortened first and escaped afterwards. A ranking row may have its data in its own fields or in
 * `miniPlayer`; `playerRow` copies the latter to the former, where `showPlayerBody` looks for the
 * mount, the weapon and the career. `showPlayer` builds on `showPlayerBody` and adds stage and
 * title, but only if there is a figure. What belongs to the user is read from `ModelManager` at
 * the time of each call.
 */
import { StringUtil } from "#core";
import { escapeMarkup, type Part, type UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import type { RankType } from "../../Configs/GameDefType/RankType";
import { ConstConfiger } from "../ConfigReaders/ConstConfiger";
import { RankConfiger } from "../ConfigReaders/RankConfiger";
import { pictures } from "../Consts/pictures";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { BigNumUtil } from "../Utils/BigNumUtil";
import { ColorUtil } from "../Utils/ColorUtil";
import { PlayerFigure } from "../Utils/PlayerFigure";
import type { Appearance } from "../Utils/SpineUtil";

type RankRow = Records["RankRow"];

/** Lets three players fit side by side. */
const TITLE_SCALE = 0.76;

export const isOwnRow = (row?: Pick<RankRow, "id">) => row?.id === ModelManager.PlayerModel.userid;

export function showRivalPower(
  label: { text: string; color: string },
  combat = "0",
  colors: Record<"green" | "red", string> = ColorUtil.textColorStr_Light,
) {
  // Equal power counts as weaker too, so a tie is shown in green.
  const isWeaker = BigNumUtil.BigNumCompare(ModelManager.PlayerRoleModel.combat, combat) >= 0;
  label.text = BigNumUtil.bigStrToChinese(combat);
  label.color = colors[isWeaker ? "green" : "red"];
}

/**
 * In Latin letters; Chinese characters count as two. Names chosen in the game are shorter, but those taken from
 * platforms may not be.
 */
const MAX_NAME_WIDTH = 16;
const ELLIPSIS = "...";

/**
 * "Alexander the Great" is 19 wide, so letters are dropped until "Alexander the" (13) is left;
 * with the dots it is exactly 16 wide.
 */
export function shortName(name: string) {
  // Splits by code points, not UTF-16 units, so that `pop` removes a whole emoji instead of
  // leaving half a surrogate pair.
  const letters = [...name];
  const isLonger = (maxLength: number) => StringUtil.getStringLen(letters.join("")) > maxLength;
  if (!isLonger(MAX_NAME_WIDTH)) return name;
  // Leaves room for the dots. The result can be narrower than the maximum: Chinese characters go
  // two at a time, from 14 to 12, which gives 15 with the dots.
  while (isLonger(MAX_NAME_WIDTH - ELLIPSIS.length)) letters.pop();
  return letters.join("") + ELLIPSIS;
}

/**
 * Escaping comes last: otherwise the escapes would count towards the width, and the cut could
 * split one. A player without a name gets the configured initial name, but a missing player gives
 * an empty text.
 */
export const displayName = (player?: { name?: string }) =>
  player ? escapeMarkup(shortName(player.name || ConstConfiger.getValueStrByKey("InitialName"))) : "";

export const ownDisplayName = () => displayName({ name: ModelManager.PlayerModel.username });

export function showPlayerHead(
  cell: Part<"UIPublic/PlayerCell">,
  { head, miniPlayer }: { head?: string; miniPlayer?: { head?: string; useAppearance?: Appearance } },
) {
  // The row's own `head` takes precedence. Because of `??`, even an empty one does.
  BindManager.bindPlayerCell(cell).setAppearanceData(miniPlayer?.useAppearance, head ?? miniPlayer?.head);
}

/** Copies what `miniPlayer` says to the row's own fields. */
export function playerRow(row: RankRow, type?: RankType) {
  // The row itself is changed and returned, not a copy.
  if (!row.miniPlayer) return row;
  const { name, serverId, head, combat, grade, level, career, useAppearance } = row.miniPlayer;
  const worn = (slot: AppearanceType) => PlayerFigure.getAppearanceId(useAppearance, slot);
  // In rankings of guilds `name` is left undefined, so the filter below drops it and the row keeps
  // the name it has.
  const summary: Partial<RankRow> = {
    serverId,
    head,
    combat,
    grade,
    level,
    name: type && RankConfiger.isOfGuilds(type) ? undefined : name,
    model: career,
    mount: worn(AppearanceType.Mount),
    hiddenWeapon: worn(AppearanceType.Artifact),
    fashionable: worn(AppearanceType.Fashion),
    sexFashion: worn(AppearanceType.Sex),
  };
  // Without the filter, values that are missing, 0 or empty would overwrite what the row already
  // has.
  return Object.assign(row, Object.fromEntries(Object.entries(summary).filter(([, value]) => value)));
}

/**
 * Tag of the click listener, by which a later call finds and removes the one set before.
 */
export const ROW_TAP = 99;

export function openProfileOnTap(target: UIObject, row?: RankRow) {
  // Has to come before the check of the id: a target reused for an empty row would otherwise still
  // open the previous player's profile.
  target.removeClickListener(ROW_TAP);
  if (!row?.id) return;
  target.addClickListener(() => {
    const { PlayerModel, LoginModel } = ModelManager;
    // Compared when tapped, not when the listener is added. Rows without a server are taken to be
    // from the user's own.
    if (!isOwnRow(row)) PlayerModel.openPlayerInfo(row.serverId || LoginModel.getUnitServerId(), row.id);
  }, ROW_TAP);
}

export function showClickablePlayerHead(cell: Part<"UIPublic/PlayerCell">, row: RankRow) {
  showPlayerHead(cell, row);
  openProfileOnTap(cell, row);
}

/** Without title and stage. A negative scale makes the figure face left. */
export function showPlayerBody(
  holder: Part<"UIPublic/RoleModelItem">,
  row: RankRow | undefined,
  scale: number,
) {
  // Without a row or a skeleton the holder is hidden and the result is undefined, which callers
  // have to expect.
  const skeleton = row && PlayerFigure.getSpineName(row);
  holder.visible = !!skeleton;
  if (!row || !skeleton) return undefined;
  const figure = BindManager.bindRoleModelItem(holder);
  const { miniPlayer, model: useId } = row;
  // `useAppearance` doesn't always contain the career, which decides the clothes and the weapon.
  const career = { [AppearanceType.Career]: { type: AppearanceType.Career, useId } };
  // The order matters: a career contained in `useAppearance` replaces the one made from the row's
  // `model`.
  const player = miniPlayer && { useAppearance: { ...career, ...miniPlayer.useAppearance } };
  figure.setData(skeleton, row.mount, row.hiddenWeapon, player, true);
  // A mounted figure is 1.5 times as high as one on foot.
  figure.setScale(row.mount ? (2 / 3) * scale : scale);
  return figure;
}

interface HeroCard {
  ui: {
    name: { text: string };
    level: { text: string };
    stone: { url: string };
    model: Part<"UIPublic/RoleModelItem">;
  };
}

const SCALE_ON_CARD = { standing: 0.27, riding: 0.175 };

/** Place of the stage: below the feet it would cover a mount's legs. */
const BESIDE_FEET = { x: 122, y: 232 };

/** In a list for choosing a team, with the companions that come along. */
export function showHeroCard({ ui }: HeroCard, { id, level, stage }: Records["RoleRecord"], backId = 0) {
  const { name, model, quality } = DynamicConfigData.t_Hero[id];
  ui.name.text = name;
  ui.level.text = level + DynamicConfigData.Desc.common_level_1;
  ui.stone.url = pictures.pedestal(quality);
  const figure = BindManager.bindRoleModelItem(ui.model);
  // The hero is shown with the user's own mount and artifact. Whether there is a mount also
  // decides the scale.
  const mountId = PlayerFigure.ownPart(AppearanceType.Mount);
  figure.setHero(model, mountId, PlayerFigure.ownPart(AppearanceType.Artifact), backId);
  figure.setScale(mountId ? SCALE_ON_CARD.riding : SCALE_ON_CARD.standing);
  figure.setStageLevel(stage);
  ui.model.ui.stageItem.setPosition(BESIDE_FEET.x, BESIDE_FEET.y);
}

export function showPlayer(holder: Part<"UIPublic/RoleModelItem">, row: RankRow | undefined, scale: number) {
  const figure = showPlayerBody(holder, row, scale);
  if (!row || !figure) return;
  figure.setStageLevel(row.stage);
  figure.showAppearanceTitle();
  for (const part of [holder.ui.designation, holder.ui.txt_designation])
    part.setScale(TITLE_SCALE, TITLE_SCALE);
}
