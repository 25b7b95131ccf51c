import type { AnimationLinks, SpineObj } from "#core";
import { Node, type Point } from "#engine";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { SpineManager } from "../Manager/SpineManager";
import { SpinePool } from "../Manager/SpinePool";

/** Of a figure's parts; higher ones are in front. */
export enum SpineDepth {
  NotUse = 0,
  Mount = 1,
  Back = 2,
  hero = 3,
  HiddenWeapons = 10,
  Effect = 11,
}

/** Tags of callbacks that run when a figure's body has loaded. */
export enum RoleSpineCompleteTag {
  roleShowDelay = 9526,
  bindHiddenWeapons = 9527,
  bindBack = 9528,
  InitBack = 9529,
  bindGodEquip = 9530,
  scaleParts = 9532,
  bindMount = 999999999,
}

export type SpineHolder = UIObject | Node;

/** What a player wears, by `AppearanceType`. */
export type Appearance = { readonly [type: number]: WornAppearance | undefined };

interface WornAppearance {
  /** 0 for none. */
  useId?: number;
  level?: number;
}

/** Skins. `hurt` is also shown when the character is happy. */
export const Face = { calm: "kong", hurt: "biaoqing" } as const;

export const FIRST_CAREER = 1001;
const FULL_SCALE = 10_000;
/** Horizontally, from the body's bone "anqi" to the hidden weapon. */
const WEAPON_DISTANCE = 280;
/** A slot, and the attachment in it. */
const EMBLEM = "emblem";
/** A back decoration plays these animations of the body too. */
const SHARED_ANIMATIONS = ["stand", "run", "attack"];

export class SpineUtil {
  static readonly roleDefaultPath = "Spine/role";

  /**
   * `position` is relative to a UI object's upper left corner or, with `isCentered`, to its middle; y points up. An
   * empty `animation` starts none.
   */
  static createSpineObj(
    holder: SpineHolder | null | undefined,
    position: Point,
    animation: string | false | null = "animation",
    folder = "",
    name = "",
    atlas = name,
    loop = true,
    isCentered = false,
    order = 0,
  ): SpineObj {
    const spine = SpineManager.createByPath(folder, name, atlas);
    if (holder) putOn(holder, spine, order);
    const { x, y } = position;
    if (isCentered && holder) spine.setPosition(x + holder.width / 2, y - holder.height / 2);
    else spine.setPosition(x, y);
    if (animation) spine.setAnimation(0, animation, loop);
    return spine;
  }

  /** The worn weapon is shown only on a career's male body, not on a woman or an outfit. */
  static createPlayerObj(
    holder: SpineHolder | null | undefined,
    animation: string | false | null = "animation",
    career?: number,
    appearance: Appearance = {},
    loop = true,
    order = 0,
  ): SpineObj {
    const outfit = spineOf(appearance, AppearanceType.Fashion) || spineOf(appearance, AppearanceType.Sex);
    const name = outfit || spineOf(appearance, AppearanceType.Career) || careerOf(career).spine;
    const body = SpineManager.createByPath(SpineUtil.roleDefaultPath, name);
    if (holder) putOn(holder, body, order);
    body.setSkin(Face.calm);
    if (animation) body.setAnimation(0, animation, loop);
    if (!outfit)
      body.setLoadCompleteCallBack(() =>
        SpineUtil.changeWeapon(body, career, appearance[AppearanceType.Weapon]),
      );
    return body;
  }

  /** A hero or a monster by its id, or any skeleton by its path below "Spine" (`name`). @published */
  static createModel(
    holder: SpineHolder,
    position: Point,
    animation: string,
    id: number,
    isHero: boolean,
    name?: string,
    outfit?: number,
    takesPooled = true,
  ) {
    const made = SpineManager.createSprineById(
      id,
      isHero,
      false,
      name,
      outfit,
      holder.belong,
      undefined,
      takesPooled,
    );
    if (!made) return void console.log(69, "model not exist ", id);
    const [spine] = made;
    putOn(holder, spine, 0);
    spine.setAnimation(0, animation, true);
    spine.setPosition(position.x, position.y);
    return spine;
  }

  /**
   * For large portraits. If the skeleton has a bone "pair_box", this bone is placed at the position instead of the
   * skeleton's origin.
   */
  static createHeroDrawByName(
    holder: SpineHolder,
    { x, y }: Point,
    folder: string,
    name: string,
    atlas = name,
    animation = "animation",
  ) {
    const spine = SpineManager.createByPath(folder, name, atlas, (loaded) => {
      const bone = loaded.findBone("pair_box");
      const middle = bone ? SpineManager.getBoneWorldPos(bone) : { x: 0, y: 0 };
      loaded.setPosition(x - middle.x, y - middle.y);
    });
    spine.setAnimation(0, animation, true);
    putOn(holder, spine, 0);
    return spine;
  }

  /** @published */
  static createHeroDraw(
    holder: SpineHolder,
    position: Point,
    heroId: number,
    isPaused = false,
    outfit?: number,
  ) {
    const name = SpineManager.getHeroModel(heroId, outfit);
    if (!name) return undefined;
    const spine = SpineUtil.createHeroDrawByName(
      holder,
      position,
      SpineUtil.roleDefaultPath,
      name,
      name,
      "stand",
    );
    if (isPaused) spine.pause();
    return spine;
  }

  /** The body must be loaded. */
  static changeWeapon(body: SpineObj, career?: number, worn?: WornAppearance) {
    const row = rowOf(AppearanceType.Weapon, worn?.useId);
    const weapon = row ? row.spines?.[career || FIRST_CAREER] : careerOf(career).equip;
    if (weapon) body.setWeapon(PathConfiger.getSpineWeapon(weapon));
  }

