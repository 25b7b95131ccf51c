/*
 * Loads a particle effect in two steps, first its description and then the picture named there, if
 * any. The settings are applied and `onReady` is called when both are present. If a file is
 * missing or the node is destroyed meanwhile, the chain ends without a callback.
 */
import { type AssetContents, type FileKind, Node, ParticleSystem } from "#engine";
import { UICacheManager } from "../Manager/UICacheManager";
import { ParticleUtil } from "../Utils/ParticleUtil";

export class ParticleObj extends Node {
  resPath = "";
  pngPath = "";
  readonly particleSystem = this.addComponent(ParticleSystem);

  /** Loads and starts the effect. `folder` ends with "/". */
  creater(folder: string, name: string, onReady?: (effect: this) => void) {
    this.resPath = `${folder}${name}.plist`;
    this.fetch(this.resPath, "text", (file) => {
      const description = ParticleUtil.readDescription(file);
      const begin = () => {
        ParticleUtil.initParticleAttribute(this.particleSystem, description);
        onReady?.(this);
      };
      if (!description.textureFileName) return begin();
      this.pngPath = folder + description.textureFileName;
      this.fetch(this.pngPath, "texture", (picture) => {
        // Set before `begin`, so that `onReady` gets an effect that already has its picture.
        this.particleSystem.texture = picture;
        begin();
      });
    });
  }

  private fetch<Kind extends FileKind>(
    path: string,
    kind: Kind,
    onLoaded: (content: AssetContents[Kind]) => void,
  ) {
    UICacheManager.load(this.belong, path, kind, (asset) => {
      // The node may have been destroyed while the file was loading.
      if (!this.isValid) return;
      if (asset) onLoaded(asset.content);
      else console.error(`注意：资源:${path}不存在`);
    });
  }
}
