// How a player is shown who stands in a row of a board, or anywhere else.

import { StringUtil } from "#core";
import { escapeMarkup, type Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ConstConfiger } from "../ConfigReaders/ConstConfiger";
import { pictures } from "../Consts/pictures";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { BigNumUtil } from "../Utils/BigNumUtil";
import { ColorUtil } from "../Utils/ColorUtil";
import { PlayerFigure } from "../Utils/PlayerFigure";
import type { Appearance } from "../Utils/SpineUtil";

type RankRow = Records["RankRow"];

/** Three stand side by side. */
const TITLE_SCALE = 0.76;

export const isOwnRow = (row?: Pick<RankRow, "id">) => row?.id === ModelManager.PlayerModel.userid;

/** Green for whom the player is as strong as. */
export function showRivalPower(
  label: { text: string; color: string },
  combat = "0",
  colors: Record<"green" | "red", string> = ColorUtil.textColorStr_Light,
) {
  const isWeaker = BigNumUtil.BigNumCompare(ModelManager.PlayerRoleModel.combat, combat) >= 0;
  label.text = BigNumUtil.bigStrToChinese(combat);
  label.color = colors[isWeaker ? "green" : "red"];
}

/** Latin letters, of which others take two. Who chooses a name takes less room, but platforms hand over longer ones. */
const NAME_ROOM = 16;
const CUT = "...";

/** A name as written, unless it is so long that it has no room anywhere. */
export function shortName(name: string) {
  const letters = [...name];
  const isLonger = (room: number) => StringUtil.getStringLen(letters.join("")) > room;
  if (!isLonger(NAME_ROOM)) return name;
  while (isLonger(NAME_ROOM - CUT.length)) letters.pop();
  return letters.join("") + CUT;
}

/** A player's name for any text. Who has chosen none goes by the one that all begin with. */
export const displayName = (player?: { name?: string }) =>
  player ? escapeMarkup(shortName(player.name || ConstConfiger.getValueStrByKey("InitialName"))) : "";

export const ownDisplayName = () => displayName({ name: ModelManager.PlayerModel.username });

/** The head that a player has chosen, unless a look replaces it. */
export function showPlayerHead(
  cell: Part<"UIPublic/PlayerCell">,
  { head, miniPlayer }: { head?: string; miniPlayer?: { head?: string; useAppearance?: Appearance } },
) {
  BindManager.bindPlayerCell(cell).setAppearanceData(miniPlayer?.useAppearance, head ?? miniPlayer?.head);
}

/** A head that opens its player's panel. */
export function showClickablePlayerHead(cell: Part<"UIPublic/PlayerCell">, row: RankRow) {
  showPlayerHead(cell, row);
  ModelManager.RankModel.setClick(cell, row);
}

/** A row's player without title and stage; below 0 they look the other way. */
export function showPlayerBody(
  holder: Part<"UIPublic/RoleModelItem">,
  row: RankRow | undefined,
  scale: number,
) {
  const skeleton = row && PlayerFigure.getSpineName(row);
  holder.visible = !!skeleton;
  if (!row || !skeleton) return undefined;
  const figure = BindManager.bindRoleModelItem(holder);
  figure.setData(skeleton, row.mount, row.hiddenWeapon, row.miniPlayer, true);
  // A rider is half as high again.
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

/** At these a hero fits a card, on foot and mounted. */
const ON_CARD = { standing: 0.27, riding: 0.175 };

/** One of the player's heroes in a list to choose a team from, with the companions that go along. */
export function showHeroCard(
  { ui }: HeroCard,
  { id, level, stage }: Records["RoleRecord"],
  backId = 0,
  scales = ON_CARD,
) {
  const { MountModel, HiddenWeaponsModel } = ModelManager;
  const { name, model, quality } = DynamicConfigData.t_Hero[id];
  ui.name.text = name;
  ui.level.text = level + DynamicConfigData.Desc.common_level_1;
  ui.stone.url = pictures.pedestal(quality);
  const figure = BindManager.bindRoleModelItem(ui.model);
  figure.setHero(model, MountModel.wornId, HiddenWeaponsModel.wornId, backId);
  figure.setScale(MountModel.wornId ? scales.riding : scales.standing);
  figure.setStageLevel(stage);
}

/** The whole figure of a row's player; hidden without one. Below 0 the scale makes it look left. */
export function showPlayer(holder: Part<"UIPublic/RoleModelItem">, row: RankRow | undefined, scale: number) {
  const figure = showPlayerBody(holder, row, scale);
  if (!row || !figure) return;
  figure.setStageLevel(row.stage);
  figure.showAppearanceTitle();
  for (const part of [holder.ui.designation, holder.ui.txt_designation])
    part.setScale(TITLE_SCALE, TITLE_SCALE);
}
