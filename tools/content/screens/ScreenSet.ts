/*
 * Holds the components of all UI packages and decides which package's atlas contains which
 * picture. The constructor parses the files and registers components and uses of pictures;
 * `compileAll` then compiles, and `packages` and `components` list the results, so they are
 * complete only after it. A `ComponentCompiler` gets this set, through which texts, pictures and
 * other components can be looked up and inline ones added. Addresses have the form "package/name";
 * inside a package, the name suffices for its own components.
 */
import { createHash } from "node:crypto";
import type { SvgPicture } from "../../../sandbox/art/SvgPicture";
import { containsClockTime } from "../../../src/GamePackage/Game/Utils/clockTimesInText";
import type { PackageData } from "../../../src/uikit/packageFormat";
import { didYouMean, type MistakeCollector, placeOf } from "../Mistake";
import { type Element, parseXml } from "../xml";
import { type Compiled, ComponentCompiler } from "./component";

/**
 * UI packages that are always loaded, so that others can use their pictures. If several have the same one, the first
 * package's is used.
 */
const SHARED = ["UIPublic", "UIPublic_Window", "Window2", "common", "MainUI", "BattleScene"];

interface Source {
  element: Element;
  packageName: string;
  inline: boolean;
  compiled?: Compiled;
  /**
   * Set while it is being compiled, to find components that contain themselves.
   */
  busy?: boolean;
}

export interface ScreenFile {
  packageName: string;
  file: string;
  source: string;
}

export interface BuiltPackage {
  data: PackageData;
  /** In the package's atlas. */
  pictures: string[];
}

/** Components are compiled before those that contain them, which need their size. */
export class ScreenSet {
  private readonly sources = new Map<string, Source>();
  private readonly inline = new Set<Element>();
  /** By picture: the UI packages that use it, and whether their code refers to it by name. */
  private readonly users = new Map<string, Map<string, { byName: boolean }>>();
  /**
   * By UI package: what is needed at the beginning of the game. The package's other pictures are loaded later. Without
   * an entry, all are loaded with the package.
   */
  private readonly earlyPictures = new Map<string, { names: Set<string>; element: Element }>();
  readonly pictureNames: string[];

  constructor(
    files: ScreenFile[],
    private readonly pictures: Record<string, SvgPicture>,
    private readonly texts: ReadonlyMap<string, string>,
    private readonly mistakes: MistakeCollector,
    /** Not in an atlas, but files of their own, by path. */
    private readonly paintings: Record<string, SvgPicture> = {},
  ) {
    this.pictureNames = Object.keys(pictures);
    for (const { packageName, file, source } of files)
      mistakes.try(() => {
        const root = parseXml(source, file);
        // Uses of pictures from all files must be known before anything is compiled: one in the
        // last file of a shared package can still change a picture's home.
        this.findPictures(root, packageName);
        for (const element of root.name === "screens" ? root.children : [root])
          if (element.name === "component")
            this.addSource(packageName, element.required("name"), element, false);
          else if (element.name !== "pictures")
            element.fail(
              `<${element.name}> isn't allowed here; a file contains one <component>, or several inside <screens>`,
            );
      });
  }

  compileAll() {
    // Components added during the loop are reached too, since a `Map` iterates over entries that
    // are set meanwhile. Those compiled already, as part of another, are skipped.
    for (const [address, source] of this.sources)
      if (!source.compiled) this.mistakes.try(() => this.compile("", address));
    // A picture that lives in a shared package's atlas, or that nobody uses, can't be on this
    // package's early pages.
    for (const [packageName, { names, element }] of this.earlyPictures)
      for (const picture of names)
        if (this.homeOf(picture, packageName) !== packageName)
          this.mistakes.try(() =>
            element.fail(`"${picture}" isn't in the atlas of the package ${packageName}`),
          );
  }

  packages(): Map<string, BuiltPackage> {
    const packages = new Map<string, BuiltPackage>();
    // New data on each call of `packages`, so the caller may add pages and items to it.
    const packageOf = (name: string) => {
      let built = packages.get(name);
      if (!built)
        packages.set(
          name,
          (built = { data: { id: shortHash(name, 8), name, pages: [], items: {} }, pictures: [] }),
        );
      return built;
    };
    for (const [address, { packageName, compiled }] of this.sources) {
      if (!compiled) continue;
      const name = address.slice(packageName.length + 1);
      packageOf(packageName).data.items[name] = { ...compiled.data, id: this.idOf(name) };
    }
    // A picture used by "common" and "mail" goes into the atlas of "common" alone; if the code of
    // "mail" refers to it by name, it goes into both.
    for (const [picture, users] of this.users)
      for (const user of users.keys())
        if (this.homeOf(picture, user) === user) packageOf(user).pictures.push(picture);
    return packages;
  }

  isForLater(picture: string, packageName: string) {
    // Without an entry the result is `undefined`, not `false`, so nothing is for later.
    return this.earlyPictures.get(packageName)?.names.has(picture) === false;
  }

  /**
   * Depends on the name alone, so it stays the same from build to build.
   */
  idOf(name: string) {
    return shortHash(name, 6);
  }

  compile(packageName: string, address: string): Compiled | undefined {
    // An address without a slash means a component of `packageName` itself. `compileAll` passes
    // complete addresses, for which the package name doesn't matter.
    const full = address.includes("/") ? address : `${packageName}/${address}`;
    const source = this.sources.get(full);
    if (!source) return;
    if (source.compiled) return source.compiled;
    // If A contains B and B contains A, the second request for A arrives while the first is still
    // busy.
    if (source.busy) source.element.fail(`"${full}" contains itself`);
    source.busy = true;
    try {
      const name = full.slice(source.packageName.length + 1);
      source.compiled = new ComponentCompiler(this, source.packageName, name, source.element).compile();
      return source.compiled;
    } finally {
      // Also after a mistake, or a later request would wrongly be reported as a component that
      // contains itself.
      source.busy = false;
    }
  }