  static addChildToSlot(spine: SpineObj | null | undefined, child: Node | UIObject, bone: string) {
    spine?.addChildToSlot(bone, child);
  }

  /** `animations`: JSON text. */
  static bindMount(
    rider: Node | null | undefined,
    mount: SpineObj | null | undefined,
    id: number,
    changesRider = true,
    animations?: string | false | null,
  ) {
    if (!rider?.isValid || !mount?.isValid || !DynamicConfigData.t_MountsModel[id]) return;
    const { stand = "stand", run = "run" } = readLinks(animations);
    mount.setAnimation(0, stand, true);
    if (changesRider && "linkAniMap" in rider)
      rider.linkAniMap = { stand: "stand", run: "stand", attack: "attack" };
    mount.addBeFollowObj(rider, "position", { stand, run, attack: "stand" });
  }

  /** A hidden weapon, which floats in front of the body. */
  static bindWeapon(body: SpineObj | null | undefined, weapon: SpineObj | null | undefined, id: number) {
    if (!body?.isValid || !weapon?.isValid || !DynamicConfigData.t_HiddenWeaponsModel[id]) return;
    weapon.setScale(body.scaleX, body.scaleY);
    const follow = () => {
      weapon.setAnimation(0, "animation", true);
      followBone(body, weapon, "anqi", "weaponUpdate", WEAPON_DISTANCE);
    };
    body.whenLoaded(follow, RoleSpineCompleteTag.bindHiddenWeapons);
  }

  static bindBackDecoration(
    body: SpineObj | null | undefined,
    back: SpineObj | null | undefined,
    id: number,
  ) {
    if (!body?.isValid || !back?.isValid || !DynamicConfigData.t_BackModel[id]) return;
    const scale = backScale(id);
    back.setScale(body.scaleX * scale, body.scaleY * scale);
    const follow = () => {
      SpineUtil.showEmblem(body, false);
      back.setAnimation(0, "stand", true);
      followBone(body, back, "wings", "backUpdate");
      back.addUpdateCallBack("backAnimation", () => {
        const name = body.getAniName();
        if (!body.isValid || name === back.getAniName() || !SHARED_ANIMATIONS.includes(name)) return;
        back.setAnimationSpeed(body.getAnimSpeed());
        back.setAnimation(0, name, body.getIsLoop());
      });
    };
    body.whenLoaded(follow, RoleSpineCompleteTag.bindBack);
  }

  /** A career's last stage has an emblem behind the head. A back decoration replaces it. */
  static showEmblem(body: SpineObj | undefined, isShown: boolean) {
    const slot = body?.getNodeForSlot(EMBLEM);
    if (slot) slot.attachment = isShown ? EMBLEM : null;
  }

  /** The light effect of magic equipment. */
  static bindGodEquip(body: SpineObj | null | undefined, effect: SpineObj | null | undefined, id: number) {
    if (!body?.isValid || !effect?.isValid || !rowOf(AppearanceType.GodEquip1, id)) return;
    const follow = () => {
      effect.setAnimation(0, "stand", true);
      followBone(body, effect, "root", "backUpdate");
    };
    body.whenLoaded(follow, RoleSpineCompleteTag.bindGodEquip);
  }

  /** @published */
  static clearEffect(effect: SpineObj | Record<string, { destroy(): void } | null | undefined>) {
    if (effect instanceof Node) return effect.destroy();
    for (const key of Object.keys(effect)) {
      effect[key]?.destroy();
      delete effect[key];
    }
  }

  /** @published */
  static changeParent(parent: Node, node: Node) {
    node.removeFromParent();
    parent.addChild(node);
    node.setPosition(0, 0);
  }

  /** @published */
  static relaseSpine(spine?: SpineObj | null) {
    spine?.destroy();
  }

  static clearSpineAllPool() {
    SpinePool.clear();
  }
}

function putOn(holder: SpineHolder, spine: SpineObj, order: number) {
  spine.belong = holder.belong;
  spine.order = order || 10;
  const node = holder instanceof Node ? holder : holder.node;
  node.addChild(spine);
  SpinePool.watch(node);
}

/**
 * Attaches the companion where the bone `name` is now. Afterwards it follows the body, but not the bone's movements.
 */
function followBone(body: SpineObj, companion: SpineObj, name: string, key: string, distance = 0) {
  if (!companion.isValid) return;
  const { x, y } = SpineManager.getBonPosition(body, name);
  const follow = () => {
    if (body.isValid) companion.setPosition(body.x + (x + distance) * body.scaleX, body.y - y * body.scaleY);
  };
  companion.addUpdateCallBack(key, follow);
  follow();
}

function careerOf(career: number | undefined): { spine: string; equip: string } {
  const { t_Career } = DynamicConfigData;
  return t_Career?.[career || FIRST_CAREER] ?? { spine: "", equip: "" };
}

function rowOf(type: AppearanceType, id: number | undefined) {
  return id ? DynamicConfigData.AppearanceActive?.[type]?.[id] : undefined;
}

const spineOf = (appearance: Appearance, type: AppearanceType): string =>
  rowOf(type, appearance[type]?.useId)?.spine ?? "";

/** Relative to the wearer. `fallback` is in ten-thousandths. */
export const backScale = (id: number, fallback = FULL_SCALE) =>
  (DynamicConfigData.t_BackModel[id]?.scale || fallback) / FULL_SCALE;

/** A mount's own names for "stand" and "run". */
export function readLinks(text: string | false | null | undefined): AnimationLinks {
  try {
    return text ? JSON.parse(text) : {};
  } catch {
    console.error(`the names of a mount's animations are no valid JSON: ${text}`);
    return {};
  }
}
