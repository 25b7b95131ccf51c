import { strFromU8 } from "fflate";
import type { PackageData } from "../../src/uikit/packageFormat";
import type { Output } from "./Output";

interface Parcel {
  files?: RegExp;
  /** Without the atlas pages that are loaded later. */
  packages?: string[];
  /** After the UI packages, because they are needed later. */
  lastFiles?: RegExp;
}

/** What is needed first comes first. See "Loading and speed" in `ARCHITECTURE.md`. */
const PARCELS: Record<string, Parcel> = {
  /** The login's windows, the figures of the login screen and the reconnecting screen, and the protocol's schema. */
  login: {
    files: /^(uikit_ver\/loginpackage|spine\/(pet\/(fox|crane)|role\/jianke)\.|bin_config\/sproto)/,
  },
  /**
   * All tables, the UI packages from which the home screen is built, and the first pictures that it shows, such as the
   * landscape of the first chapter.
   */
  game: {
    files: /^(bin_config\/(first|fight)?conf(ig)?\d*\.bin|bg\/mainui\.jpg)$/,
    packages: ["UIPublic", "UIPublic_Window", "Window2", "common", "MainUI", "BattleScene"],
    lastFiles: /^(icon\/(equipitemframe\/colorbg0|skill\/(skill|coins))|map\/(1_\d|6_sky))\b/,
  },
  /** What the home screen and the first windows need. Downloaded while the home screen is being built. */
  pictures: {
    files:
      /^(filter\/filter|icon\/(equipitemframe\/def\d+|item\/face_jianke)|ui\/grade\/plaque_1|spine\/(duijue_texiao|ui\/(ronglu(_(guang|pinzhi|zhuangbei))?|zhujiemian_texiao|huo_texiao|p7_boss_texiao)))\b/,
    packages: ["Guide", "ItemTips", "Broadcast"],
  },
  /** The first chapter's fights. */
  first: {
    files:
      /^(spine\/(monster\/strawman|equip\/sword|skill\/(firststrike|sword))|icon\/skill\/sword-clash|sound\/skill\/(firststrike|tap_steel))\b/,
  },
};

const pathOf = (name: string) => `parcels/${name}.bin`;

export function packParcels(output: Output) {
  const { paths } = output;
  for (const [name, { packages = [], files, lastFiles }] of Object.entries(PARCELS)) {
    const matching = (pattern?: RegExp) => paths.filter((path) => pattern?.test(path)).sort();
    const screens = packages.flatMap((screen) => filesOf(screen, output));
    output.addParcel(pathOf(name), [...matching(files), ...screens, ...matching(lastFiles)]);
  }
}

function filesOf(name: string, output: Output) {
  const file = `uikit_ver/${name}.bin`.toLowerCase();
  const content = output.read(file);
  if (!content) return [];
  const { pages, laterPages = [] }: PackageData = JSON.parse(strFromU8(content));
  const first = pages.slice(0, pages.length - laterPages.length);
  return [file, ...first.map((page) => `uikit_ver/${page}`.toLowerCase())];
}
