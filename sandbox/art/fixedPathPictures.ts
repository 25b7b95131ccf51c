/*
 * Gathers the pictures that the client loads by a fixed path into one table from path to picture.
 * Weapon and pedestal paths are generated from the names in their tables, while the others are
 * written out or come from ready-made tables that are spread in. Everything is put together once,
 * when the module loads.
 */
import { scenes } from "./backgrounds";
import { BATTLE_PICTURES } from "./effects/battle";
import { WEAPONS, type WeaponKind, weaponPicture } from "./figures/weapons";
import type { SvgPicture } from "./SvgPicture";
import { hallFloor, hallView, hallWall } from "./scenery/fullScreenWindowBackground";
import { board } from "./scenery/noticeBoard";
import { WIDE_SCREEN_SIDES } from "./scenery/wideScreenSides";
import { pictures } from "./sharedPictures";

/**
 * `Object.keys` returns plain strings, so the cast restores the type that `weaponPicture` expects.
 */
const weaponKinds = Object.keys(WEAPONS) as WeaponKind[];
/**
 * The prefix decides: a shared picture whose name starts with it gets a path below without being
 * listed by hand.
 */
const pedestals = Object.keys(pictures).filter((name) => name.startsWith("pedestal_"));

/**
 * If two sources give the same path, the later one wins, so the order of the spreads matters. The
 * names go into the paths unchanged: `sword` becomes `Spine/equip/sword.png`, and renaming a
 * weapon or pedestal moves its file.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(weaponKinds.map((kind) => [`Spine/equip/${kind}.png`, weaponPicture(kind)])),
  ...BATTLE_PICTURES,
  ...Object.fromEntries(pedestals.map((name) => [`UI/Pedestal/${name}.png`, pictures[name]])),
  "UI/Login/login_logo.png": scenes.logo,
  ...WIDE_SCREEN_SIDES,
  "UI/Common/empty.png": pictures.emptyScene,
  "UI/Common/board.png": board(),
  "Bg/common_bg.jpg": scenes.wall,
  "Bg/hallView.jpg": hallView,
  "Bg/hallWall.jpg": hallWall,
  "Bg/hallFloor.jpg": hallFloor,
};
