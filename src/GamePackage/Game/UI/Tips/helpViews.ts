/*
 * Windows that explain something: two put a single text on a sheet, one splits its text into
 * titled sections, and one shows a picture. The single-text windows share write, which fits the
 * sheet to the text within PAGE. The section window measures its list in full and then fits it
 * within SECTIONS. Windows that take a winType choose their layer in init, the others have a fixed
 * one.
 */
import { LayerDepth } from "#core";
import type { Point } from "#engine";
import { SDKUtil } from "#login";
import { KitEvent, type Part } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { clamp } from "../../Utils/MathUtil";
import { resizeToFitPart } from "../fitHeightToContent";

/** Height of a text without sections, in UI units. A longer one scrolls. */
const PAGE = { min: 96, max: 780 };
/**
 * Limits for the height of the list of sections, in UI units.
 */
const SECTIONS = { min: 540, max: 858 };

type WinType = string | null | undefined;

/**
 * Any value but "tips" gives the alert layer, null and undefined included.
 */
const layerFor = (winType: WinType) => (winType === "tips" ? LayerDepth.Tips : LayerDepth.AlertWindow);

/**
 * With PAGE a height of 50 becomes 96, 400 stays 400, and 1000 becomes 780.
 */
const within = (height: number, { min, max }: typeof PAGE) => clamp(height, min, max);

function write(sheet: Part<"UIPublic_Window/HelpSheet">, title: string, text: string) {
  const { frame, page, more } = sheet.ui;
  const { txt_desc } = page.ui;
  frame.text = title;
  txt_desc.text = text;
  // As in an alert.
  if (txt_desc.node.layout.lines.length === 1) txt_desc.align = "center";
  resizeToFitPart(sheet, page, within(txt_desc.height, PAGE));
  // Centres a short text: one of 30 in a page of 96 starts at (96 - 30) / 2 = 33. For a text
  // higher than the page the result is negative, and 0 is used so that its first line stays in
  // reach.
  txt_desc.y = Math.max(0, (page.height - txt_desc.height) / 2);
  page.setArrow({ bottomArrowp: more });
}

export class GameHintView extends windowOf("UIPublic_Window/GameHintView") {
  declare _args: { title?: string; desc?: string };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    write(this.ui.win, this._args.title ?? "", this._args.desc ?? "");
  }
}

export class GetHelpView extends windowOf("UIPublic_Window/GetHelpView") {
  declare _args: { text: string; title?: string; winType?: WinType };

  override init({ winType }: this["_args"]) {
    this._rootDepth = layerFor(winType);
  }

  override _initUI() {
    write(this.ui.win, this._args.title ?? DynamicConfigData.Desc.guild_help_tip4, this._args.text);
  }
}

/** Splits a text at its "[title]…[/title]" marks. A part with incomplete marks has no title. */
export function sectionsOf(text: string) {
  // A backslash followed by n, written as two characters, becomes a line break. The filter drops
  // the empty piece that split leaves before a leading mark.
  const pieces = text.replaceAll("\\n", "\n").split("[title]").filter(Boolean);
  return pieces.map((piece) => {
    // Exactly one closing mark makes a titled section. "Hi[title]A[/title]b" gives an untitled
    // section "Hi" and then the title "A" with the content "b".
    const [first = "", ...others] = piece.split("[/title]");
    return others.length === 1 ? { title: first, content: others.join("") } : { title: "", content: first };
  });
}

/** A text in sections. Its links open web pages. */
export class GameHelpView extends windowOf("UIPublic_Window/GameHelpView") {
  declare _args: { desc?: string; title?: string; winType?: WinType };

  override init({ winType }: this["_args"]) {
    this._rootDepth = layerFor(winType);
  }

  override _initUI() {
    const { desc = "", title = DynamicConfigData.Desc.help_defaultTitle } = this._args;
    const { win } = this.ui;
    const { frame, list, more, btn_close } = win.ui;
    frame.text = title;
    btn_close.addClickListener(() => this.closeView());
    list.isAsyncInit = false;
    list.fill(sectionsOf(desc), (section, { title, content }) => {
      const { txt_title, txt_content } = section.ui;
      section.setPages({ c1: title ? "titled" : "untitled" });
      txt_title.text = title;
      txt_content.underlineLinks = true;
      txt_content.text = content.trim();
      txt_content.on(KitEvent.Link, (address: string) => SDKUtil.openURL(address));
      // Comes last, because the height of the content depends on the text set above.
      section.height = txt_content.y + txt_content.height;
    });
    list.resizeToFit();
    // The full height is kept before the list goes back to its minimum. A needed height of 700 is
    // then used as it is, while 1200 is cut to 858.
    const needed = list.height;
    list.height = SECTIONS.min;
    resizeToFitPart(win, list, within(needed, SECTIONS));
    // Dragging is allowed only if the rows don't fit: 1200 in a list of 858 scrolls, 700 in a list
    // of 700 doesn't.
    if (list.scrollPane) list.scrollPane.touchEnabled = needed > list.height;
    list.setArrow({ bottomArrowp: more });
  }
}

export class PublicPicHelpPanel extends windowOf("UIPublic_Window/PublicPicHelpPanel") {
  declare _args: { picUrl: string; fromPos?: Point };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.helpPanel.ui.img_help.url = this._args.picUrl;
  }
}
