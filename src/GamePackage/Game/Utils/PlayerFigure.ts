import type { SpineObj } from "#core";
import { Node } from "#engine";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import type { TimerOwner } from "../FMVC/Core/BindView";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { SpineManager } from "../Manager/SpineManager";
import { addSkeleton } from "../UI/effectsAndFigures";
import {
  type Appearance,
  backScale,
  Face,
  FIRST_CAREER,
  RoleSpineCompleteTag,
  SpineDepth,
  type SpineHolder,
  SpineUtil,
} from "./SpineUtil";

/** Body, mount, hidden weapon, back decoration and magic equipment's light; 0 for a missing part. */
export type FigureParts = (SpineObj | 0 | null | undefined)[];

/** Seconds after the body has loaded, in which the other parts get to their places. */
export const SETTLING = 0.3;

const { Career, Fashion, Sex, Mount, Artifact, Back, GodEquip1 } = AppearanceType;
const BACK_INDEX = 3;
const SMALL = [0.4, 0.4, 0.4, 0.4];
/** Default scale in ten-thousandths. */
const SMALL_BACK = 4000;

/** An id passed for a part overrides the one worn. */
export class PlayerFigure {
  /** For a player's body. "" if the tables don't contain it, undefined if the row names none. */
  static getSpineName(row: Pick<Records["RankRow"], "fashionable" | "sexFashion" | "model">) {
    const { AppearanceActive, t_Career } = DynamicConfigData;
    if (row.fashionable) return AppearanceActive[Fashion]?.[row.fashionable]?.spine ?? "";
    if (row.sexFashion) return AppearanceActive[Sex]?.[row.sexFashion]?.spine ?? "";
    return row.model ? (t_Career[row.model]?.spine ?? "") : undefined;
  }

  static getAppearanceId(worn: Appearance | undefined, slot: AppearanceType) {
    return worn?.[slot]?.useId ?? 0;
  }

  static ownPart(slot: AppearanceType) {
    return PlayerFigure.getAppearanceId(ModelManager.PlayerModel.useAppearance, slot);
  }

  static getAppearanceLevel(worn: Appearance | undefined, slot: AppearanceType) {
    return worn?.[slot]?.level || 1;
  }

  /**
   * Replaces everything on the holder. The back decoration is added once the body has loaded, and is then put into the
   * returned list.
   */
  static addSpines(holder: SpineHolder, worn?: Appearance): FigureParts {
    const node = holder instanceof Node ? holder : holder.node;
    if (!node?.isValid) {
      console.log("无效的节点");
      return [];
    }
    for (const child of [...node.children]) child.destroy();
    const body = PlayerFigure.addPlayer(holder, worn);
    const mount = PlayerFigure.addMount(holder, body, worn);
    const weapon = PlayerFigure.addHiddenWeapons(holder, body, worn);
    const light = PlayerFigure.addGodEquip(holder, body, worn);
    const parts: FigureParts = [body, mount ?? 0, weapon ?? 0, 0, light ?? 0];
    body.whenLoaded(() => {
      if (SpineManager.isHaveBon(body, "wings"))
        parts[BACK_INDEX] = PlayerFigure.addBackDecoration(holder, body, worn) ?? 0;
    }, RoleSpineCompleteTag.InitBack);
    return parts;
  }

  /** Without mount and other companions. */
  static addOwnBody(holder: SpineHolder, animation = "stand") {
    const { PlayerModel } = ModelManager;
    return SpineUtil.createPlayerObj(holder, animation, PlayerModel.getCareerId(), PlayerModel.useAppearance);
  }

  /** Heroes have no `worn`, but a skeleton of their own: `spineName`. */
  static addPlayer(holder: SpineHolder, worn?: Appearance, spineName?: string) {
    const career = PlayerFigure.getAppearanceId(worn, Career) || FIRST_CAREER;
    const body =
      spineName && !worn
        ? addSkeleton(holder, `${SpineUtil.roleDefaultPath}/${spineName}`, { animation: "stand" })
        : SpineUtil.createPlayerObj(holder, "stand", career, worn);
    body.setSkin(Face.calm);
    return body;
  }

  /** With `changesRider` the rider sits still while the mount runs. */
  static addMount(holder: SpineHolder, body: SpineObj, worn?: Appearance, id = 0, changesRider = false) {
    id ||= PlayerFigure.getAppearanceId(worn, Mount);
    const { t_MountsModel, t_MountSeniorAttr } = DynamicConfigData;
    const mount = addPart(holder, "Spine/mount", t_MountsModel[id]?.model, "stand", SpineDepth.Mount);
    const level = worn && t_MountSeniorAttr[id]?.[PlayerFigure.getAppearanceLevel(worn, Mount)];
    SpineUtil.bindMount(body, mount, id, changesRider, level?.modelAnimation);
    return mount;
  }

  static addHiddenWeapons(holder: SpineHolder, body: SpineObj, worn?: Appearance, id = 0) {
    id ||= PlayerFigure.getAppearanceId(worn, Artifact);
    const model = DynamicConfigData.t_HiddenWeaponsModel[id]?.model;
    const weapon = addPart(holder, "Spine/weapon", model, "animation", SpineDepth.HiddenWeapons);
    SpineUtil.bindWeapon(body, weapon, id);
    return weapon;
  }

  static addBackDecoration(holder: SpineHolder, body: SpineObj, worn?: Appearance, id = 0) {
    id ||= PlayerFigure.getAppearanceId(worn, Back);
    const back = addPart(
      holder,
      "Spine/back",
      DynamicConfigData.t_BackModel[id]?.model,
      "stand",
      SpineDepth.Back,
    );
    SpineUtil.bindBackDecoration(body, back, id);
    return back;
  }

  static addGodEquip(holder: SpineHolder, body: SpineObj, worn?: Appearance, id = 0) {
    id ||= PlayerFigure.getAppearanceId(worn, GodEquip1);
    const spine = DynamicConfigData.AppearanceActive[GodEquip1]?.[id]?.spine;
    const light = addPart(holder, "Spine", spine, "fx_stack_up", SpineDepth.Back);
    SpineUtil.bindGodEquip(body, light, id);
    return light;
  }

  /** The back decoration's entry in `scales` isn't used: its own scale is multiplied by the body's. */
  static setScales(parts: FigureParts, scales: readonly number[] = SMALL, worn?: Appearance) {
    parts.forEach((part, index) => {
      if (!part) return;
      const ofBack =
        index === BACK_INDEX && scales[0] * backScale(PlayerFigure.getAppearanceId(worn, Back), SMALL_BACK);
      const scale = ofBack || scales[index] || 1;
      part.setScale(scale, scale);
    });
  }

  static showWhenSettled(holder: UIObject, body: FigureParts[number], owner: TimerOwner) {
    if (!body) return;
    holder.alpha = 0;
    const show = () => {
      if (body.isValid) holder.alpha = 1;
    };
    body.whenLoaded(() => owner.scheduleOnce(show, SETTLING), RoleSpineCompleteTag.roleShowDelay);
  }

  static addCompleteFun(spine?: SpineObj | 0 | null, tag?: number, callback?: () => void) {
    if (spine && tag && callback) spine.whenLoaded(callback, tag);
  }
}

function addPart(
  holder: SpineHolder,
  folder: string,
  model: string | undefined,
  animation: string,
  order: SpineDepth,
) {
  return model ? addSkeleton(holder, `${folder}/${model}`, { animation, order }) : undefined;
}
