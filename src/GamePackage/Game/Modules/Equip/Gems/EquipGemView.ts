/*
 * Shows the gem holes of one equipment slot, with buttons for the chosen hole at the foot.
 * `equiphole_change` fills the list from the model and ends with `choose`, which sets the page,
 * buttons and red dots of the foot for the current `pos`. The buttons only open other windows;
 * their results come back through the same event. `codes` remembers what was on the screen, so
 * that a refill can tell which gems are new.
 */
import { StringUtil, ViewManager } from "#core";
import {
  BindManager,
  ColorUtil,
  DynamicConfigData,
  flashQuality,
  GameResType,
  ItemConfiger,
  ModelManager,
  RedManager,
} from "#game";
import { showPieceHead } from "../pieceDisplay";
import { holeRedKey } from "./EquipGemModel";
import { gemBonusText, gemLevelText, showGemName } from "./gemTexts";
import { gemSlotWindowOf } from "./gemWindowBase";

const opensAt = (pos: number) => DynamicConfigData.t_EquipGemPosUnlock[pos].level;
const isLocked = (pos: number) => ModelManager.PlayerModel.level < opensAt(pos);

export class EquipGemView extends gemSlotWindowOf("EquipGem/EquipGemView") {
  private readonly positions = Object.keys(DynamicConfigData.t_EquipGemPosUnlock).map(Number);
  private pos = 1;
  /** Of the gems on the screen, in the order of their holes. */
  private codes?: (number | undefined)[];

  override _initUI() {
    const { _args: piece, ui } = this;
    const { btn_embed, btn_replace, btn_up } = ui.foot.ui;
    // A function, because both the chosen hole and its gem can change between building the window
    // and tapping a button.
    const gem = () => this.hole?.gems?.[this.pos];
    showPieceHead(ui.head, piece);
    for (const button of [btn_embed, btn_replace])
      button.addClickListener(() =>
        ViewManager.open("EquipGemSelectView", { type: piece.type, pos: this.pos, gem: gem() }),
      );
    btn_up.addClickListener(() => ViewManager.open("EquipGemUpView", { data: piece, gem: gem() }));
    // Starts at the first hole that has a gem, or at hole 1 if all are empty. This must precede
    // the first fill, which chooses `pos`.
    this.pos = this.positions.find((pos) => this.model.getGemCode(piece.type, pos)) ?? 1;
    this.equiphole_change();
    // Comes after the fill, because `choose` has just selected a row.
    if (this.positions.every(isLocked)) ui.list.selectedIndex = -1;
  }

  equiphole_change() {
    const { type } = this._args;
    const { Desc } = DynamicConfigData;
    // Undefined on the first fill, so gems that were already there don't play their arrival.
    const before = this.codes;
    this.codes = this.positions.map((pos) => this.model.getGemCode(type, pos));
    this.ui.list.fill(this.positions, (row, pos, index) => {
      const { itemCell, arrival, fitting, txt_name, txt_att, txt_lv, img_red } = row.ui;
      const code = this.model.getGemCode(type, pos);
      const sample = this.model.getSampleGem(type, pos);
      row.setPages({ lockstate: isLocked(pos) ? "locked" : "open" });
      row.addClickListener(() => this.choose(pos));
      RedManager.register(holeRedKey(code ? "upgrade" : "embed", type, pos), img_red);
      itemCell.visible = Boolean(code);
      fitting.url = ItemConfiger.getItemIconByCode(sample?.code);
      txt_lv.text = code ? gemLevelText(code) : "";
      txt_att.text = code ? gemBonusText(code) : StringUtil.format(Desc.equip_holeTakes, sample?.name);
      if (code) {
        BindManager.bindItemCell(itemCell).setEntry({ type: GameResType.Item, code, amount: "" });
        // If the codes were A and none and are now A and B, only the second row plays. A reroll
        // changes no code, so nothing plays.
        if (before && before[index] !== code) {
          row.play("set");
          flashQuality(arrival, ItemConfiger.getQualityByCode(code));
        }
        // Leaves early, so that the text and white colour for a hole without a gem don't overwrite
        // the gem's name.
        return showGemName(txt_name, code);
      }
      txt_name.text = isLocked(pos)
        ? StringUtil.format(Desc.equip_holeOpensAt, opensAt(pos))
        : Desc.equip_txt1;
      txt_name.color = ColorUtil.WHITE;
    });
    // The foot must follow too, since the chosen hole may have gained or lost its gem.
    this.choose(this.pos);
  }

  /** The new level may have unlocked a hole. */
  player_updateLevel() {
    this.equiphole_change();
  }

  private choose(pos: number) {
    const { list, foot } = this.ui;
    const { type } = this._args;
    const code = this.model.getGemCode(type, pos);
    // False for an empty hole and for a gem that can't be merged further. Both hide the upgrade
    // button.
    const canRise = code !== undefined && code in DynamicConfigData.t_EquipGemUpLevel;
    this.pos = pos;
    list.selectedIndex = this.positions.indexOf(pos);
    foot.setPages({ state: isLocked(pos) ? "locked" : code ? "set" : "empty", top: canRise ? "no" : "yes" });
    foot.ui.btn_up.visible = canRise && !isLocked(pos);
    foot.ui.txt_lock.text = StringUtil.format(DynamicConfigData.Desc.equip_txt2, opensAt(pos));
    RedManager.register(holeRedKey("embed", type, pos), foot.ui.btn_embed.ui.img_red);
    RedManager.register(holeRedKey("replace", type, pos), foot.ui.btn_replace.ui.img_red);
    RedManager.register(holeRedKey("upgrade", type, pos), foot.ui.btn_up.ui.img_red);
  }
}
