/*
 * Draws the preview of one appearance, choosing between the player's avatar, the player's figure,
 * a skeleton of the appearance's own and a plain picture. `show` first picks a page by kind, then
 * fills the name, picture and title, and last places a skeleton with the folder, animation,
 * position and scale that suit the kind. A skeleton of its own takes precedence over the player's
 * figure.
 */
import {
  type AppearanceRow,
  AppearanceType,
  appearanceIcon,
  BindManager,
  binderOf,
  DynamicConfigData,
  ModelManager,
  SpineUtil,
  showFigure,
} from "#game";

const { HeadFrame, HairColor, Title, Bubble, Mount, Artifact, Back } = AppearanceType;

/** The y axis points up. */
const BODY = { folder: SpineUtil.roleDefaultPath, animation: "stand", x: 0, y: 0, scale: 0.8 };
/**
 * Kinds whose skeletons lie in other folders or need another place on the stage. Other kinds use
 * `BODY`.
 */
const STANCES: Partial<Record<number, typeof BODY>> = {
  [Mount]: { ...BODY, folder: "Spine/mount" },
  [Artifact]: { folder: "Spine/weapon", animation: "animation", x: 0, y: 260, scale: 1.2 },
  [Back]: { folder: "Spine/back", animation: "stand", x: 0, y: 200, scale: 0.8 },
};
/** The player's figure below a title, next to a chat bubble, or alone. */
const WEARERS = { title: { ...BODY, scale: 0.62 }, bubble: { ...BODY, x: -60, scale: 0.62 }, figure: BODY };

/**
 * A kind that isn't listed here gets the page "figure".
 */
const PAGES: Partial<Record<number, "head" | "title" | "bubble">> = {
  [HeadFrame]: "head",
  [HairColor]: "head",
  [Title]: "title",
  [Bubble]: "bubble",
};

/** Shows an appearance on the player's figure or avatar, or its own skeleton or picture. */
export class AppearancePreview extends binderOf("Player/LookPreview") {
  /** Without `appearance`, the player's figure in their current clothes. */
  show(appearance?: AppearanceRow) {
    const { stage, icon_loader, txt_title } = this.ui;
    const page = (appearance && PAGES[appearance.type]) ?? "figure";
    // Such an appearance can't be drawn as a figure, so its icon goes on the stage instead.
    const hasNoSkeleton = appearance && page === "figure" && !appearance.spine;
    this.setPages({ shows: page });
    BindManager.bindFigureStage(stage).setData({
      name: appearance?.name ?? DynamicConfigData.Desc.Adorn_Tips1,
      quality: appearance?.color,
      icon: hasNoSkeleton ? appearanceIcon(appearance) : undefined,
    });
    icon_loader.url = appearance ? appearanceIcon(appearance) : "";
    txt_title.text = appearance?.name ?? "";
    if (appearance && page === "head") this.showHead(appearance);

    // The last branch is reached by titles and bubbles without a skeleton, and by a call without
    // an appearance. A title thus appears above the player's current figure at scale 0.62 instead
    // of 0.8.
    if (appearance?.spine) this.showSkeleton(appearance.spine, STANCES[appearance.type] ?? BODY);
    else if (page === "head" || hasNoSkeleton) this.showSkeleton(undefined, BODY);
    else this.showSkeleton(ModelManager.PlayerModel.currentSpine(), WEARERS[page]);
  }

  private showHead({ type, icon }: AppearanceRow) {
    const cell = BindManager.bindPlayerCell(this.ui.heroCell);
    // The player's own avatar is drawn first, then the previewed frame or hair colour replaces
    // that part of it.
    cell.showOwn();
    if (type === HeadFrame) cell.setHeadFrame(icon);
    else cell.setHairColor(icon);
  }

  /**
   * Without a name the path stays undefined instead of becoming "folder/undefined", and there may
   * be no figure to position.
   */
  private showSkeleton(name: string | undefined, { folder, animation, x, y, scale }: typeof BODY) {
    showFigure(this.ui.showModel, name && `${folder}/${name}`, scale, animation)?.setPosition(x, y);
  }
}
