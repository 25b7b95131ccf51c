/*
 * Gives the gallery access to the built content over HTTP. open() fetches the packed file list,
 * which maps each game path to the address of its file, and bytes() looks files up in it.
 * loadPackages() uses both to register the UI packages with their decoded pictures.
 */
import { strFromU8 } from "fflate";
import { decodeTexture } from "#engine";
import { type PackageData, UIPackage } from "#uikit";
import { readFileList, unpackFileList } from "../../src/LoadingPackage/fileList";

/** By the path that the game uses. */
export class ContentFiles {
  private constructor(readonly paths: ReadonlyMap<string, string>) {}

  static async open() {
    const archive = new Uint8Array(
      await (await fetch("/content/lists/server_res_list.bin", { cache: "no-store" })).arrayBuffer(),
    );
    return new ContentFiles(readFileList(unpackFileList(archive)).nameByPath);
  }

  async bytes(path: string) {
    // Callers may use capitals, but the list is searched in lower case only.
    const address = this.paths.get(path.toLowerCase());
    if (!address) throw new Error(`${path} is not in the content`);
    return new Uint8Array(await (await fetch(`/content/GameAssets/${address}`)).arrayBuffer());
  }

  async loadPackages() {
    const names = [...this.paths.keys()].filter(
      (path) => path.startsWith("uikit_ver/") && path.endsWith(".bin"),
    );
    await Promise.all(names.map((path) => this.loadPackage(path)));
  }

  private async loadPackage(path: string) {
    const data: PackageData = JSON.parse(strFromU8(await this.bytes(path)));
    const pages = await Promise.all(
      data.pages.map(async (page) => decodeTexture(await this.bytes(`uikit_ver/${page}`))),
    );
    // Replaces a package that is already registered under this name.
    UIPackage.remove(data.name);
    UIPackage.add(
      data,
      pages.filter((page) => page !== null),
    );
  }
}
