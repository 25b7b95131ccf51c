import {
  AppearanceType,
  appearanceIcon,
  BindManager,
  binderOf,
  DynamicConfigData,
  type Look,
  ModelManager,
  SpineUtil,
  showFigure,
} from "#game";

const { HeadFrame, HairColor, Title, Bubble, Mount, Artifact, Back } = AppearanceType;

/** Folder, animation, position and scale of a skeleton in the preview of an appearance. The y axis points up. */
const BODY = { folder: SpineUtil.roleDefaultPath, animation: "stand", x: 0, y: 0, scale: 0.8 };
const STANCES: Partial<Record<number, typeof BODY>> = {
  [Mount]: { ...BODY, folder: "Spine/mount" },
  [Artifact]: { folder: "Spine/weapon", animation: "animation", x: 0, y: 260, scale: 1.2 },
  [Back]: { folder: "Spine/back", animation: "stand", x: 0, y: 200, scale: 0.8 },
};
/**
 * How the preview of an appearance places the player's figure: with a title above it, next to a chat bubble, or alone.
 */
const WEARERS = { title: { ...BODY, scale: 0.62 }, bubble: { ...BODY, x: -60, scale: 0.62 }, figure: BODY };

const PAGES: Partial<Record<number, "head" | "title" | "bubble">> = {
  [HeadFrame]: "head",
  [HairColor]: "head",
  [Title]: "title",
  [Bubble]: "bubble",
};

/** Large preview of the selected appearance: its skeleton, the player's avatar with it, or its picture. */
export class AppearancePreview extends binderOf("Player/LookPreview") {
  /** Shows an appearance; without `look` the player's figure in the career's default clothes. */
  show(look?: Look) {
    const { stage, icon_loader, txt_title } = this.ui;
    const page = (look && PAGES[look.type]) ?? "figure";
    const floats = look && page === "figure" && !look.spine;
    this.setPages({ shows: page });
    BindManager.bindFigureStage(stage).setData({
      name: look?.name ?? DynamicConfigData.Desc.Adorn_Tips1,
      quality: look?.color,
      icon: floats ? appearanceIcon(look) : undefined,
    });
    icon_loader.url = look ? appearanceIcon(look) : "";
    txt_title.text = look?.name ?? "";
    if (look && page === "head") this.showHead(look);

    if (look?.spine) this.stand(look.spine, STANCES[look.type] ?? BODY);
    else if (page === "head" || floats) this.stand(undefined, BODY);
    else this.stand(ModelManager.PlayerModel.currentSpine(), WEARERS[page]);
  }

  private showHead({ type, icon }: Look) {
    const cell = BindManager.bindPlayerCell(this.ui.heroCell);
    cell.showOwn();
    if (type === HeadFrame) cell.setHeadFrame(icon);
    else cell.setHairColor(icon);
  }

  private stand(name: string | undefined, { folder, animation, x, y, scale }: typeof BODY) {
    showFigure(this.ui.showModel, name && `${folder}/${name}`, scale, animation)?.setPosition(x, y);
  }
}
