import { UICacheManager } from "#core";
import { Node, SkeletonComponent } from "#engine";
import type { UIComponent } from "#uikit";

/** Position of the feet from the upper left corner. */
const FIGURES = [
  { path: "Spine/pet/fox", x: 76, y: 1168, scale: 0.46 },
  { path: "Spine/role/jianke", x: 205, y: 1162, scale: 0.47 },
];

export function showFigures(parent: UIComponent, owner: string) {
  for (const { path, x, y, scale } of FIGURES) {
    const node = parent.node.addChild(new Node(path));
    node.setPosition(x, -y);
    node.scale = scale;
    UICacheManager.load(owner, path, "skeleton", (asset) => {
      if (!asset || !node.isValid) return;
      const figure = node.addComponent(SkeletonComponent);
      figure.data = asset.content;
      figure.setAnimation(0, "stand", true);
    });
  }
}