  /**
   * Returns the name under which the caller can compile it: an element named "row" with the owner
   * "Inbox" gives "Inbox_row", one without a name gives the owner's.
   */
  addInline(packageName: string, owner: string, element: Element) {
    const own = element.attributes.name;
    const name = own === undefined ? owner : `${owner}_${own}`;
    this.addSource(packageName, name, element, true);
    return name;
  }

  isInline(element: Element) {
    return this.inline.has(element);
  }

  private addSource(packageName: string, name: string, element: Element, inline: boolean) {
    const address = `${packageName}/${name}`;
    const other = this.sources.get(address);
    if (other && other.element !== element)
      element.fail(
        `the package ${packageName} has two components named "${name}", the other in ${placeOf(other.element.file, other.element.line)}`,
      );
    if (inline) this.inline.add(element);
    this.sources.set(address, { element, packageName, inline });
  }

  addresses(packageName: string) {
    // The slash keeps "mail" from matching the addresses of "mailbox".
    return [...this.sources.keys()].map((address) =>
      address.startsWith(`${packageName}/`) ? address.slice(packageName.length + 1) : address,
    );
  }

  get components() {
    return [...this.sources].flatMap(([address, { compiled }]) =>
      compiled ? [{ address, ...compiled }] : [],
    );
  }

  textOf(element: Element, text: string) {
    const found = this.texts.get(text);
    if (containsClockTime(found ?? text))
      element.fail(
        `"${text}" contains a time of day, which depends on the player's time zone: let the code insert it`,
      );
    if (found !== undefined) return found;
    // What looks like a key, such as "mail_title", would otherwise be taken for the text itself.
    // "OK" has no "_" and counts as text.
    if (/^[A-Za-z]+\w*_\w+$/.test(text))
      element.fail(`no text has the key "${text}"${didYouMean(text, this.texts.keys())}`);
    return text.replaceAll("\\n", "\n");
  }

  pictureOf(address?: string): SvgPicture | undefined {
    return address === undefined ? undefined : (this.pictures[address] ?? this.paintings[address]);
  }

  /** Address by which `packageName` refers to the picture. */
  pictureIn(packageName: string, name: string) {
    // Undefined if neither this package nor a shared one uses the picture.
    const home = this.homeOf(name, packageName);
    return home && (home === packageName ? name : `${home}/${name}`);
  }

  itemIn(packageName: string, address: string) {
    return address.startsWith(`${packageName}/`) ? address.slice(packageName.length + 1) : address;
  }

  iconAddress(packageName: string, name: string) {
    // Complete addresses and file names, such as "a.png", pass unchanged.
    if (/^(ui|https?):\/\//.test(name) || /\.\w+$/.test(name)) return name;
    // A picture takes precedence over a component of the same name.
    const home = this.homeOf(name, packageName);
    if (home) return `ui://${home}/${name}`;
    const full = name.includes("/") ? name : `${packageName}/${name}`;
    return this.sources.has(full) ? `ui://${full}` : undefined;
  }

  /**
   * The package whose atlas contains the picture for `packageName`. The shared packages, which are downloaded before
   * the game begins, contain only pictures that they use themselves.
   */
  private homeOf(picture: string, packageName: string) {
    const users = this.users.get(picture);
    // Code that names the picture needs it in its own package, even if a shared package has it
    // too.
    if (users?.get(packageName)?.byName) return packageName;
    // `packageName` comes last, so a shared package wins, and the order of `SHARED` decides
    // between several.
    return [...SHARED, packageName].find((name) => users?.has(name));
  }

  private use(picture: string, packageName: string, byName: boolean) {
    const users = this.users.get(picture) ?? new Map();
    this.users.set(picture, users);
    // A mere attribute doesn't reset `byName`, so the order in which uses are found doesn't
    // matter.
    if (byName || !users.has(packageName)) users.set(packageName, { byName });
  }

  /** `<pictures names="…"/>` lists those that code refers to, `<pictures first="…"/>` the `earlyPictures`. */
  private findPictures(element: Element, packageName: string) {
    if (element.name === "pictures") {
      const first = element.text("first");
      if (first === undefined)
        for (const picture of this.picturesNamed(element.required("names"), element))
          this.use(picture, packageName, true);
      else
        this.earlyPictures.set(packageName, { names: new Set(this.picturesNamed(first, element)), element });
      element.finish();
    }
    // Values that aren't names in `pictures` are passed over here without a mistake.
    for (const attribute of ["src", "back", "icon"]) {
      const name = element.attributes[attribute];
      if (name !== undefined && name in this.pictures) this.use(name, packageName, false);
    }
    for (const child of element.children) this.findPictures(child, packageName);
  }

  private picturesNamed(names: string, element: Element) {
    return names
      .trim()
      .split(/\s+/)
      .flatMap((name) => {
        // "star_*" stands for all pictures whose names begin with "star_"; without the asterisk,
        // the whole name must match.
        const found = name.endsWith("*")
          ? this.pictureNames.filter((one) => one.startsWith(name.slice(0, -1)))
          : this.pictureNames.filter((one) => one === name);
        if (found.length === 0)
          element.fail(`there is no picture "${name}"${didYouMean(name, this.pictureNames)}`);
        return found;
      });
  }
}

/**
 * The last `length` digits of the MD5 hash, written in base 36.
 */
const shortHash = (text: string, length: number) =>
  BigInt(`0x${createHash("md5").update(text).digest("hex")}`)
    .toString(36)
    .slice(-length);
