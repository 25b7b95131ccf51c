/*
 * Two windows about attributes: one lists the player's own, the other compares them with another
 * player's. Both pass their panel to `stack`, which places three groups of a title and a list
 * below each other, a few rows per frame. The windows differ in the `fill` function they supply,
 * which writes the contents once a group's rows exist. The ids in each group come from
 * `PlayerRoleModel`, so both show the same attributes in the same order.
 */
import { LayerDepth, type View } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  AttrRow,
  BindManager,
  type FightAttrType,
  ModelManager,
  ownDisplayName,
  PathConfiger,
  PlayerFigure,
  showPlayerHead,
  windowOf,
} from "#game";
import type { UIComponent, UIList, UIObject } from "#uikit";

/**
 * The names are also prefixes: "base" leads to `baseTitle` and `baseList` in the panel, and to
 * `baseList` in the model's groups. Their order is that on the screen.
 */
const GROUPS = ["base", "advance", "final"] as const;
type Group = (typeof GROUPS)[number];
type Groups<List> = Record<`${Group}Title`, UIObject> & Record<`${Group}List`, List>;

/** Pixels below each. */
const GAP = { title: 8, list: 16 };
const ROWS_A_FRAME = 5;
/** So that the figure on a mount fits into the window. */
const MOUNTED_SCALE = 0.68;

/** Takes several frames, so that the window's opening animation isn't delayed. */
function stack<List extends UIList>(
  screen: View & { ui: { more: UIObject } },
  panel: UIComponent & { ui: Groups<List> },
  fill: (list: List, attributes: FightAttrType[]) => void,
) {
  // Each `yield` ends the work of one frame. A group of 12 rows takes three: five rows, five more,
  // then the last two together with filling and placing.
  function* frames() {
    const groups = ModelManager.PlayerRoleModel.getAttrShowIdInfo();
    let y = 0;
    for (const group of GROUPS) {
      const [title, list] = [panel.ui[`${group}Title`], panel.ui[`${group}List`]];
      const attributes = groups[`${group}List`].map(({ att }) => att);
      for (let rows = 1; rows <= attributes.length; rows++) {
        list.addItemFromPool();
        if (rows % ROWS_A_FRAME === 0) yield;
      }
      fill(list, attributes);
      // The list must have its final height here, because the next group's position is computed
      // from it.
      list.resizeToFit();
      title.visible = list.visible = true;
      title.y = y;
      list.y = y + title.height + GAP.title;
      // With a title 30 high and a list of 200, a group that starts at 0 has its list at 38 and
      // the next title at 254.
      y = list.y + list.height + GAP.list;
      yield;
    }
  }
  // Hidden before the first frame, so that no group is seen before it is filled and placed.
  for (const group of GROUPS) panel.ui[`${group}Title`].visible = panel.ui[`${group}List`].visible = false;
  const work = frames();
  // The generator reports its end one call after the last group. `unschedule` needs the very
  // function that was scheduled, hence the name.
  const runNextStep = () => work.next().done && screen.unschedule(runNextStep);
  screen.schedule(runNextStep);
  panel.setArrow({ bottomArrowp: screen.ui.more });
}

export class AttributeReview extends windowOf("Player/AttributeReview") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { PlayerModel, PlayerRoleModel } = ModelManager;
    const { show, panel } = this.ui;
    const worn = PlayerModel.figure;
    const stage = BindManager.bindFigureStage(show.ui.stage);
    stage.setData({ name: ownDisplayName(), quality: 5 });
    // The factor is applied on top of the stage's own scale for heroes. Without a mount it is 1.
    stage.holder.setScale(
      stage.heroScale * (PlayerFigure.getAppearanceId(worn, AppearanceType.Mount) ? MOUNTED_SCALE : 1),
    );
    PlayerFigure.addSpines(stage.holder, worn);
    show.ui.txt_power.text = PlayerRoleModel.getShowCombat();
    stack(this, panel, (list, ids) =>
      AttrRow.fill(
        list,
        ids.map((id) => ({ id, value: PlayerRoleModel.getAttrValue(id) })),
      ),
    );
  }
}

export class AttsCompareView extends windowOf("Player/AttsCompareView") {
  declare _args: { attrs: Partial<Record<number, number>>; headData?: Parameters<typeof showPlayerHead>[1] };
  override _rootDepth = LayerDepth.WindowUI;

  override _initUI() {
    // `headData` is optional, so an empty object stands in for it.
    showPlayerHead(this.ui.heads.ui.theirs, this._args.headData ?? {});
    BindManager.bindPlayerCell(this.ui.heads.ui.mine).showOwn();
    stack(this, this.ui.attPanel, (list, ids) =>
      list.fill(ids, ({ ui }, id) => {
        const mine = ModelManager.PlayerRoleModel.getAttrValue(id);
        // An attribute that the other player lacks counts as 0.
        const theirs = this._args.attrs[id] ?? 0;
        const { attupdown, attother, attname, icon } = ui;
        icon.url = PathConfiger.getAttrIcon(id);
        attname.text = AttrbuteConfiger.getAttrName(id);
        attother.text = AttrbuteConfiger.getAttrShowStr(id, theirs);
        attupdown.ui.txt_add.text = AttrbuteConfiger.getAttrShowStr(id, mine);
        // The values themselves may differ slightly.
        const isAlike = attupdown.ui.txt_add.text === attother.text;
        // The marks tell how the player's own value compares: 120 against 100 is "higher". Equal
        // texts are sorted out first, so "notHigher" is left for values that are visibly lower.
        attupdown.setPages({ stateCtrl: isAlike ? "none" : Number(mine) > theirs ? "higher" : "notHigher" });
      }),
    );
  }
}
